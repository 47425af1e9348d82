// The card of a hero in the roster.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserCharacter.h"
#include "screens/shared/details/Rent.h"

class CharacterPalettePage;

// Init has to run first: main and m_characterData start out empty, and the other methods go
// through them.
class CustomChatacterPaletteObj : public engine::Behaviour {
public:
    // Its paint tells favourite, available and missing heroes apart; the ring round the favourite
    // is on the Piece of the card's own node.
    engine::Ref<engine::Piece> ground;
    engine::Ref<engine::Image> ui_imgAvatar;
    engine::Ref<engine::Label> ui_textAvatar, ui_textLv;
    engine::Ref<engine::Node> ui_imgFav, t_level, t_newest;
    engine::Ref<ShopGUIService::Rent> rent;

    void Init(const Character::CharacterData&, CharacterPalettePage&);
    // Enough after a purchase or a rental; the hero and the page stay as Init set them.
    void Refresh();
    const Character::CharacterData& characterData() const { return *m_characterData; }
    void OnSelectCharacter();

    FIELDS_AFTER(engine::Behaviour, ground, ui_imgAvatar, ui_textAvatar, ui_textLv, ui_imgFav, t_level, t_newest, rent);
    CALLS(OnSelectCharacter);

private:
    engine::Ref<CharacterPalettePage> main;
    const Character::CharacterData* m_characterData = nullptr;  // a row of the catalogue
};
