// Asks the content service, at start-up, whether and with which packages this build may run.
#pragma once
#include "gamedata/delivery/StrapiService.h"

struct GameConfigDownloading {
    // Keeps the answer in GameConfigData::appversion and fetches the manual on the side. See StrapiService.h for what
    // the callback gets.
    static void Download(std::function<void(bool isReached, const std::optional<AppVersion>&)>);
    static void DownloadManual(std::function<void(const std::optional<StrapiService::Manual>&)> = {});
};
