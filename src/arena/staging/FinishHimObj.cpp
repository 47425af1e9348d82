/*
 * Plays a finishing move as timed routines that Init starts together. Open picks a template,
 * creates it on the hero's block and hands over to Init, which starts one routine for the hero,
 * one for the end and one for each entry of Runs. Prepare switches off what a step will show
 * later, and Perform carries the step out once its wait is over. OnDes ends the move, from
 * RunToEnd or from Step when the hero has gone, and CallBack then tells the caller.
 */
#include "arena/staging/FinishHimObj.h"

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Random.h"
#include "engine/motion/Moves.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/store/Store.h"

using Controller = SettingTools::GameController;

// IDs come from other players, so only those of the catalogue are accepted.
engine::Template* FinishHimObj::Find(std::string_view ID) {
    const DurableData* row = DurableData::GetDurableData(ID);
    // A row of another type counts as unknown, so the ID of some other item can't be loaded as a
    // move.
    const bool isKnown = row && row->Durabletype == DurableData::DurableType::FinishingShot;
    engine::Template* own = isKnown ? LoadAssetsCenter::Load(LoadAssetsCenter::PrefabsType::FinishHim, row->ID) : nullptr;
    // Also covers a catalogued move whose template doesn't load.
    return own ? own : Store::Game().DefaultFinishHim.path.Get();
}

// If no move can be made, done runs before Open returns and the result is null, so a caller that
// waits for done still goes on.
FinishHimObj* FinishHimObj::Open(std::string_view ID, AvatarObj& avatar, std::function<void()> done) {
    const engine::Template* original = Find(ID);
    engine::Node* block = avatar.getCharacter() ? avatar.getCharacter()->GetBlockNode() : nullptr;
    engine::Node* made = original ? Service::GameObj::Created(original->GetRoot(), block ? block : avatar.GetNode()) : nullptr;
    auto* move = made ? made->Get<FinishHimObj>() : nullptr;
    if (!move) {
        if (made) engine::Destroy(made);
        if (done) done();
        return nullptr;
    }
    // The hero's node was the parent only for want of a block; left there, the move would shrink
    // along with a hero that is scaled down.
    if (!block) made->SetParent(nullptr);
    move->Init(&avatar, std::move(done));
    return move;
}

void FinishHimObj::ResetCharacter(AvatarObj& avatar) {
    avatar.body->GetNode()->SetActive(true);
    avatar.body->RestoreMaterial();
    avatar.body->ChangeColor({}, true);
    avatar.GetNode()->SetLocalScale({1, 1, 1});
}

void FinishHimObj::Init(AvatarObj* avatar, std::function<void()> done) {
    // Stops the routines and removes the copy of an earlier run, so that Init can be called again
    // on the same object.
    OnClear();
    m_avatar = avatar;
    hasAvatar = avatar;
    m_callback = std::move(done);
    isFinish = false;
    GetNode()->SetActive(true);
    if (autoRotate) GetNode()->Turn({0, engine::RandomReal(0, 360), 0});
    if (const engine::Camera* camera = snapAngleToCamera ? Camera() : nullptr) {
        GetNode()->LookAt(camera->GetNode()->GetPosition());
        // Keeps only the turn about the upright axis: angles of {20, 135, 0} after LookAt become
        // {0, 135, 0}, so the move doesn't tilt. This also replaces the random turn above.
        GetNode()->SetLocalEuler({0, GetNode()->GetLocalEuler().y, 0});
    }
    if (avatar) {
        avatar->body->Dead();
        if (characterAction.Type != CharacterActionType::None) corotine.push_back(Run(RunCharacter()));
    }
    // Waits count from here and not from the step before: waits of 0.5 and 1.5 act at 0.5 and 1.5
    // seconds. With a duration of 2, a step that waits 2.5 is stopped by OnDes and doesn't act.
    corotine.push_back(Run(RunToEnd()));
    for (const RunData& step : Runs) {
        Prepare(step);
        corotine.push_back(Run(RunStep(step)));
    }
}

engine::Routine FinishHimObj::RunCharacter() {
    co_await engine::Seconds(characterAction.waiting);
    if (m_avatar) ChangeCharacter();
}
// Takes the step by value, since the routine outlives the call and needs its own copy after the
// wait.
engine::Routine FinishHimObj::RunStep(RunData step) {
    co_await engine::Seconds(step.waiting);
    Perform(step);
}
engine::Routine FinishHimObj::RunToEnd() {
    co_await engine::Seconds(duration);
    HideBody();
    OnDes();
}

void FinishHimObj::ChangeCharacter() {
    AvatarBody& body = *m_avatar->body;
    switch (characterAction.Type) {
        case CharacterActionType::None: break;
        case CharacterActionType::FadeColor: body.ChangeColor(characterAction.Color, true); break;
        case CharacterActionType::FadeColorAndScaleDown:
            body.ChangeColor(characterAction.Color, true);
            engine::ScaleTo(m_avatar->GetNode(), {}, 1);
            break;
        case CharacterActionType::Parent:
            if (characterAction.parent) dummyAvtar = AvatarObj::Create(m_avatar->ID, characterAction.parent.Get());
            if (dummyAvtar) {
                dummyAvtar->Init();
                dummyAvtar->body->OnEquipCostume(nullptr);
                dummyAvtar->body->OnUnEquipAccessories();
            }
            HideBody();
            break;
        case CharacterActionType::Disable: HideBody(); break;
    }
}

void FinishHimObj::HideBody() {
    if (m_avatar) m_avatar->body->GetNode()->SetActive(false);
}

// ---- Steps ----

void FinishHimObj::Prepare(const RunData& step) {
    if (step.runAction == runaction::enable && step.Trans) step.Trans->SetActive(false);
    if (step.runAction == runaction::anim && Animation) Animation->Stop();
    if (step.runAction == runaction::particle && step.particleSystem) step.particleSystem->Stop();
    if (step.runAction == runaction::tween && step.Tween) step.Tween->SetEnabled(false);
}

void FinishHimObj::Perform(const RunData& step) {
    const auto onHero = [this](auto change) {
        // Changes the hero and its bare copy alike, whichever of them exist.
        for (const auto& each : {m_avatar, dummyAvtar})
            if (each) change(*each);
    };
    switch (step.runAction) {
        case runaction::enable:
            if (step.Trans) step.Trans->SetActive(true);
            break;
        case runaction::anim:
            if (Animation && step.Clip) Animation->Play(step.Clip->GetName());
            break;
        case runaction::particle:
            if (step.particleSystem) step.particleSystem->Restart();
            break;
        case runaction::audio: Sound::Play(step.audioClip); break;
        case runaction::tween:
            if (!step.Tween) break;
            for (auto* tween : step.Tween->GetNode()->GetAll<engine::Tween>()) {
                tween->ResetToBeginning();
                tween->PlayForward();
            }
            break;
        case runaction::heroanim: onHero([&](AvatarObj& a) { a.animation->OnAnimForce(step.animState); }); break;
        case runaction::heromaterial: onHero([&](AvatarObj& a) { a.body->ChangeMaterial(step.Mat.Get()); }); break;
        case runaction::herocolor: onHero([&](AvatarObj& a) { a.body->ChangeColor(step.Color); }); break;
        case runaction::cameraSheck:
            // Outside an arena, any shaker in the scene will do, unless the setting turns shaking
            // off.
            if (Arena::Root()) Arena::SheckCamera();
            else if (SheckObj* any = engine::FindFirst<SheckObj>(); any && Controller::ShackVolume() != Controller::ShackVolumeType::none)
                any->OnSheck();
            break;
    }
}

// The move ends with its hero.
void FinishHimObj::Step() {
    if (isFinish) return;
    // hasAvatar tells a hero that has since gone from a move started without one, which plays on
    // to its end.
    if (hasAvatar && !m_avatar) return OnDes();
    const engine::Camera* camera = lookAtCamera.empty() ? nullptr : Camera();
    if (!camera) return;
    for (const auto& each : lookAtCamera)
        if (each) each->LookAt(camera->GetNode()->GetPosition());
}

engine::Camera* FinishHimObj::Camera() {
    const CameraView* view = CameraView::instance();
    engine::Camera* acting = view ? view->CameraActing() : nullptr;
    return acting ? acting : engine::Camera::Main();
}

// ---- The end ----

void FinishHimObj::OnDes() {
    OnClear();
    // Needed in a test, where the node lives on and Step must stay idle.
    isFinish = true;
    if (isTest) GetNode()->SetActive(false);
    else engine::Destroy(GetNode());
    CallBack();
}

void FinishHimObj::OnClear() {
    for (const engine::Running& each : std::exchange(corotine, {})) engine::Stop(each);
    if (dummyAvtar) engine::Destroy(dummyAvtar->GetNode());
    dummyAvtar = nullptr;
}

// Empties m_callback before calling it, so OnDes followed by Removed reports once, and a callback
// that calls Init again keeps its new one.
void FinishHimObj::CallBack() {
    if (const auto done = std::exchange(m_callback, {})) done();
}
