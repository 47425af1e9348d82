// The paths of assets in packages, and of packages on disk.
#pragma once
#include <string_view>

struct AssetsBundlePath {
    static constexpr std::string_view pathInput = "Assets/AssetsResources/Editor/AssetsBundle";  // an asset: pathInput/package/its path
    static constexpr std::string_view pathOutput = "AssetsBundle";                               // the folder of built packages
};
