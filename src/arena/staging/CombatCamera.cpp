/*
 * Decides which actions deserve a close-up and leads each one through timed stages. The decision
 * is noted in the event as "combat"; rendering reads that note, pauses the turn, and passes from
 * stage to stage by timers until Acting lets the action continue. OnFinishCombatView then brings
 * the board back. Callbacks gather in one list that GoOn empties, and Stop is the common exit for
 * the normal end, the end of the game and a stage that lasts too long.
 */
#include "arena/staging/CombatCamera.h"

#include <algorithm>

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "arena/camera/DragMap.h"
#include "engine/Guarded.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/widgets/Root.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockObj.h"
#include "match/event/EventKey.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace {

// Switching off first makes an effect that is still active from the last close-up begin again.
void Replay(const engine::OptionalRef<engine::Node>& effect) {
    if (!effect) return;
    effect->SetActive(false);
    effect->SetActive(true);
}

bool IsOver() { return TurnBaseManager::Get() && TurnBaseManager::Get()->IsGameOver(); }

}  // namespace

CombatCamera* CombatCamera::instance() {
    static engine::Ref<CombatCamera> present;
    // Searches again as soon as the remembered object is gone, so the result isn't tied to one
    // match.
    if (!present) present = engine::FindFirst<CombatCamera>();
    return present.Get();
}

void CombatCamera::Init() {
    studio->Init();
    OnMask(false);
    if (tweenAlphaClose && engine::Root::Get()) tweenAlphaClose->GetNode()->SetParent(engine::Root::Get()->GetNode(), false);
}

// ---- The decision ----

void CombatCamera::OnCalulateCombatView(const PlayingData&, const ActionData& action, Service::Formula event) {
    if (GameSetting::setting().isIgnoreCombatView) return;
    if (PlayingRoom::isFirstBlood.Flag()) first_hit = true;
    int hits = 0;
    bool isNearKill = false;
    for (const auto& record : event.GetTag(EventKey::eventData)) {
        // Hits that do no damage count neither as a hit nor as a near kill.
        if (record->Name != EventKey::Header::hit || !record->isHave || record->GetArg(EventKey::damage).Int() < 1) continue;
        ++hits;
        const PlayingData* hit = PlayingData::OfSeat(record->GetArg(EventKey::hitSeat).Int());
        isNearKill |= hit && hit->stateData && hit->stateData->Hp.RemainPoint() < 2;
    }
    // Two or more hits are special, and so is the match's first single hit. first_hit must be read
    // here before the next line sets it.
    bool isSpecial = hits >= 2 || (hits == 1 && !first_hit);
    first_hit |= hits > 0;
    // With max_cooldown 3, the three actions after a close-up count down to 0 and can't be
    // special; the fourth can again. A near kill, or an attack under isFixCombat, still gets its
    // close-up and sets the count back to 3.
    if (cooldown > 0) {
        --cooldown;
        isSpecial = false;
    }
    if (!isSpecial && !isNearKill && !(isFixCombat && action.ActionType == ActionType::Atk)) return;
    cooldown = max_cooldown;
    event.AddFormula("combat", action.CombatStyle);
}

// ---- Stage by stage ----

void CombatCamera::Enter(CombatingState next) {
    state = next;
    timeout = 0;
}

void CombatCamera::After(float seconds, void (CombatCamera::*next)()) {
    combat_time = Service::Timmer::Wait(seconds, GetNode(), [this, next] {
        // The game may end while a stage waits; then the close-up is ended instead of entering the
        // next stage.
        if (IsOver()) return Stop();
        (this->*next)();
    });
}

void CombatCamera::OnRenderCombatView(PlayingData& playing, const Service::Formula& event, std::function<void()> goOn) {
    if (GameSetting::setting().isIgnoreCombatView) return goOn();
    Stop();  // callbacks that wait for an earlier close-up run first
    if (!event["combat"].isHave) return goOn();
    // Held back until Acting, or until an earlier end, so the action doesn't go on before the
    // studio is set up.
    waiting.push_back(std::move(goOn));
    m_playing = &playing;
    m_event = event;
    Enter(CombatingState::Start);
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetSystemPauseTiming(true, GamePauseType::CombatView);
    OnSchema(true);
    Sound::OnDimBgmVolume();
    MatchView::Get().console->EnableUIConsole(false);
    BlockObj* target = BlockObj::GetBlock(event[EventKey::blockID].ValueInt());
    if (target && playing.character() && target != playing.block())
        playing.character()->FocusDir(*target);  // so that the hero faces the target when the studio begins
    if (CameraView* view = CameraView::instance()) {
        view->StopIdle();
        view->OnChangeCenterCamera(target ? Arena::Place(*target) : nullptr, false);
    }
    DragMap::ResetPosition();
    After(waitting_schema, &CombatCamera::ZoomIn);
}

void CombatCamera::ZoomIn() {
    Enter(CombatingState::ZoomIn);
    OnMask(true);
    if (CameraView* view = CameraView::instance()) view->SetViewTop(move_to_top);
    Replay(effect_wind_in);
    After(waitting_wind_to_combat, &CombatCamera::Combating);
}

void CombatCamera::Combating() {
    Enter(CombatingState::Combating);
    OnSchema(false);
    OnMask(false);
    if (CameraView* view = CameraView::instance()) view->OnChangeCenterCamera(nullptr, true);
    // The noted style picks the shot. If the studio can't show it, it doesn't start, but the
    // stages here still run on.
    studio->Open(m_event["combat"].Text, m_playing ? m_playing->character() : nullptr, m_event);
    After(waitting_change_to_in_combat, &CombatCamera::Acting);
}

void CombatCamera::Acting() {
    Enter(CombatingState::Acting);
    GoOn();
}

void CombatCamera::OnFinishCombatView(std::function<void()> goOn) {
    if (!isCombating()) return goOn();
    // Releases the action's own callback in case the close-up hasn't reached Acting. It must come
    // before the new callback is added, which has to wait until the board is back.
    GoOn();
    Enter(CombatingState::Finish);
    waiting.push_back(std::move(goOn));
    combat_time = Service::Timmer::Wait(waitting_finish_combat, GetNode(), [this] {
        studio->Close([this] {
            // The studio may call back much later, at its cut. By then Stop may have ended this
            // close-up, and zooming out would open a stage that nobody expects.
            if (state == CombatingState::Finish) ZoomOut();
        });
    });
}

void CombatCamera::ZoomOut() {
    Enter(CombatingState::ZoomOut);
    if (CameraView* view = CameraView::instance()) view->SetView(CameraView::ViewType::main);
    Replay(effect_wind_out);
    After(waitting_change_to_out_combat, &CombatCamera::Stop);
}

// ---- The end ----

void CombatCamera::Stop() {
    if (!isCombating()) return;
    // The state is reset before the cleanup, so a nested Stop returns at once and the studio's
    // late callback does nothing.
    Enter(CombatingState::None);
    if (combat_time) combat_time->StopAndDelete();
    engine::SetSpeed(1);
    if (TurnBaseManager* turn = TurnBaseManager::Get()) turn->SetSystemPauseTiming(false, GamePauseType::CombatView);
    engine::Guarded(GetNode(), [this] {  // an error in here must not stop the match, which waits for the callbacks below
        MatchView::Get().console->EnableUIConsole(true);
        OnSchema(false);
        OnMask(false);
        Sound::OnResetBgmVolume();
        studio->Close({});
        if (CameraView* view = CameraView::instance()) {
            view->OnChangeCenterCamera(nullptr, true);
            view->SetView(CameraView::ViewType::main);
        }
    });
    // Runs after the cleanup, so the callbacks find the turn running and the state None, and may
    // begin another close-up.
    GoOn();
}

void CombatCamera::GoOn() {
    engine::RunEach(waiting);
}

void CombatCamera::Step() {
    if (!isCombating()) return;
    studio->SlowMotion();
    // Real time, so slow motion doesn't stretch the limit. Enter sets it back to 0, which makes
    // maxtimeout count for one stage and not for the whole close-up.
    timeout += engine::RealStep();
    if (timeout < maxtimeout) return;
    engine::LogWarning("a close-up takes too long in its stage " + std::string(core::NameOf(state)));
    Stop();
}

void CombatCamera::Removed() {
    if (tweenAlphaClose) engine::Destroy(tweenAlphaClose->GetNode());
    // If this goes away in the middle of a close-up, Stop isn't called, and the music would stay
    // quiet.
    if (isCombating()) Sound::OnResetBgmVolume();
}

// ---- Overlays ----

void CombatCamera::OnSchema(bool isActive) {
    if (isActive) Sound::Play(Sound::Playlist().sfx_combatSchema);
    MatchView::Get().console->ShowCombat(isActive);
}

CombatCamera::CloseUp CombatCamera::Shown() const {
    CloseUp shown{m_playing.Get(), ActionData::GetActionData(m_event[EventKey::action].Text), {}};
    for (const auto& record : m_event.GetTag(EventKey::eventData)) {
        const PlayingData* hit =
            record->Name == EventKey::Header::hit ? PlayingData::OfSeat(record->GetArg(EventKey::hitSeat).Int()) : nullptr;
        // A player who is hit several times is listed once, at the place of the first hit. Hits
        // without damage are included here.
        if (hit && std::ranges::count(shown.hit, hit) == 0) shown.hit.push_back(hit);
    }
    return shown;
}

void CombatCamera::OnMask(bool isActive) {
    if (!tweenAlphaClose) return;
    tweenAlphaClose->GetNode()->SetActive(isActive && engine::Root::Get());
    if (!isActive) return;
    // The tween is rewound because it may still stand at its end from the last time.
    tweenAlphaClose->ResetToBeginning();
    tweenAlphaClose->PlayForward();
}
