// Animates an avatar: its states, the moment when a blow lands or a thing leaves the hand, idle habits, voice and flight.
//
//     anim->OnAnimState(AnimState::hello);
//     anim->OnTakeAction(AnimState::toss, block, [&] { Throw(); });      // when the clip says so
//
// Each callback runs exactly once: at the clip's event, at once for a figure that is hidden or has nothing to wait for, and
// after four seconds at the latest.
#pragma once
#include <functional>
#include <map>

#include "arena/avatar/AvatarOwner.h"
#include "engine/motion/StateAnimator.h"
#include "gamedata/heroes/AnimState.h"
#include "gamedata/store/StoreAnimation.h"

class AvatarObj;

class AvatarAnim : public engine::Behaviour, public StoreAnimation::Figure {
public:
    using action = std::function<void()>;
    using StepCallback = std::function<void(const std::string& step)>;
    using ClipAsset = engine::Asset<engine::Clip>;

    engine::OptionalRef<engine::StateAnimator> animator;  // none: the one on this node
    // The hero's own clips. Empty ones fall back to the clips that all critters share.
    ClipAsset anim_idel_main, anim_jump, anim_fly, anim_hit, anim_dead, anim_deadloop, anim_hello, anim_taunt, anim_capture, anim_dig;
    ClipAsset anim_atk_toss, anim_atk_hidden, anim_atk_rocket, anim_atk_knife, anim_atk_baseball;
    std::vector<ClipAsset> anim_idels, anim_atk_abilitys;  // up to three and six
    bool isIdelAnim = false;                               // plays one of the idle habits now and then
    float IdelAnimMaxtime = 5, takeAnimMaxTime = 4;        // seconds
    bool IsActiveVoice = false;
    std::string speaks;  // prefix of this critter's sound names

    void Init(AvatarOwner*, AvatarObj&);
    void SetupAnims(const std::vector<engine::Clip*>&);  // for tools: puts each into the field of its name

    void OnAnimState(AnimState);
    void OnAnimForce(AnimState);  // at once
    void OnTakeAction(AnimState, engine::Node* target, action onTake);
    void HeroMove(AnimState, action onMove);  // AnimState::none plays nothing
    void OnFly(bool);
    AnimState GetState() const { return currentAnimState; }

    // Called by the steps of this state's staging, until the step "done" or the next state.
    void AddCGCallback(AnimState, StepCallback);
    void OnClearAnimCallback(AnimState state) { AnimationCallbackOptionData.erase(state); }
    void StopLoop();
    void OnCharacterVoiceActive(bool active) { IsActiveVoice = active; }
    void InitTakeTimeOut();
    void ClearTakeTimeOut();  // ends the time limit; the callback still waits for its clip
    bool IsWaiting() const { return isTakeAnim; }

    // Called by the clips.
    void OnTake();
    void CG(const engine::Cause&);
    void Voice(const engine::Cause&);
    void Loop(const engine::Cause&);
    void IgnoreChangeAnime(const engine::Cause& c) { isIgnoreChangeAnime = c.flag; }

    engine::Node* GetNode() const override { return Behaviour::GetNode(); }
    engine::Node* Avatar() const override { return Behaviour::GetNode(); }
    engine::Node* Body(StoreAnimation::avatarbody) const override;
    bool isVoiceActive() const override { return IsActiveVoice; }
    std::string_view Speaks() const override { return speaks; }
    bool isInMatch() const override { return bool(character); }
    bool isHidden() const override;
    engine::Node* TargetBlock() const override { return m_target.Get(); }
    engine::Node* Block() const override;

    void Step() override;
    void Disabled() override;

    FIELDS_AFTER(engine::Behaviour, animator, anim_idel_main, anim_jump, anim_fly, anim_hit, anim_dead, anim_deadloop, anim_hello,
                 anim_taunt, anim_capture, anim_dig, anim_atk_toss, anim_atk_hidden, anim_atk_rocket, anim_atk_knife, anim_atk_baseball,
                 anim_idels, anim_atk_abilitys, isIdelAnim, IdelAnimMaxtime, takeAnimMaxTime, IsActiveVoice, speaks);
    CALLS(OnTake, CG, Voice, Loop, IgnoreChangeAnime);

private:
    friend class AvatarObj;
    ClipAsset* FindField(std::string_view clip);
    void AssignAnimation();
    bool IsLocked() const { return isIgnoreChangeAnime || isTakeAnim; }
    bool HasTake(AnimState) const;
    void ReleaseTake();
    void PlayHabits();
    void TellCostume();

    engine::Ref<AvatarOwner> character;
    engine::Ref<AvatarObj> avatarObj;
    engine::Ref<engine::Node> m_target;
    engine::Ref<engine::SoundSource> voice;
    AnimState currentAnimState = AnimState::idle_main;
    std::map<AnimState, StepCallback> AnimationCallbackOptionData;
    action m_onAction, m_onMove;
    float IdelAnimRuntime = 0, takeAnimRunTime = 0, currentLoop = -1;
    float numberTime = 0;           // seconds until "animstate" is reset
    std::uint64_t numberFrame = 0;  // the frame in which it was set
    bool isFly = false, isTakeAnim = false, isIgnoreChangeAnime = false;
};
