// The screens of the start, on content as it was built, with the way onwards written down in `story`.
#pragma once
#include "foundation/settings/GameSetting.h"
#include "screens/frontend/StartFrontend.h"
#include "ProjectPaths.h"
#include "ui/TestScreen.h"
#include "screens/flow/FlowParts.h"

struct FrontendScreen : TestScreen {
    FlowParts& parts = FlowParts::Get();

    FrontendScreen() {
        StartFrontend();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::AddScene("first", [this] { story += "reload "; });
    }
    std::string After(double seconds) { return bench.Run(seconds), Story(); }
};
