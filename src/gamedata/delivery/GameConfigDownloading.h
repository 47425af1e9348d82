// Asks the content service, at start-up, whether this build may run, and with which packages.
#pragma once
#include "gamedata/delivery/StrapiService.h"

struct GameConfigDownloading {
    // Stores the answer in GameConfigData::appversion and also fetches the manual. See StrapiService.h for the arguments of
    // the callback.
    static void Download(std::function<void(bool isReached, const std::optional<AppVersion>&)>);
    static void DownloadManual(std::function<void(const std::optional<StrapiService::Manual>&)> = {});
};
