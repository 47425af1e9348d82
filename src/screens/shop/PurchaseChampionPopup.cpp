/*
 * Shows one of two pages for a hero: buying it for coins or gems, or renting it with a ticket.
 * open hides both pages, looks up the hero by content.ID and lets Type pick the page to fill. The
 * page functions enable the buttons from what the player has; a tap then goes to the handlers in
 * the class, which pass the choice on with Choose. For a rental that is still running, the rent
 * page also starts a countdown that fills the page again.
 */
#include "screens/shop/PurchaseChampionPopup.h"

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "foundation/time/Time.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsRent.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;

void PurchaseChampionPopup::open() {
    Sound::Play(Sound::Playlist().sfx_movepage);
    purchasePage.t_root->SetActive(false);
    rentPage.t_root->SetActive(false);
    const Character::CharacterData* hero = Character::CharacterData::GetCharacterData(content.ID);
    // An unknown ID closes the popup, because both page functions take a reference and need a real
    // hero.
    if (!hero) return ClosePage();
    Type == PopupType::RentChampion ? OnRentPage(*hero) : OnPurchasePage(*hero);
}

void PurchaseChampionPopup::OnPurchasePage(const Character::CharacterData& hero) {
    using enum GameResource::ResourceType;
    const PurchasePage& page = purchasePage;
    ui_textHeader->text = LanguageTools::LoadName("character_purchase");
    page.t_root->SetActive(true);
    page.ui_textName->text = hero.Name();
    page.ui_imgIcon->texture = hero.CharacterBanner();
    page.ui_imgProfression->texture = hero.ProfessionIcon();
    const auto offer = [](const RewardData& price, engine::Label& label, engine::Button& button) {
        label.text = function_string::WithGroups(price.Amount);
        // A price of 0 is still written out, but its button stays disabled, so a hero without a
        // gem price can't be had for nothing.
        button.isEnabled = price.Amount > 0 && RewardData::IsEnough(price);
    };
    offer({Coin, hero.PriceCoin}, *page.ui_textPriceCoin, *page.ui_BtnCoin);
    offer({Gem, hero.PriceGem}, *page.ui_textPriceGem, *page.ui_BtnGem);
}

namespace {

// "24 hours", "7 days".
std::string LengthOf(const ItemBag::ItemBagData* ticket) {
    constexpr std::int32_t hour = 3600, day = 24 * hour;
    const std::int32_t seconds = ticket ? ticket->Formula()["duration"].ValueInt() : 0;
    // Exactly one day still counts as hours: 86400 seconds read as 24 hours.
    const bool isDays = seconds > day;
    // Tenths are cut, not rounded: 604800 seconds give 70 and read "7", 129600 give 15 and read
    // "1.5". The multiplication is done in 64 bits because ten times a large 32-bit number could
    // overflow.
    const std::int32_t tenths = std::int32_t(std::int64_t(seconds) * 10 / (isDays ? day : hour));
    const std::string number = std::to_string(tenths / 10) + (tenths % 10 ? '.' + std::to_string(tenths % 10) : "");
    return LanguageTools::LoadName(isDays ? "time_days" : "time_hour", "count", number);
}

}  // namespace

void PurchaseChampionPopup::OnRentPage(const Character::CharacterData& hero) {
    const RentPage& page = rentPage;
    // A Header names the ticket to use; without one it is the hero's own. Either way the ticket
    // may be null, which further down means a count of 0, no icon and a disabled button.
    const ItemBag::ItemBagData* ticket =
        content.Header.empty() ? hero.RentItemData() : ItemBag::ItemBagData::GetItemBagData(content.Header);
    const std::int32_t count = ticket ? ticket->UserItemBag() : 0;
    ui_textHeader->text = LanguageTools::LoadName("character_rental");
    page.t_root->SetActive(true);
    page.ui_imgIcon->texture = ticket ? ticket->Icon() : nullptr;
    page.ui_textDescription->text = LanguageTools::LoadDescription("character_rental", {hero.Name(), LengthOf(ticket)});
    page.ui_textAmount->text = std::to_string(count) + "/1";
    page.ui_textAmount->color = count > 0 ? engine::Color{} : engine::Color{1, 0, 0, 1};
    page.ui_Btn->isEnabled = count > 0;

    // Owner::Tools() is checked first as it may be null, and the countdown below relies on that
    // check. A hero the player has gets no warning, even if a rental is still noted.
    const bool isRent = Owner::Tools() && Owner::Tools()->Rent->IsRent(hero.ID) && !hero.isHave();
    page.t_warning->SetActive(isRent);
    if (!isRent) return;
    const auto warn = [label = page.ui_textTimeWarning](const std::string& left) {
        if (label) label->text = LanguageTools::LoadDescription("character_rental_warning", {"[FF3400]" + left + "[-]"});
    };
    // The hero is captured by reference and must outlive the countdown; open passes on the object
    // that GetCharacterData points to, not a local copy. OnRentPage then checks the rental anew
    // and hides the warning once IsRent is false.
    TimeCountDown::InitOnUpdateTimeExpire(GetNode(), Service::Time::UnixTimeStampToDateTime(Owner::Tools()->Rent->DurationOfRent(hero.ID)),
                                          warn, engine::Bound(this, [this, &hero] { OnRentPage(hero); }));
}

std::vector<Page::Sample> PurchaseChampionPopup::GetSamples() {
    const auto show = [this](PopupType type, bool isRented) {
        const auto heroes = Character::CharacterData::CharacterDatas_NotHave();
        if (heroes.empty()) return;
        // The rental is added before Init, so that the page finds it when it is filled. It goes to
        // the same hero the popup opens for, the last of those the player doesn't have.
        if (isRented && Owner::Tools()) Owner::Tools()->Rent->AddRent(heroes.back()->ID, 5000);
        Init(type, {.ID = heroes.back()->ID});
    };
    return {{"buy", [=] { show(PopupType::PurchaseChampion, false); }},
            {"rent", [=] { show(PopupType::RentChampion, false); }},
            {"rented", [=] { show(PopupType::RentChampion, true); }}};
}
