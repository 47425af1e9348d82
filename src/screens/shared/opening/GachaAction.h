// Buying and opening: the purchase, and the scene that shows what it has brought. Meanwhile the music is quieter.
//
//     GachaAction::OpenGacha(box, [this](const auto& rewards) { ShowBag(); });
//     GachaAction::OpenCharacter(hero, OpeningAction::ActionCase::Gem, [](const auto& bought) { ... });
//
// The callback runs when the player has closed the scene, and once more after another box was opened from there. The record has
// everything before the lid opens, but refresh bag and bar only in the callback.
#pragma once
#include "player/api/BucketShop.h"

struct GachaAction {
    using Finish = GameReward::RewardData::CallbackRewards;

    // Pays what the box costs. When it can't be opened, `finish` gets nothing, at once.
    static void OpenGacha(const Gacha::GachaData&, Finish);
    // Gem or Coin. When nothing was bought, a message says so, and `finish` doesn't run.
    static void OpenCharacter(const Character::CharacterData&, OpeningAction::ActionCase, Finish);

private:
    static void ShowBox(const Gacha::GachaData&, const GameReward::RewardData::List&, Finish);
    static void ShowHero(const GameReward::RewardData::List&, Finish);
    static void OnContinue(const GameReward::RewardData::List&, const Finish&);  // the end of every opening
};
