// A hero for coins or gems, or for a day against a ticket. It only asks: the caller buys.
//
//     PopupPage::Open(PopupType::PurchaseChampion, {.ID = hero.ID, .Option = [](auto& currency) { Buy(currency); }});
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/popups/PopupPage.h"

// Holds the parts of both pages and turns taps into an answer. Each page has its own t_root, so
// that open can hide both and the page functions show just one. The handlers check neither price
// nor ticket count: they rely on the page functions having disabled the buttons for what the
// player can't pay.
class PurchaseChampionPopup : public PopupPage {
public:
    struct PurchasePage {
        engine::Ref<engine::Node> t_root;
        engine::Ref<engine::Label> ui_textName, ui_textPriceCoin, ui_textPriceGem;
        engine::Ref<engine::Image> ui_imgIcon, ui_imgProfression;
        engine::Ref<engine::Button> ui_BtnCoin, ui_BtnGem;
        FIELDS(t_root, ui_textName, ui_textPriceCoin, ui_textPriceGem, ui_imgIcon, ui_imgProfression, ui_BtnCoin, ui_BtnGem);
    };
    struct RentPage {
        engine::Ref<engine::Node> t_root, t_warning;
        engine::Ref<engine::Image> ui_imgIcon;  // of the ticket
        engine::Ref<engine::Label> ui_textAmount, ui_textTimeWarning, ui_textDescription;
        engine::Ref<engine::Button> ui_Btn;
        FIELDS(t_root, t_warning, ui_imgIcon, ui_textAmount, ui_textTimeWarning, ui_textDescription, ui_Btn);
    };
    engine::Ref<engine::Label> ui_textHeader;
    PurchasePage purchasePage;
    RentPage rentPage;

    void open() override;
    // The name tells whoever opened the popup which of the two prices was picked.
    void OnCoin() { Choose("coin"); }
    void OnGem() { Choose("gem"); }
    // A ticket is the one way to pay for a rental, so the choice carries no currency name.
    void OnUse() { Choose({}); }
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(PopupPage, ui_textHeader, purchasePage, rentPage);
    CALLS_AFTER(PopupPage, OnCoin, OnGem, OnUse);

private:
    void OnPurchasePage(const Character::CharacterData&);
    void OnRentPage(const Character::CharacterData&);
};
