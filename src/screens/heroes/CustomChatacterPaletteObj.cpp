/*
 * Fills a hero's card in the roster from the player's record and reports its selection to the
 * roster page. Init stores the hero and the page, then calls Refresh, which can run again by
 * itself because it looks the hero up afresh each time.
 */
#include "screens/heroes/CustomChatacterPaletteObj.h"

#include "player/save/NewBadges.h"
#include "player/tools/UtilsCharacter.h"
#include "screens/heroes/CharacterPalettePage.h"

void CustomChatacterPaletteObj::Init(const Character::CharacterData& hero, CharacterPalettePage& page) {
    m_characterData = &hero;
    main = &page;
    Refresh();
}

void CustomChatacterPaletteObj::Refresh() {
    engine::Button* button = GetNode()->Get<engine::Button>();
    engine::Piece* ui_imgBg = GetNode()->Get<engine::Piece>();
    const Character::CharacterData& hero = *m_characterData;
    const auto own = Owner::Tools() ? Owner::Tools()->Character->FindUserCharacterAndRent(hero.ID) : User::Inspector::UserCharacter();
    // A rented hero is found as well but has no InstantID, so own without isHave means rented.
    const bool isHave = own && !own.InstantID().empty(), isFavourite = own && own.isDefault();
    // While IsSeleteCharacterPanel holds, only owned or rented heroes can be pressed; otherwise
    // every card can.
    button->isEnabled = own || !main->IsSeleteCharacterPanel();
    ui_textAvatar->text = hero.Name();
    ui_textAvatar->color = own ? ui_imgBg->paint->text : engine::Load<engine::Paint>("faded")->face;
    ui_imgAvatar->texture = own ? hero.CharacterAvatar() : hero.CharacterAvatarGray();
    ui_imgAvatar->color.a = button->isEnabled ? 1 : 0.5f;
    ground->paint = engine::Asset<engine::Paint>(isFavourite ? "sun" : own ? "sky" : "well");
    ui_imgBg->ring = isFavourite ? 8 : 0;
    ui_imgFav->SetActive(isFavourite);
    t_level->SetActive(isHave);
    if (isHave) ui_textLv->text = std::to_string(own.Level());
    t_newest->SetActive(isHave && !isFavourite && LocalUtility::UserNewestItemLocal::isNewest(hero, hero.ID));
    // The whole roster is refreshed, not just this card.
    rent->OnRent(own && !isHave ? hero.ID : "", [this] { main->RefreshPalette(); });
}

void CustomChatacterPaletteObj::OnSelectCharacter() { main->OnSelectCharacter(*m_characterData); }
