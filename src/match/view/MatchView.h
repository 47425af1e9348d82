// Everything that shows a match, in one place. By default a match runs without a picture.
//
//     MatchView::Get().stage->PlayIntro(mode.ArenaIntroID, [this] { FirstTurn(); });
//     look = MatchView::Get().makeCharacter(player);
//
// The folders that draw set theirs when the game starts; tests set what they want to watch.
#pragma once
#include "match/view/BattleConsole.h"
#include "match/view/BlockLook.h"
#include "match/view/CardLook.h"
#include "match/view/CharacterLook.h"
#include "match/view/Stage.h"

class BlockObj;
class EnvironmentObj;

struct MatchView {
    std::unique_ptr<Stage> stage = std::make_unique<Stage>();
    std::unique_ptr<BattleConsole> console = std::make_unique<BattleConsole>();
    std::function<std::unique_ptr<CharacterLook>(PlayingData&)> makeCharacter = [](auto&) { return std::make_unique<CharacterLook>(); };
    std::function<std::unique_ptr<CardLook>(PlayingData&)> makeCard = [](auto&) { return std::make_unique<CardLook>(); };

    std::function<std::unique_ptr<BlockLook>(BlockObj&)> makeBlock = [](auto&) { return std::make_unique<BlockLook>(); };
    std::function<std::unique_ptr<EnvironmentLook>(EnvironmentObj&)> makeEnvironment = [](auto&) {
        return std::make_unique<EnvironmentLook>();
    };

    static MatchView& Get();
};
