/*
 * Films a close-up with one of two cameras: one circles the target by a clip, the other follows
 * the shot. Open picks the setup by style, and both setups go through Begin, which ends what is
 * left of the previous shot and hands the view to the chosen camera. SlowMotion has to be called
 * each frame to find the new projectile and set the game's speed. Close ends the shot, but keeps
 * the studio's picture until the transition covers the screen; GiveBack then returns the camera.
 */
#include "arena/staging/CombatStudio.h"

#include <algorithm>

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "arena/figure/PlayerFigure.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/widgets/Root.h"
#include "match/board/BlockObj.h"
#include "match/event/EventKey.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float slow = 0.15f;  // speed of the game while a shot is in the air

void Show(const engine::OptionalRef<engine::Node>& node, bool isShown) {
    if (node) node->SetActive(isShown);
}

}  // namespace

void CombatStudio::Init() {
    if (studio.t_UI && engine::Root::Get()) studio.t_UI->SetParent(engine::Root::Get()->GetNode(), false);
    for (const auto& part : {studio.t_UI, studio.t_TopDown, studio.t_Cut}) Show(part, false);
    open.AddTransforms({around.zone.Get(), follow.zone.Get()});
    open.Open(false);
}

// ---- Shots ----

void CombatStudio::Open(const std::string& style, CharacterObj* shooter, const Service::Formula& event) {
    const BlockObj* target = BlockObj::GetBlock(event[EventKey::blockID].ValueInt());
    // A style only has to contain "around", while "follow" must match exactly. If neither fits, or
    // the target or shooter is missing, nothing begins, and a later Close finishes at once.
    if (style.find("around") != style.npos && target) {
        const BlockObj* from = shooter ? shooter->block() : nullptr;
        SetupAround(style, Arena::Place(*target)->GetPosition(), Arena::Place(from ? *from : *target)->GetPosition());
    } else if (style == "follow" && shooter && shooter->block()) {
        SetupFollow(*shooter, event);
    }
}

void CombatStudio::Begin(engine::Node& zone, engine::Camera& camera, SheckObj* sheck) {
    // Must come before isRunning is set, because GiveBack does nothing during a shot. If the last
    // shot still waits for its cut, its callback runs now and can't hit the new one.
    GiveBack();
    isRunning = true;
    Show(studio.t_UI, engine::Root::Get() != nullptr);
    Show(studio.t_TopDown, true);
    Show(studio.t_Cut, false);
    isReadySlow = false;
    timeslow = 0;
    // Remembers the projectile that was there before, so that SlowMotion doesn't take it for the
    // one of this shot.
    earlier = ActionObj::lastSpawned;
    follow.lookat->Target = nullptr;
    open.Open(&zone);
    m_sheck = sheck;
    if (CameraView* view = CameraView::instance()) view->CameraActing(&camera);
    for (const PlayingData* player : PlayingData::Ready())  // hides their signs before the first frame is drawn
        if (CharacterFigure* figure = PlayerFigure::FigureOf(player->character())) figure->Interface->Step();
}

void CombatStudio::SetupAround(std::string_view style, engine::Vec3 at, engine::Vec3 from) {
    Begin(*around.zone, *around.cam, around.sheck.Get());
    const auto& some = around.animationclips;
    if (style.find("random") != style.npos && !some.empty()) style = some[std::size_t(engine::RandomWhole(0, std::int32_t(some.size())))];
    const bool isFromSky = std::ranges::count(around.skyclips, style) > 0;
    around.zone->SetPosition(at);
    // Clips from the sky keep a fixed direction. Others look from the shooter to the target, and
    // the height is left out to keep the zone level: from (0, 0, 0) to (3, 1, 4) gives (3, 0, 4).
    around.zone->SetRotation(isFromSky ? engine::Quat() : engine::Quat::Look({at.x - from.x, 0, at.z - from.z}));
    around.anim->Stop();
    around.anim->Play(style);
}

void CombatStudio::SetupFollow(const CharacterObj& shooter, const Service::Formula& event) {
    Begin(*follow.zone, *follow.cam, follow.sheck.Get());
    follow.zone->SetPosition(Arena::Place(*shooter.block())->GetPosition());
    if (const CharacterFigure* figure = PlayerFigure::FigureOf(&shooter)) follow.zone->SetRotation(figure->t_rotate->GetRotation());
    follow.cam->GetNode()->SetLocalPosition({});
    follow.lookat->GetNode()->SetLocalRotation({});
    follow.anim->Stop();
    follow.anim->Play();
    blockTargets.clear();
    for (const auto& each : event.GetFormulas(EventKey::blockIDs))
        if (BlockObj* block = BlockObj::GetBlock(each->ValueInt())) blockTargets.emplace_back(block);
    ShowTargets(true);
}

void CombatStudio::ShowTargets(bool isClose) {
    for (const auto& block : blockTargets)
        if (block)
            for (CharacterObj* character : block->Characters()) character->ShowCloseUp(isClose);
}

// ---- The end ----

void CombatStudio::Close(std::function<void()> done) {
    // done runs first, while the studio's camera still has the view. If done begins another shot,
    // isRunning is true again and GiveBack leaves that shot alone.
    const auto finish = [this, done = std::move(done)] {
        if (done) done();
        GiveBack();
    };
    if (!isRunning) return finish();
    isRunning = false;
    isReadySlow = false;
    engine::SetSpeed(1);
    m_sheck = nullptr;
    // Without a transition no "cut" event would come, so the end can't wait for one.
    if (!studio.anim || !studio.animcallback || !engine::Root::Get()) return finish();
    Show(studio.t_Cut, true);
    onCut = finish;
    studio.animcallback->CallbackState = [this](const std::string& event) {
        if (event == "cut") {
            Show(studio.t_TopDown, false);
            // Emptied before the call, since finish leads to GiveBack, which would otherwise run
            // the same callback again.
            if (const auto covered = std::exchange(onCut, {})) covered();
        }
        if (event == "finish") Show(studio.t_UI, false);
    };
    studio.anim->Stop();
    studio.anim->Play();
}

void CombatStudio::GiveBack() {
    if (isRunning) return;
    if (const auto covered = std::exchange(onCut, {})) covered();
    open.Open(false);
    ShowTargets(false);
    blockTargets.clear();
    if (CameraView* view = CameraView::instance()) view->CameraActing(nullptr);
}

void CombatStudio::Removed() {
    engine::SetSpeed(1);
    // Init may have moved the interface under the screen's root, so it must be removed separately.
    if (studio.t_UI) engine::Destroy(studio.t_UI.Get());
}

// ---- While it runs ----

void CombatStudio::SlowMotion() {
    ActionObj* shot = ActionObj::lastSpawned.Get();
    // The first projectile that appears during the shot becomes the target; once set, later ones
    // are ignored until the next Begin.
    if (isRunning && !follow.lookat->Target && shot && shot != earlier.Get()) {
        follow.lookat->Target = shot->GetNode();
        timein_slowmax = shot->slowIN;
        // Slow motion ends no later than the waiting time: slowOut 2 and waitingTime 1.5 give 1.5.
        // A waitingTime of 0 sets no limit.
        timeout_slowmax = shot->waitingTime > 0 ? std::min(shot->slowOut, shot->waitingTime) : shot->slowOut;
        isReadySlow = timein_slowmax != 0 || timeout_slowmax != 0;
    }
    if (isReadySlow) timeslow += engine::GameStep();
    // Both bounds are exclusive: from 0.2 to 0.5, a timeslow of 0.3 is slow, while 0.2 and 0.5 are
    // not. The speed is set on each call, so it returns to 1 once the span is over.
    engine::SetSpeed(isReadySlow && timein_slowmax < timeslow && timeslow < timeout_slowmax ? slow : 1);
}

void CombatStudio::OnSheckCamera(float volume) {
    if (!m_sheck) return;
    m_sheck->SetVolume(volume);
    m_sheck->OnSheck();
}
