// A door opens, and a new hero jumps out and greets. A tap speeds it up.
//
//     CharacterOpeningScene::Open(bought, false, [] { ShowHero(); });
//
// However it ends, `finish` runs.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Label.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/opening/OpeningScene.h"

class CharacterOpeningScene : public OpeningScene<CharacterOpeningScene> {
public:
    static constexpr std::string_view source = "pages/CharacterOpeningScene";

    struct EffectSound {
        SoundData start, move1, move2, ready, opening, hello, final, crow;
        FIELDS(start, move1, move2, ready, opening, hello, final, crow);
    };
    engine::Ref<engine::Image> view;  // shows the hero
    engine::Ref<engine::ClipPlayer> anim_main, anim_door;
    engine::Ref<engine::Node> t_newhero, t_already, t_final;
    engine::Ref<engine::Label> lb_name, lb_already;
    engine::Color ColorAvatar;  // behind the door
    EffectSound effectSound;
    std::string instead;  // what the player got in place of a hero already owned

    // None: nobody appears. A hero that the player already had gets no banner.
    static CharacterOpeningScene* Open(const Character::CharacterData*, bool isAlready, Action finish);

    void OnSkip() { isSkip = true; }

    engine::Routine OnLoad() override;
    void Removed() override;
    void Step() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, view, anim_main, anim_door, t_newhero, t_already, t_final, lb_name, lb_already, ColorAvatar, effectSound);
    CALLS_AFTER(Page, OnSkip, Des);

private:
    void Do(AnimState);

    const Character::CharacterData* m_characterData = nullptr;
    engine::Ref<CharacterPreview> avatar;
    engine::Ref<engine::SoundSource> audio;  // while the hero knocks
    float light = 0;                         // of the open door, from 0 to 1
    bool m_isAlready = false, isDoorOpen = false;
};
