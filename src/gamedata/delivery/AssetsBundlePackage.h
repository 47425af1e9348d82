// One package of the game's content, as the configuration lists it: "maps", its address and its state.
#pragma once
#include "core/Fields.h"

struct AssetsBundlePackage {
    std::string BandleName;
    std::string Url;
    std::string Update;              // date of the last change; a different text means a different version
    std::string Hash;                // SHA-256 in 64 digits; anything else is not compared
    std::int32_t Version = 0;
    bool IsStreamingAssets = false;  // read from the folder shipped with the game
    float AssumedSize = 0;           // megabytes to show until the server reports the size
    FIELDS(BandleName, Url, Update, Hash, Version, IsStreamingAssets, AssumedSize);
};
