// What is paid for and opened: the purchase, and the scene that shows what it brought. Music steps back meanwhile.
//
//     GachaAction::OpenGacha(box, [this](const auto& rewards) { ShowBag(); });
//     GachaAction::OpenCharacter(hero, OpeningAction::ActionCase::Gem, [](const auto& bought) { ... });
//
// The last runs when the player has closed the scene, and once more after he has opened another box from there. The record has it
// all before the lid opens: refresh bag and bar then, not earlier.
#pragma once
#include "player/api/BucketShop.h"

struct GachaAction {
    using Finish = GameReward::RewardData::CallbackRewards;

    // For what the box asks. When it could not be opened `finish` gets nothing, at once.
    static void OpenGacha(const Gacha::GachaData&, Finish);
    // Gem or Coin. When nothing was bought he is told so, and `finish` doesn't run.
    static void OpenCharacter(const Character::CharacterData&, OpeningAction::ActionCase, Finish);

private:
    static void ShowBox(const Gacha::GachaData&, const GameReward::RewardData::List&, Finish);
    static void ShowHero(const GameReward::RewardData::List&, Finish);
    static void OnContinue(const GameReward::RewardData::List&, const Finish&);  // the end of every opening
};
