/*
 * Makes the purchase first and then shows its result in a scene, so the animation never decides
 * what the player gets. OpenGacha and OpenCharacter obtain the rewards, and ShowBox or ShowHero
 * dims the music and opens the matching scene. Both scenes get OnContinue as their finish, which
 * undoes the dimming, takes off the alert handler and passes the rewards to the caller.
 */
#include "screens/shared/opening/GachaAction.h"

#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/tools/UtilsUserPurchase.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shared/opening/ChestService.h"
#include "screens/shared/opening/GachaOpeningScene.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

using GameReward::RewardData;

namespace {

constexpr std::string_view emergency = "Error-Gacha";

void Tell(std::string_view key) { PopupPage::Open(PopupType::Message, {.Message = LanguageTools::LoadDescription(key)}); }

// An alert ends the opening, so that the player doesn't come back to a closed lid.
template <class Scene> void EndWithAlert(Scene* scene) {
    // The handler holds a Ref and tests it, since the scene may be gone by the time an alert
    // opens. OnContinue removes it under the same key.
    if (!scene) return;
    SystemAlertPopup::OnOpenError.Add(emergency, [scene = engine::Ref<Scene>(scene)] {
        if (scene) scene->Des();
    });
}

}  // namespace

void GachaAction::OpenGacha(const Gacha::GachaData& gacha, Finish finish) {
    // At the limit the player gets a message, and finish isn't called.
    if (!Owner::Tools() || !Owner::Tools()->UserPurchase->ValidateLimitGachaOpening(gacha)) return Tell("gachalimit_message");
    ChestService chest(gacha);
    // A timed chest that hasn't filled yet skips the draw. The empty list goes to ShowBox, where
    // no scene opens and finish gets that list at once.
    const bool isEmpty = chest.isTime() && !chest.isEnough();
    const RewardData::List drawn = isEmpty ? RewardData::List() : Bucket::UserItemBag::OpenGacha({.gachaData = &gacha});
    // Claimed only after a draw that brought something, so a failed one doesn't use up a waiting
    // chest.
    if (chest.isTime() && !drawn.empty()) chest.ClaimTimeChest();
    const bool isHero = gacha.GachaType == Gacha::GachaType::Recipe && !drawn.empty();
    isHero ? ShowHero(drawn, std::move(finish)) : ShowBox(gacha, drawn, std::move(finish));
}

void GachaAction::OpenCharacter(const Character::CharacterData& hero, OpeningAction::ActionCase payment, Finish finish) {
    using enum GameResource::ResourceType;
    const bool isGem = payment == OpeningAction::ActionCase::Gem;
    const RewardData::List bought =
        Bucket::UserCharacter::BuyUserCharacter(hero, isGem ? RewardData(Gem, hero.PriceGem) : RewardData(Coin, hero.PriceCoin));
    bought.empty() ? Tell("error_transactionfailed") : ShowHero(bought, std::move(finish));
}

// ---- the scenes

void GachaAction::ShowBox(const Gacha::GachaData& gacha, const RewardData::List& drawn, Finish finish) {
    // Dimming comes before Open, because Open runs finish immediately when it has no scene. The
    // other way round, the volume would be reset first and then stay low.
    Sound::OnDimBgmVolume();
    EndWithAlert(GachaOpeningScene::Open(gacha, drawn, [drawn, finish = std::move(finish)] { OnContinue(drawn, finish); }));
}

void GachaAction::ShowHero(const RewardData::List& drawn, Finish finish) {
    Sound::OnDimBgmVolume();
    // A hero purchase whose first reward isn't a character brought something in its place. The
    // callers make sure that the list isn't empty.
    const bool isAlready = drawn.front().Type != GameReward::RewardType::Character;
    auto* scene = CharacterOpeningScene::Open(drawn.front().CharacterData, isAlready,
                                              [drawn, finish = std::move(finish)] { OnContinue(drawn, finish); });
    EndWithAlert(scene);
    // Set after Open, in time for the end of the scene's OnLoad. Rewards are merged by type first,
    // so that each type takes one line.
    if (scene && isAlready)
        for (const RewardData& one : RewardData::MergeResourceBytype(drawn))
            scene->instead += LanguageTools::LoadDescriptionReward(one) + '\n';
}

void GachaAction::OnContinue(const RewardData::List& rewards, const Finish& finish) {
    SystemAlertPopup::OnOpenError.Des(emergency);
    Sound::OnResetBgmVolume();
    ResourcePage::UpdateResourcePage();
    if (finish) finish(rewards);
}
