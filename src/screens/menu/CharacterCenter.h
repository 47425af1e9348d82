// The hero in the middle of the menu, alive on its block, with its name and level below. A tap on them opens the hero's page.
#pragma once
#include "engine/motion/Tweens.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "screens/shared/CharacterPreview.h"

class CharacterCenter : public engine::Behaviour {
public:
    static constexpr std::string_view previewID = "updatecharactercenter";

    engine::Ref<engine::Image> ui_imgCharacter;
    engine::Ref<engine::TweenAlpha> fadeIn;
    engine::Ref<engine::Label> ui_textName, ui_textLv;
    engine::Ref<engine::Slider> ui_imgBarExp;
    engine::Ref<engine::Node> t_EnterCharacter;
    engine::Ref<engine::Node> ground;  // below the hero's feet

    // None: the player's current hero. Rentals that have run out end first.
    CharacterPreview* UpdateCharacterCenter(const User::Inspector::UserCharacter* shown = nullptr);
    const Character::CharacterData* character() const { return m_character; }
    void SetVoice(bool isHeard);

    FIELDS_AFTER(engine::Behaviour, ui_imgCharacter, fadeIn, ui_textName, ui_textLv, ui_imgBarExp, t_EnterCharacter, ground);

private:
    void Show(const User::Inspector::UserCharacter&);
    const Character::CharacterData* m_character = nullptr;  // a row of the catalogue
    engine::Ref<CharacterPreview> currentCharacterPreview;
    bool isVoiceHeard = false;
};
