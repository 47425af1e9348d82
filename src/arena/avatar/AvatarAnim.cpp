/*
 * Turns requests for a state into animator clips and can hold back a caller's callback until the
 * clip reaches its OnTake event. State changes are refused while such a callback is awaited or a
 * clip has locked them. OnTakeAction and HeroMove therefore release an earlier callback first,
 * then play, then either run the new callback at once or start its time limit. Step counts that
 * limit, resets the number "animstate" and plays the idle habits. CG, Voice and Loop are entered
 * from clip events.
 */
#include "arena/avatar/AvatarAnim.h"

#include <algorithm>
#include <utility>

#include "arena/avatar/AvatarBody.h"
#include "arena/avatar/AvatarObj.h"
#include "arena/figure/HabitTimes.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/scene/Manager.h"
#include "gamedata/store/Store.h"

namespace {

constexpr AnimState firstPlayedByName = AnimState::knife;  // the earlier, idle ones are selected by the number "animstate"
constexpr float numberSeconds = 0.05f;

// AssignAnimation fills the animator's clips through this table and FindField searches it, so a
// name changed here changes for both.
constexpr std::pair<std::string_view, AvatarAnim::ClipAsset AvatarAnim::*> clipFields[] = {
    {"idle_main", &AvatarAnim::anim_idel_main},
    {"jump", &AvatarAnim::anim_jump},
    {"fly", &AvatarAnim::anim_fly},
    {"knife", &AvatarAnim::anim_atk_knife},
    {"rocket", &AvatarAnim::anim_atk_rocket},
    {"toss", &AvatarAnim::anim_atk_toss},
    {"baseball", &AvatarAnim::anim_atk_baseball},
    {"hidden", &AvatarAnim::anim_atk_hidden},
    {"taunt", &AvatarAnim::anim_taunt},
    {"capture", &AvatarAnim::anim_capture},
    {"dig", &AvatarAnim::anim_dig},
    {"hello", &AvatarAnim::anim_hello},
    {"dead", &AvatarAnim::anim_dead},
    {"dead_loop", &AvatarAnim::anim_deadloop},
    {"hit", &AvatarAnim::anim_hit},
};

}  // namespace

void AvatarAnim::Init(AvatarOwner* owner, AvatarObj& avatar) {
    character = owner;
    avatarObj = &avatar;
    if (!animator) animator = GetNode()->Get<engine::StateAnimator>();
    AssignAnimation();
    if (!owner && Manager::gameState == Manager::GameState::initialize) IsActiveVoice = true;
}

void AvatarAnim::AssignAnimation() {
    if (!animator) return;
    const auto assign = [&](std::string_view name, const ClipAsset& clip) {
        if (clip) animator->SetClip(name, clip.Get());
    };
    for (const auto& [name, field] : clipFields) assign(name, this->*field);
    // Entries beyond the third are ignored, and a shorter or empty list leaves the remaining clips
    // of the animator as they are.
    for (std::size_t i = 0; i < std::min<std::size_t>(anim_idels.size(), 3); ++i) assign("idle_" + std::to_string(i), anim_idels[i]);
    for (std::size_t i = 0; i < std::min<std::size_t>(anim_atk_abilitys.size(), 6); ++i)
        assign("ability_" + std::to_string(i), anim_atk_abilitys[i]);
}

AvatarAnim::ClipAsset* AvatarAnim::FindField(std::string_view clip) {
    for (const auto& [name, field] : clipFields)
        if (name == clip) return &(this->*field);
    // The name has to be the prefix and one more character: "ability_4" gives slot 4. A character
    // below '0' wraps round to a huge unsigned number and fails the size test, just like a slot
    // that is too high.
    for (auto [start, list] : {std::pair{std::string_view("idle_"), &anim_idels}, {"ability_", &anim_atk_abilitys}})
        if (clip.starts_with(start) && clip.size() == start.size() + 1)
            if (const std::size_t slot = std::size_t(clip.back() - '0'); slot < list->size()) return &(*list)[slot];
    return nullptr;
}

void AvatarAnim::SetupAnims(const std::vector<engine::Clip*>& clips) {
    engine::LogInfo("SetupAnims : " + std::to_string(clips.size()));
    const auto isAbility = [](const engine::Clip* c) { return c->GetName().find("ability") != std::string::npos; };
    const auto isIdle = [](const engine::Clip* c) { return c->GetName().find("idle") != std::string::npos && c->GetName() != "idle_main"; };
    // Both lists get their size before the lookup, because FindField accepts only slots that
    // already exist.
    anim_idels.assign(std::size_t(std::ranges::count_if(clips, isIdle)), {});
    anim_atk_abilitys.assign(std::size_t(std::ranges::count_if(clips, isAbility)), {});
    for (engine::Clip* clip : clips)
        if (ClipAsset* field = FindField(clip->GetName())) *field = ClipAsset(clip);
    // Ability clips whose names fit no slot fill the empty ones in the order given. With
    // "ability_0" and "ability_big" the list has two slots: the first clip goes to slot 0 by name,
    // the second to slot 1 here. The none_of test keeps a clip from being used twice.
    for (ClipAsset& slot : anim_atk_abilitys)
        for (engine::Clip* clip : clips)
            if (!slot && isAbility(clip) && std::ranges::none_of(anim_atk_abilitys, [&](const ClipAsset& a) { return a.Get() == clip; }))
                slot = ClipAsset(clip);
}

// ---- States ----

void AvatarAnim::OnAnimState(AnimState act) {
    if (IsLocked()) return;
    // The staging callback of the state being left is dropped, also when the same state is asked
    // for again. A callback for a different state survives, so it can be added before the change.
    AnimationCallbackOptionData.erase(currentAnimState);
    currentAnimState = act;
    IdelAnimRuntime = 0;
    if (act >= firstPlayedByName) OnAnimForce(act);
    if (!animator) return;
    animator->SetNumber("animstate", std::int32_t(act));
    numberTime = numberSeconds;
    numberFrame = engine::FrameNumber();
    // States from knife on have already told the costume in OnAnimForce.
    if (act < firstPlayedByName) TellCostume();
}

void AvatarAnim::OnAnimForce(AnimState act) {
    if (IsLocked()) return;
    currentAnimState = act;
    if (animator) animator->Play(core::NameOf(act));
    TellCostume();
}

void AvatarAnim::TellCostume() {
    if (avatarObj && avatarObj->body) avatarObj->body->CallbackToCostume("animation", core::NameOf(currentAnimState));
}

void AvatarAnim::OnFly(bool fly) {
    isFly = fly;
    if (animator) animator->SetFlag("fly", fly);
}

// ---- The moment of an action ----

bool AvatarAnim::HasTake(AnimState act) const {
    return animator && act != AnimState::none && animator->HasEvent(core::NameOf(act), "OnTake");
}

void AvatarAnim::OnTakeAction(AnimState act, engine::Node* target, action onTake) {
    // Running the earlier callback also clears isTakeAnim, which would otherwise make OnAnimState
    // refuse the new state.
    ReleaseTake();
    m_target = target;
    const bool waits = HasTake(act);
    if (waits && isHidden())
        engine::LogInfo("########## Hero Unactive : AnimationClip Have Event Callback ##########");
    else
        OnAnimState(act);
    // No clip event will come in these cases, so the callback runs now.
    if (!waits || isHidden()) return onTake ? onTake() : void();
    m_onAction = std::move(onTake);
    // The wait begins only after the state was played, since isTakeAnim locks out state changes.
    InitTakeTimeOut();
}

void AvatarAnim::HeroMove(AnimState anim, action onMove) {
    ReleaseTake();
    if (anim != AnimState::none) OnAnimForce(anim);
    if (!HasTake(anim) || isHidden()) return onMove ? onMove() : void();
    m_onMove = std::move(onMove);
    InitTakeTimeOut();
}

// A callback that still waits for an earlier action runs before the next one begins.
void AvatarAnim::ReleaseTake() {
    if (m_onAction || m_onMove) OnTake();
}

void AvatarAnim::InitTakeTimeOut() {
    isTakeAnim = true;
    takeAnimRunTime = 0;
}

void AvatarAnim::ClearTakeTimeOut() {
    isTakeAnim = false;
    takeAnimRunTime = 0;
}

void AvatarAnim::OnTake() {
    // Both callbacks are moved out before either is called. A callback may start the next action,
    // and the wait and callback which that stores must not be wiped out afterwards.
    ClearTakeTimeOut();
    const action onAction = std::exchange(m_onAction, {}), onMove = std::exchange(m_onMove, {});
    if (onAction) onAction();
    if (onMove) onMove();
}

// A hidden figure's clips stand still, so the pending callback has to run from here.
void AvatarAnim::Disabled() {
    if (!IsAlive() || !isTakeAnim) return;
    // isTakeAnim is tested again inside, because the wait may have ended before the postponed call
    // runs.
    engine::Later(this, [this] {
        if (isTakeAnim) OnTake();
    });
}

// ---- Staging ----

void AvatarAnim::AddCGCallback(AnimState act, StepCallback callback) {
    AnimationCallbackOptionData.erase(currentAnimState);
    if (callback) AnimationCallbackOptionData[act] = std::move(callback);
}

void AvatarAnim::CG(const engine::Cause& c) {
    Store::Animation().Event(avatarObj ? avatarObj->characterSetup() : nullptr, *this, c.text);
    const AnimState state = currentAnimState;
    const auto found = AnimationCallbackOptionData.find(state);
    if (found == AnimationCallbackOptionData.end()) return;
    // A copy is called, since the entry can be erased while it runs: here on "done", or by a
    // callback that changes the state.
    const StepCallback callback = found->second;
    if (c.text == "done") AnimationCallbackOptionData.erase(found);
    callback(c.text);
}

void AvatarAnim::Voice(const engine::Cause& c) {
    engine::Destroy(voice.Get());
    voice = Store::Animation().Voice(avatarObj ? avatarObj->characterSetup() : nullptr, *this, c.text);
    if (voice) voice->Play();
}

// "start" remembers the share of the clip reached so far and locks the state, and "end" plays the
// same state again from there. A start at 0.25 thus repeats the part from 0.25 to the end event,
// until StopLoop sets the share to -1.
void AvatarAnim::Loop(const engine::Cause& c) {
    if (c.text == "start") {
        currentLoop = animator->GetShare();
        isIgnoreChangeAnime = true;
    } else if (c.text == "end" && currentLoop >= 0) {
        animator->Play(core::NameOf(currentAnimState), currentLoop);
    }
}

void AvatarAnim::StopLoop() {
    currentLoop = -1;
    isIgnoreChangeAnime = false;
}

// ---- Every frame ----

void AvatarAnim::Step() {
    // The number stays set through the following frame, and only then do its 0.05 seconds count
    // down. Set in frame 10, with steps of 0.02 seconds, it is counted in frames 12, 13 and 14 and
    // reset in the last.
    if (numberTime > 0 && engine::FrameNumber() > numberFrame + 1 && (numberTime -= engine::GameStep()) <= 0)
        animator->SetNumber("animstate", 0);
    if (isIdelAnim)
        PlayHabits();
    else
        IdelAnimRuntime = 0;
    if (isTakeAnim && (takeAnimRunTime += engine::GameStep()) >= takeAnimMaxTime) OnTake();
    // Flight comes back when another clip has taken over. OnAnimForce refuses while a callback is
    // awaited, so an action in the air is not cut short; later frames try again.
    if (isFly && animator && animator->GetState() != "fly") {
        animator->SetFlag("fly", true);
        OnAnimForce(AnimState::fly);
    }
}

void AvatarAnim::PlayHabits() {
    // Only unbroken time in idle_main counts towards the next habit.
    if (!animator || animator->GetState() != "idle_main") {
        IdelAnimRuntime = 0;
        return;
    }
    if ((IdelAnimRuntime += engine::GameStep()) < IdelAnimMaxtime) return;
    IdelAnimRuntime = 0;
    const HabitTimes* bounds = HabitTimes::instant();
    if (bounds) IdelAnimMaxtime = engine::RandomReal(bounds->Ideltimes_min, bounds->Ideltimes_max);
    const std::int32_t habit = engine::RandomWhole(0, std::int32_t(anim_idels.size()));
    // A draw of 1 gives the state after idle_0. A draw above 2 plays nothing, and the waiting
    // starts anew.
    if (habit <= 2) OnAnimState(AnimState(std::int32_t(AnimState::idle_0) + habit));
}

// ---- Called by clips ----

engine::Node* AvatarAnim::Body(StoreAnimation::avatarbody part) const {
    engine::Node* node = avatarObj && avatarObj->body ? avatarObj->body->OnFindParentBody(part) : nullptr;
    return node ? node : GetNode();
}
// A figure without an owner counts as visible, so its callbacks wait for the clip.
bool AvatarAnim::isHidden() const { return character && !character->isVisiblePhysicalBody(); }
engine::Node* AvatarAnim::Block() const { return character ? character->GetBlockNode() : nullptr; }
