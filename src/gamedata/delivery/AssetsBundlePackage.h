// One package of the game's content, as the configuration lists it: "maps", its address and its state.
#pragma once
#include "core/Fields.h"

struct AssetsBundlePackage {
    std::string BandleName;
    std::string Url;
    std::string Update;              // when it was last changed: another text, another version
    std::string Hash;                // SHA-256 in 64 digits; anything else is not compared
    std::int32_t Version = 0;
    bool IsStreamingAssets = false;  // read from the folder that came with the game
    float AssumedSize = 0;           // megabytes to show while the server does not tell
    FIELDS(BandleName, Url, Update, Hash, Version, IsStreamingAssets, AssumedSize);
};
