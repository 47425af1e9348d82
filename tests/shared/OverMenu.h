// Pages over the real menu, with its island and the mask that locks touches.
#pragma once
#include "player/api/BucketProgression.h"
#include "screens/flow/FlowParts.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/menu/MainMenuPage.h"
#include "shared/SharedScreen.h"

struct OverMenu : SharedScreen {
    OverMenu() {
        engine::Instantiate(scene.get());
        GameSetting::setting().isGameOffline = false;
    }
    void OpenMenu() {
        Bucket::UserProgression::DailyReset();
        Owner::Tools()->DailyLogin->ClaimDailyBonus();  // so that today's gifts don't cover the menu
        FlowParts::Get().screens.OpenMainWorld();
        FlowParts::Get().screens.OpenMainMenu();
        bench.RunUntil(MainMenuPage::IsReady);
        bench.Run(1);
    }

    const std::unique_ptr<engine::Template> scene =
        engine::ReadTemplate("scene", R"(<Node name="scene"><Root name="ui"/><InterfaceSystem root="ui" t_maskNotClick="mask"/>
            <Panel name="mask" active="false"/></Node>)");
};
