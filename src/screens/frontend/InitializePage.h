// Shows what comes before the title screen: a warning with a retry, an update, a download. All its texts are built in, since no
// tables are loaded yet.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "gamedata/GameConfigData.h"
#include "ui/Screen.h"
#include "ui/widgets/FillScaleTexture.h"

class InitializePage : public Screen<InitializePage> {
public:
    static constexpr std::string_view source = "pages/InitializePage";

    struct WarningPage {
        engine::Ref<engine::Node> root;
        engine::Ref<engine::Label> uiTxtMessage;
        FIELDS(root, uiTxtMessage);
    };
    struct UpgradeApplication {
        engine::Ref<engine::Node> root;
        engine::Ref<engine::Button> button;
        FIELDS(root, button);
    };
    struct DownloadPage {
        engine::Ref<engine::Node> root, loadingState, doneState;
        engine::Ref<engine::Label> uiTxtHeader, uiTxtPercent;
        engine::Ref<FillScaleTexture> uiImgProgress;
        FIELDS(root, loadingState, doneState, uiTxtHeader, uiTxtPercent, uiImgProgress);
    };
    WarningPage warningPage;
    UpgradeApplication upgradeApplication;
    DownloadPage downloadPage;

    static InitializePage* OpenPage();  // no panel is shown yet
    static void Des();
    // Returns whether this build may continue; otherwise the page shows why not.
    static bool ConfigHandle(bool isDone, const std::optional<GameConfigData::AppVersion>&);
    static float ConvertBytesToMegabytes(double bytes) { return float(bytes * 0.0009765625 * 0.0009765625); }

    void OpenWarringPage(std::string_view key, std::string_view detail = {});
    void OpenUpgradeApplication();
    void OpenDownloadPage();
    void OnTry();
    void OnOpenURLUpgrade();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, warningPage, upgradeApplication, downloadPage);
    CALLS_AFTER(Page, OnTry, OnOpenURLUpgrade);

private:
    void Open(const engine::Ref<engine::Node>& root);
    engine::Routine ShowProgress();
    void UpdateProgress(int total);
};
