// The screens before the menu, on the built content; `story` notes what they would open next.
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
    std::string After(double seconds) {
        bench.Run(seconds);
        return Story();
    }
};
