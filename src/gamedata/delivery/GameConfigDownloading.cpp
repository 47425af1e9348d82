/*
 * Fetches the build's configuration and the manual from the content service as two independent
 * requests, so neither waits for the other.
 */
#include "gamedata/delivery/GameConfigDownloading.h"

#include "engine/Log.h"
#include "gamedata/GameConfigData.h"

void GameConfigDownloading::Download(std::function<void(bool, const std::optional<AppVersion>&)> done) {
    engine::LogInfo("GameConfigDownloading");
    StrapiService::strapi()->on_getgameconfig([done = std::move(done)](bool isReached, const std::optional<AppVersion>& version) {
        // Stored before done runs, because the callback may start the package download, and
        // ChooseList takes its list from here. An empty answer replaces an earlier one too.
        GameConfigData::appversion = version;
        engine::LogInfo("GameConfigDownloading : " + core::ToJson(version));
        done(isReached, version);
    });
    DownloadManual();
}

void GameConfigDownloading::DownloadManual(std::function<void(const std::optional<StrapiService::Manual>&)> done) {
    engine::LogInfo("DownloadManual");
    StrapiService::strapi()->on_getmanual([done = std::move(done)](const std::optional<StrapiService::Manual>& manual) {
        engine::LogInfo("DownloadManual : " + core::ToJson(manual));
        if (done) done(manual);
    });
}
