// The opening of a match: the heroes hang in the sky, jump or are dropped, come down on parachutes and dig themselves in;
// the goals of the mode appear, then "ready!", and the first turn begins.
//
//     ArenaIntro2::OnStart("intro_island", [] { ... });     // called once, at its end; at once if there is none of that name
//
// Its clips drive it: their events say what happens next, and "final-finish" ends it. It borrows the avatars of all players and
// returns them however it ends.
#pragma once
#include <functional>

#include "arena/avatar/AvatarObj.h"
#include "arena/relay/AnimationCallBack.h"
#include "arena/staging/PrachuteDroping.h"
#include "engine/draw/Camera.h"
#include "engine/motion/StateAnimator.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "foundation/sound/SoundData.h"

class PlayingData;

class ArenaIntro2 : public engine::Behaviour {
public:
    struct Timing {
        float time_start_jump = 0.3f;  // seconds before it begins to move
        float time_wait_hold = 2.5f;   // seconds that the heroes hang in the air
        FIELDS(time_start_jump, time_wait_hold);
    };
    struct SoundClip {
        SoundData bgm_intro, sfx_startFall, sfx_midFall, sfx_startWind, sfx_endWind, sfx_onground, sfx_ondig, sfx_charge, sfx_shoot,
            sfx_open_umbrella, sfx_close_umbrella, sfx_hero_dropdown, sfx_hero_onground;
        FIELDS(bgm_intro, sfx_startFall, sfx_midFall, sfx_startWind, sfx_endWind, sfx_onground, sfx_ondig, sfx_charge, sfx_shoot,
               sfx_open_umbrella, sfx_close_umbrella, sfx_hero_dropdown, sfx_hero_onground);
    };
    struct InterfaceArena {  // the goals of the mode
        engine::OptionalRef<engine::Node> bar;  // one of them: a picture and a text
        engine::OptionalRef<engine::Grid> grid;
        engine::OptionalRef<engine::Label> ready;
        float duration = 0.5f;                  // seconds between two of them
        FIELDS(bar, grid, ready, duration);
    };
    struct RotateSetting {  // the view follows the pointer a little
        bool isActive = true;
        float progressforcetime = 3;             // how fast, as a share a second
        float forceRotate = 4;                   // degrees at the edge of the screen
        std::vector<float> max_x{3, -3}, max_y{4, -4};  // most and least degrees up and to the side
        FIELDS(isActive, progressforcetime, forceRotate, max_x, max_y);
    };
    struct Test {  // for previews without a match
        bool isTest = false;
        std::int32_t PlayerCountTest = 6;
        std::vector<std::string> heroes;  // their IDs
        FIELDS(isTest, PlayerCountTest, heroes);
    };

    bool isRushjump = false;  // heroes are dropped at once
    float longest = 15;       // seconds after which it ends in any case
    engine::Ref<engine::StateAnimator> anim;
    engine::Ref<AnimationCallBack> animcallback;
    engine::Ref<engine::Camera> eye;
    engine::OptionalRef<engine::StateAnimator> animInterface;
    engine::OptionalRef<engine::Node> t_interface;     // lies over the screen
    engine::OptionalRef<engine::Node> t_cameraRotate;  // turned by the pointer
    std::vector<engine::Ref<engine::Node>> tPlayers;   // where the heroes hang; the first is the local player's
    engine::Ref<engine::Node> drops;                   // parent of the falling things
    engine::Asset<engine::Template> pDrop;
    Timing time;
    SoundClip sound;
    InterfaceArena interfacearena;
    RotateSetting rotateSetting;
    Test test;

    static inline engine::Ref<ArenaIntro2> instant;  // the one that is running

    static void OnStart(const std::string& introID, std::function<void()> finish);
    static void OnStop();

    void Init(std::function<void()> finish);
    void Take(const std::string& event);

    void Start() override;
    void Step() override;
    void Removed() override;

    FIELDS_AFTER(engine::Behaviour, isRushjump, longest, anim, animcallback, eye, animInterface, t_interface, t_cameraRotate, tPlayers,
                 drops, pDrop, time, sound, interfacearena, rotateSetting, test);

private:
    struct Guest {
        engine::Ref<PlayingData> player;  // none in a preview
        engine::Ref<AvatarObj> avatar;
        engine::Ref<BlockObj> block;
        engine::Ref<PrachuteDroping> drop;
    };
    engine::Routine Play();
    void Invite();
    void AvatarSetupToJump(AvatarObj&, PlayingData*);
    void GenDrops();
    void DismissWhoLeft();
    static void GiveBack(AvatarObj&);
    void ShowPlaces(bool);
    void BuildGoals();
    void ShowGoals();
    void FollowPointer();
    void TakeScreen();
    void GiveScreenBack();
    void Close();
    template <class F> void EachDrop(F f) {
        for (const Guest& guest : guests)
            if (guest.drop) f(*guest.drop);
    }
    template <class F> void EachAvatar(F f) {
        for (const Guest& guest : guests)
            if (guest.avatar) f(*guest.avatar);
    }

    std::function<void()> onfinish;
    std::vector<Guest> guests;  // by slot
    std::vector<engine::Ref<engine::Node>> goals;
    engine::Running corotine;
    double begun = 0;
    float field = 0;    // of view, as the clips set it
    float xp = 0, yp = 0;  // how far the pointer turns the view, -1 to 1
};
