// What is paid for and opened: the purchase, and the scene that shows what it brought. Music steps back meanwhile.
//
//     GachaAction::OpenCharacter(hero, OpeningAction::ActionCase::Gem, [](const auto& bought) { ... });
//
// The last runs when the player has closed the scene. When nothing was bought he is told so, and it doesn't.
#pragma once
#include "player/api/BucketShop.h"

struct GachaAction {
    using Finish = GameReward::RewardData::CallbackRewards;

    static void OpenCharacter(const Character::CharacterData&, OpeningAction::ActionCase, Finish);  // Gem or Coin

    // The end of every opening.
    static void OnContinue(const GameReward::RewardData::List&, const Finish&);
};
