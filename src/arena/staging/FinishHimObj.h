// A finishing move: what happens on the block of a defeated hero, in the style that the winner has chosen. Each template below
// Prefabs/FinishHim/ carries one and says what it does, step by step.
//
//     FinishHimObj::Open("finish_confetti", *avatar, [] { ... });      // called once, when it is over
#pragma once
#include <functional>

#include "arena/avatar/AvatarObj.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "foundation/sound/SoundData.h"

class FinishHimObj : public engine::Behaviour {
public:
    ENUM_IN_CLASS(CharacterActionType, None, FadeColor, FadeColorAndScaleDown, Parent, Disable)
    ENUM_IN_CLASS(runaction, enable, anim, particle, audio, tween, heroanim, heromaterial, herocolor, cameraSheck)

    struct CharacterAction {  // what becomes of the hero
        engine::Color Color;
        CharacterActionType Type{};
        float waiting = 0;                         // seconds before it
        engine::OptionalRef<engine::Node> parent;  // carries a bare copy of the hero
        FIELDS(Color, Type, waiting, parent);
    };
    struct RunData {  // one step
        runaction runAction{};
        AnimState animState = AnimState::idle_main;
        engine::OptionalRef<engine::Tween> Tween;  // and all others on its node
        engine::OptionalRef<engine::Node> Trans;
        engine::Asset<engine::Clip> Clip;
        engine::OptionalRef<engine::Particles> particleSystem;
        engine::Color Color;
        SoundData audioClip;
        engine::Asset<engine::Material> Mat;
        float waiting = 0;  // seconds after the beginning
        FIELDS(runAction, animState, Tween, Trans, Clip, particleSystem, Color, audioClip, Mat, waiting);
    };

    CharacterAction characterAction;
    float duration = 2;              // seconds
    bool autoRotate = false;         // turned at random each time
    bool snapAngleToCamera = false;  // faces the camera
    bool isTest = false;             // kept, but hidden, at its end
    engine::OptionalRef<engine::ClipPlayer> Animation;
    std::vector<engine::Ref<engine::Node>> lookAtCamera;
    std::vector<RunData> Runs;

    // The one with this ID in the catalogue, else the one that everybody has.
    static engine::Template* Find(std::string_view ID);
    static FinishHimObj* Open(std::string_view ID, AvatarObj&, std::function<void()> done);
    // Undoes what a move has done to the hero.
    static void ResetCharacter(AvatarObj&);

    void Init(AvatarObj*, std::function<void()> done);
    void OnDes();

    void Step() override;
    void Removed() override { CallBack(); }

    FIELDS_AFTER(engine::Behaviour, characterAction, duration, autoRotate, snapAngleToCamera, isTest, Animation, lookAtCamera, Runs);

private:
    engine::Routine RunCharacter();
    engine::Routine RunStep(RunData);
    engine::Routine RunToEnd();
    void Prepare(const RunData&);
    void Perform(const RunData&);
    void ChangeCharacter();
    void HideBody();
    void OnClear();
    void CallBack();
    static engine::Camera* Camera();

    engine::Ref<AvatarObj> m_avatar, dummyAvtar;
    std::function<void()> m_callback;
    std::vector<engine::Running> corotine;
    bool isFinish = true, hasAvatar = false;
};
