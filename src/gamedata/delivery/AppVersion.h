// What the content service says about this build: whether it may run, and the packages that it needs.
#pragma once
#include "gamedata/delivery/AssetsBundlePackage.h"

struct AppVersion {
    // Builds ask for their configuration by these names.
    struct Platform {
        static constexpr std::string_view Android = "Android", iOS = "iOS", StandaloneOSX = "StandaloneOSX",
                                          StandaloneWindows = "StandaloneWindows", WebGL = "WebGL";
        static std::string_view GetPlatform();  // this build's
    };

    std::string Appversion;
    bool ServerStatus = false;       // the servers are up
    bool MaintenanceStatus = false;
    bool VersionStatus = false;      // false: players need a newer version
    std::vector<AssetsBundlePackage> AssetsBundles;
    std::string StoreUrl;            // empty when there is none
    FIELDS(Appversion, ServerStatus, MaintenanceStatus, VersionStatus, AssetsBundles, StoreUrl);
};
