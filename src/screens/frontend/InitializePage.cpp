/*
 * Decides whether the game may go on after the configuration has been requested, and shows one
 * panel at a time if it may not or while assets are downloaded. ConfigHandle turns the answer into
 * a warning, an update request or permission to continue. A retry hides the panels and loads the
 * first scene again, which starts the whole check over. The download panel is driven by a routine
 * that reads AssetsBundleHandle frame by frame, and it holds no progress of its own.
 */
#include "screens/frontend/InitializePage.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "engine/Device.h"
#include "engine/Log.h"
#include "foundation/time/Timmer.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/StrapiService.h"
#include "gamedata/language/LanguageTools.h"

namespace {

std::string Flagged(const char* what, bool flag) { return std::string(what) + (flag ? "True" : "False"); }

// App stores of phones have URL schemes of their own; anything else is not opened.
bool IsStoreAddress(std::string_view address) {
    for (const std::string_view start : {"http://", "https://", "market://", "itms-apps://"})
        if (address.starts_with(start)) return true;
    return false;
}

}  // namespace

InitializePage* InitializePage::OpenPage() {
    InitializePage* page = Screen::OpenPage();
    // Hides the panels, whichever of them the page was built with as active.
    page->Open(nullptr);
    return page;
}
void InitializePage::Des() {
    if (Instant) Instant->onClose();
}

// The order of the checks decides what the player is told: an outdated build sees the maintenance
// message during maintenance, and the update panel only afterwards. An answer without a version
// counts as outdated. Both helpers return false, so that each refusal can be returned directly.
bool InitializePage::ConfigHandle(bool isDone, const std::optional<GameConfigData::AppVersion>& version) {
    const auto warn = [](std::string_view key) {
        OpenPage()->OpenWarringPage(key);
        return false;
    };
    const auto upgrade = [](std::string_view reason) {
        engine::LogError(reason);
        OpenPage()->OpenUpgradeApplication();
        return false;
    };
    if (!isDone) return warn("err_cannotconnect");
    if (!version) return upgrade("Version:null");
    if (!version->ServerStatus) {
        engine::LogError(Flagged("ServerStatus:", false));
        return warn("err_severunavailable");
    }
    if (version->MaintenanceStatus) {
        engine::LogError(Flagged("MaintenanceStatus:", true));
        return warn("err_maintenance");
    }
    if (!version->VersionStatus) return upgrade(Flagged("VersionStatus:", false));
    return true;
}

void InitializePage::Open(const engine::Ref<engine::Node>& root) {
    // A null root matches no panel, so it hides all of them.
    for (const auto& panel : {warningPage.root, upgradeApplication.root, downloadPage.root}) panel->SetActive(root && panel == root);
}

void InitializePage::OpenWarringPage(std::string_view key, std::string_view detail) {
    engine::LogError(key);
    Open(warningPage.root);
    warningPage.uiTxtMessage->text = LanguageTools::LoadFromBuildin(key);
    if (!detail.empty()) warningPage.uiTxtMessage->text += " " + std::string(detail);
}

void InitializePage::OpenUpgradeApplication() {
    Open(upgradeApplication.root);
    // Without an address that may be opened the button stays disabled. OnOpenURLUpgrade reads the
    // address again and repeats the check on the tap.
    upgradeApplication.button->isEnabled = IsStoreAddress(StrapiService::strapi()->storeUrl);
}
void InitializePage::OnOpenURLUpgrade() {
    const std::string& address = StrapiService::strapi()->storeUrl;
    if (IsStoreAddress(address)) engine::GetDevice().openAddress(address);
}

void InitializePage::OnTry() {
    Open(nullptr);
    Service::Timmer::Wait(1, [] { engine::LoadScene(std::size_t(0)); });
}

void InitializePage::OpenDownloadPage() {
    Open(downloadPage.root);
    Run(ShowProgress());
}

// Resets the labels first, so that nothing from an earlier download shows, and reads the number of
// packages once. The loop has no exit, so the finished state is also drawn by UpdateProgress.
engine::Routine InitializePage::ShowProgress() {
    downloadPage.uiTxtHeader->text.clear();
    downloadPage.uiTxtPercent->text = "0%";
    downloadPage.uiImgProgress->SetValue(0);
    co_await engine::FrameEnd();
    const int total = int(AssetsBundleHandle::instance()->AssetsBundlePackages.size());
    for (;;) {
        co_await engine::FrameEnd();
        UpdateProgress(total);
    }
}

void InitializePage::UpdateProgress(int total) {
    const AssetsBundleHandle& handle = *AssetsBundleHandle::instance();
    const bool isDone = handle.IsDone();
    downloadPage.loadingState->SetActive(!isDone);
    downloadPage.doneState->SetActive(isDone);

    const float progress = isDone ? 1 : handle.progress();
    // The package in progress is the one after those that are done: with 2 of 5 done the header
    // shows [3/5]. Once all 5 are done, the limit keeps it at [5/5] instead of [6/5].
    const int count = handle.CountOfDone();
    // The size arrives as text, and atof gives 0 when it is empty or not a number. Then the
    // assumed size of the current package takes its place, already in megabytes. A text of 5242880
    // becomes 5.0.
    float megabytes = ConvertBytesToMegabytes(std::atof(handle.getContentSize().c_str()));
    for (const AssetsBundlePackage& package : handle.AssetsBundlePackages)
        if (megabytes == 0 && package.BandleName == handle.bundleName) megabytes = package.AssumedSize;
    // The fraction is cut off, not rounded: 0.999 shows as 99%, so 100% doesn't appear too early.
    downloadPage.uiTxtPercent->text = std::to_string(int(progress * 100)) + "%";
    downloadPage.uiImgProgress->SetValue(progress);

    downloadPage.uiTxtHeader->text = "[" + std::to_string(std::min(count + 1, total)) + "/" + std::to_string(total) + "] " +
                                     LanguageTools::LoadFromBuildin("downloading") + " " +
                                     LanguageTools::LoadFromBuildin(handle.bundleName);
    if (isDone || megabytes < 0.1f) return;  // the download is over, or too small to show its size
    char sizes[48];
    std::snprintf(sizes, sizeof sizes, " [%.1fMB/%.1fMB]", double(ConvertBytesToMegabytes(double(handle.downloadedBytes()))),
                  double(megabytes));
    downloadPage.uiTxtHeader->text += sizes;
}

std::vector<Page::Sample> InitializePage::GetSamples() {
    return {{"warning", [this] { OpenWarringPage("err_cannotconnect"); }},
            {"upgrade", [this] { OpenUpgradeApplication(); }},
            {"download", [this] { OpenDownloadPage(); }}};
}
