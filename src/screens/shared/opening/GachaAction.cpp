#include "screens/shared/opening/GachaAction.h"

#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/analytics/AnalyticsTools.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "ui/popups/PopupPage.h"

using GameReward::RewardData;

void GachaAction::OpenCharacter(const Character::CharacterData& hero, OpeningAction::ActionCase payment, Finish finish) {
    using enum GameResource::ResourceType;
    const bool isGem = payment == OpeningAction::ActionCase::Gem;
    const RewardData::List bought =
        Bucket::UserCharacter::BuyUserCharacter(hero, isGem ? RewardData(Gem, hero.PriceGem) : RewardData(Coin, hero.PriceCoin));
    if (bought.empty()) {
        PopupPage::Open(PopupType::Message, {.Message = LanguageTools::LoadDescription("error_transactionfailed")});
        return;
    }
    const bool isAlready = bought.size() > 1;
    if (isAlready) AnalyticsTools::Save("meta/character/repeatcharacter/", hero.ID, 1);
    Sound::OnDimBgmVolume();
    CharacterOpeningScene::Open(&hero, isAlready, [bought, finish = std::move(finish)] { OnContinue(bought, finish); });
}

void GachaAction::OnContinue(const RewardData::List& rewards, const Finish& finish) {
    Sound::OnResetBgmVolume();
    ResourcePage::UpdateResourcePage();
    if (finish) finish(rewards);
}
