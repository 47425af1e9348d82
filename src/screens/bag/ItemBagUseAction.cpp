/*
 * Decides whether an item can be used and carries out the use. OnUseItem hands each usable kind to
 * a method of its own, and the detail panel shows its button by the answer of CanUse, so the two
 * switches must agree. The methods differ in when they call finish: a booster does so at once,
 * boxes and recipes from a callback of what they open, and some paths not at all, such as a pocket
 * or a move to the exchange.
 */
#include "screens/bag/ItemBagUseAction.h"

#include "foundation/sound/Sound.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "player/tools/UtilsPlayerEntity.h"
#include "screens/bag/Boosters.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/boxes/GachaPage.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/menu/NavigationBar.h"
#include "screens/shared/opening/GachaAction.h"
#include "ui/overlays/PopupInfoService.h"

using Gacha::GachaData;
using ItemBag::ItemBagData, ItemBag::ItemBagType;

namespace {

// The hero that a ticket is for; none for the day ticket, which is valid for every hero.
const Character::CharacterData* HeroOf(const ItemBagData& ticket) {
    return Character::CharacterData::GetCharacterData(ticket.Formula()["characterID"].Text);
}

}  // namespace

bool ItemBagUseAction::CanUse(const ItemBagData& item) {
    switch (item.ItemBagType) {
        case ItemBagType::Gacha:
        // The pointer that is found becomes the answer: a box or recipe without gacha data cannot
        // be used, and UseGacha and UseRecipe would do nothing for it.
        case ItemBagType::Recipe: return GachaData::GachaDatas.Find(item.ID);
        case ItemBagType::Rent: {
            const auto* hero = HeroOf(item);
            // A ticket for one hero is of use only while that hero is available and the player
            // does not have him. Without a hero the ticket can be used at any time.
            return hero ? hero->isAvailable && !hero->isHave() : true;
        }
        case ItemBagType::Booster:
        case ItemBagType::Pocket:
        case ItemBagType::Material: return true;
        // These kinds have no case in OnUseItem either. A new usable kind has to be added to both.
        default: return false;
    }
}

void ItemBagUseAction::OnUseItem(const ItemBagData& item, Finish finish) {
    switch (item.ItemBagType) {
        case ItemBagType::Gacha: return UseGacha(item, std::move(finish));
        case ItemBagType::Recipe: return UseRecipe(item, std::move(finish));
        case ItemBagType::Material: return UseMaterial(item, std::move(finish));
        case ItemBagType::Pocket: return UsePocket(item, std::move(finish));
        case ItemBagType::Rent: return UseRent(item, std::move(finish));
        case ItemBagType::Booster: return UseBooster(item, std::move(finish));
        default: return;
    }
}

void ItemBagUseAction::OnMore(const ItemBagData& item, engine::Node& button) {
    PopupInfoService::OpenPopupInfo(item.TooltipsId(), &button, PopupInfoService::OpenType::closebyclicking);
}

void ItemBagUseAction::UseGacha(const ItemBagData& item, Finish finish) {
    // The callback holds its own copy of finish, because it may run after this method has
    // returned.
    if (const GachaData* gacha = GachaData::GetGachaData(item.ID)) GachaPage::OpenPage(*gacha, [finish](auto&) { finish(); });
}

// If a hero was won, the roster opens and presents it.
void ItemBagUseAction::UseRecipe(const ItemBagData& item, Finish finish) {
    const GachaData* gacha = GachaData::GetGachaData(item.ID);
    if (!gacha) return;
    GachaAction::OpenGacha(*gacha, [finish](const GameReward::RewardData::List& rewards) {
        // The bag is refreshed first, before the roster may open. Only the first reward is looked
        // at, so a hero further down the list would not open it.
        finish();
        const bool isNew = !rewards.empty() && rewards.front().Type == GameReward::RewardType::Character;
        if (isNew) NavigationBar::OnOpen(MenuType::hero, CharacterPalettePage::Summon);
    });
}

void ItemBagUseAction::UseMaterial(const ItemBagData& item, Finish finish) {
    // The order goes from the special to the general: enhancement material leads to the costumes,
    // a chest to its box, and everything else to the exchange. A chest for which no gacha data is
    // found also goes on to the exchange.
    if (item.isShoppingDefine("enhancement")) {
        if (ItemBagPage::Instant) ItemBagPage::Instant->ShowEnhancement();
        return;
    }
    const GachaData* chest = item.isShoppingDefine("chest") ? GachaData::GetGachaDataByRequest(item.ID) : nullptr;
    if (chest) return void(GachaPage::OpenPage(*chest, [finish](auto&) { finish(); }));
    // Checked only now, so that enhancement material and chests work even while the exchange is
    // locked. Otherwise a message names the level that unlocks it.
    if (!FeatureUnlocking::isUnlockedFeature(FeatureDefine::exchange)) {
        const std::string level = std::to_string(FeatureUnlocking::LvUnlockFeature(FeatureDefine::exchange));
        PopupPage::Open(PopupType::Message, {.Header = LanguageTools::LoadName("notunlockedexchange"),
                                             .Message = LanguageTools::LoadDescription("notunlockedexchange", {level})});
        return;
    }
    const Shop::ExchangeData* offer = Shop::ExchangeData::GetExchangeDataByRequest(item.ID);
    // Without an offer for this item the exchange is asked for its costume tab. The lambda takes a
    // copy of direct, so it does not depend on this call's locals.
    const ExchangePage::Direct direct{offer ? offer->CategoryPath().tab : "costume", offer ? offer->ID : ""};
    NavigationBar::OnOpen(MenuType::exchange, [direct] { return ExchangePage::OpenPage(direct); });
}

void ItemBagUseAction::UsePocket(const ItemBagData& item, Finish) {
    Owner::Tools()->PlayerEntity->SetPocketItemDefaultID(item.ID);
    Sound::Play(Sound::Playlist().sfx_openBag);
    PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("pocket_taken", item.Name()), .Icon = item.Icon()});
    // The page closes instead of being refreshed, which is why finish has no name here and is not
    // called.
    if (ItemBagPage::Instant) ItemBagPage::Instant->onClose();  // which saves
}

// The day ticket is valid for every hero: the player chooses one in the roster, and the hero's page takes the ticket as payment.
void ItemBagUseAction::UseRent(const ItemBagData& item, Finish finish) {
    // The bool is not looked at: finish runs with either result, and the bag is read again.
    if (const auto* hero = HeroOf(item)) return hero->OnRent([finish](bool) { finish(); }, &item);
    // This path does not call finish, so the bag is not refreshed from here when the ticket is
    // spent later.
    NavigationBar::OnOpen(MenuType::hero, [] { return CharacterPalettePage::OpenPage(); });
}

void ItemBagUseAction::UseBooster(const ItemBagData& item, Finish finish) {
    StartBooster(item);
    // StartBooster has returned by now, so the refresh can already look for the running booster
    // and show its time.
    finish();
}
