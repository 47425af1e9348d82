// A match with the player's own screen, without a window: tests read it and tap it, and bots take the other seats.
//
//     HudBench match;
//     match.Open("mode_ffa", 4);
//     match.WaitForMyStep(TurnState::Walk);
//     match.bench.Tap("block 31");
#pragma once
#include <gmock/gmock.h>

#include "arena/StartArena.h"
#include "engine/widgets/Root.h"
#include "gamedata/language/LanguageTools.h"
#include "match/MatchBench.h"
#include "match/hand/Hand.h"
#include "screens/StartScreens.h"
#include "screens/hud/Hud.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "screens/hud/console/ConsoleManager.h"
#include "ui/StartUi.h"

// Puts the interface, arena and screens on top of a MatchBench, so that tests can act as the
// player at the screen. The constructor prepares all that a match needs to be shown and has to run
// before Open. Tests find blocks with Marked, turn them into node names with NodeOf, and tap these
// with the bench or with Touch, while WaitForMyStep brings the match to the point where a tap has
// an effect.
class HudBench : public MatchBench {
public:
    HudBench() {
        StartUi();
        StartArena();
        StartScreens();
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
        LanguageTools::Reset();
        // The list is static, so pages of an earlier test would still be in it.
        Page::Pages.clear();
        engine::CreateNode("interface")->Add<engine::Root>();
    }

    ConsoleManager& Console() const { return *ConsoleManager::Instant; }
    bool WaitForMyStep(TurnState step) {
        // The end of the match also ends the wait, which could otherwise use up its whole time.
        // The last condition then turns this into a false.
        return bench.RunUntil(
                   [&] {
                       return Turn().IsGameOver() ||
                              (PlayingData::player->isMyTurn() && Turn().ThisTurnState() == step && Console().isCanAction());
                   },
                   600, 0.05) &&
               !Turn().IsGameOver();
    }
    // With a finger instead of the mouse.
    void Touch(std::string_view name) {
        // Only the first part is searched everywhere. In "Confirm3D/yes" the slash is at 9, so yes
        // is looked up below Confirm3D. Without a slash the whole name is the node.
        const std::size_t slash = std::min(name.find('/'), name.size());
        engine::Node* node = engine::FindNode(name.substr(0, slash));
        if (node && slash < name.size()) node = node->FindBelow(name.substr(slash + 1));
        if (!node) throw std::invalid_argument("there is no " + std::string(name));
        // What lies below a Panel is drawn by the interface camera, the blocks of the arena by the
        // main one.
        const engine::Vec3 pixel =
            (node->GetAbove<engine::Panel>() ? engine::Root::Get()->camera.Get() : engine::Camera::Main())->ToScreen(node->GetPosition());
        // Each half gets its own frame, so the press is seen before the release.
        for (const auto kind : {engine::InputEvent::Kind::touched, engine::InputEvent::Kind::touchEnded}) {
            engine::PushInput({.kind = kind, .position = {pixel.x, pixel.y}, .finger = 1});
            bench.Frame();
        }
    }
    static std::string NodeOf(const BlockObj& block) { return "block " + std::to_string(block.ID); }
    static BlockObj* Marked(blockstatus status) {  // that the player may tap
        // The first match in the order of the list, or null if there is none. The player's own
        // block doesn't count.
        for (BlockObj* block : BlockAreaSystem::All())
            if (block->BlockStatusData.isCanSelect && block->Status() == status && block != PlayingData::player->block()) return block;
        return nullptr;
    }
};
