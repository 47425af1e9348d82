// The short profile of a player, beside the card whose face was tapped. The match goes on behind it. Teammates can be given a card.
//
//     PlayerMiniProfilePage::Open(player, *card->GetNode());
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Piece.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/details/HeroPassiveDisplay.h"
#include "ui/Screen.h"
#include "ui/lists/UIDropDown.h"

class PlayingData;

class PlayerMiniProfilePage : public Screen<PlayerMiniProfilePage> {
public:
    static constexpr std::string_view source = "pages/PlayerMiniProfilePage";

    engine::Ref<engine::Widget> t_popup;  // stays on the screen, whichever card it stands beside
    engine::Ref<engine::Piece> panel, light;
    engine::Ref<engine::Label> lb_name, ui_lbLv, rankName;
    engine::Ref<engine::Image> ui_imgPlayerProfile, ui_imgCharacter, ui_imgRank;
    engine::Ref<engine::Node> ground;  // the hero's
    engine::Ref<engine::Button> ui_btnSendItem;
    engine::Ref<UIDropDown> dropDown;  // like, block, add friend
    engine::Ref<HeroPassiveDisplay> heroPassiveDisplay;

    static PlayerMiniProfilePage* Open(PlayingData&, const engine::Node& card);
    static bool isGiftable(const PlayingData&);  // a mate who can use a card

    void OnInit() override;
    void OnOption(const engine::Cause&);
    void OnSendItem();
    void OnDes() { onClose(); }
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, t_popup, panel, light, lb_name, ui_lbLv, rankName, ui_imgPlayerProfile, ui_imgCharacter, ui_imgRank, ground,
                 ui_btnSendItem, dropDown, heroPassiveDisplay);
    CALLS_AFTER(Page, OnOption, OnSendItem, OnDes);

private:
    void ShowHero();
    void InitOption();
    void StandBeside();

    engine::Ref<PlayingData> m_playing;
    engine::Ref<engine::Node> card;
};
