/*
 * Runs activities from the draw to the end, with the room's announcement as the shared state. On
 * the host, OnSendGameActivity draws a new one and lets a due one write its results into the
 * turn's event. AddGameAct stores the announcement in the room, and OnTurn compares the room with
 * the local list of begun activities to start or end them. OnStartActiveGameActivity then plays
 * the due one before it lets the turn go on.
 */
#include "match/activity/GameActivityTurns.h"

#include <algorithm>

#include "engine/Log.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/match/PlayModeData.h"
#include "match/MatchReset.h"
#include "match/activity/GameActivityManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/counted/MatchEvent.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/room/PlayingRoom.h"

namespace GameActivityTurns {
namespace {

using Entry = Service::FormulaData;

std::vector<GameActivityData*> gameActivityDatas;
std::vector<GameActivityData*> begun;  // announced, and already begun on this client
const bool isReset = MatchReset::Add([] {
    gameActivityDatas.clear();
    begun.clear();
});

const RoomKey& Announced() { return PlayingRoom::RoomGameActivity::GameActivitys; }

// Announced on turn 5 with a duration of 3, it is due on turn 8, since 8 - 5 >= 3, and not yet on
// turn 7.
bool isTimeOut(const Entry& announced, std::int32_t turn) {
    return turn - announced.GetArg(EventKey::GameActivity::turnActive).Int() >= announced.GetArg(EventKey::duration).Int();
}

// A limit missing from the row always holds. The blocks are passed as a function, so they are
// gathered just for a limit that is present.
bool IsBoardLarge(const GameActivityData& activity) {
    const auto holds = [&](std::string_view limit, auto blocks) {
        const Entry& least = activity.Formula()[limit];
        return !least.isHave || least.Value <= double(blocks().size());
    };
    return holds("limit-blockcount", BlockAreaSystem::GetBlockAvalible) &&
           holds("limit-blockbordercount", [] { return BlockAreaSystem::GetBlockBorder(); });
}

// Draws one each turn while none is announced. If it is too early for it, or the board is too small, there is none this turn.
GameActivityData* OnGetGameActivity(std::int32_t turn) {
    if (!Announced().Formula().GetTag(EventKey::GameActivity::gameActivity_stay).empty()) return nullptr;
    std::vector<double> weights;
    for (const GameActivityData* activity : gameActivityDatas) weights.push_back(activity->Percent);
    // Needs a list that is not empty, which OnSendGameActivity checks first.
    GameActivityData* drawn = gameActivityDatas[CakeRandom::ChooseRandomIndex(weights)];
    const RoomKey& cooldowns = PlayingRoom::RoomGameActivity::Cooldowns;
    // The room stores the turn on which the activity was last due, and the cooldown counts from
    // there. Drawn on turn 4 with duration 3, it stores 7; with a cooldown of 5 it is refused
    // through turn 11 and allowed again on turn 12.
    if (cooldowns.Formula()[drawn->GActID()].ValueInt() + drawn->Cooldown > turn || !IsBoardLarge(*drawn)) return nullptr;
    cooldowns.Change([&](Service::Formula& all) {
        // The old entry goes first, because a formula can hold several entries of the same name.
        all.DesFormula(drawn->GActID());
        all.AddFormula(drawn->GActID(), turn + drawn->Duration);
    });
    return drawn;
}

// Some already begin during their countdown, as rain does.
void Begin(GameActivityData& activity, std::int32_t turn) {
    // OnTurn passes here each turn while the announcement stands, but the countdown may start just
    // once.
    if (std::ranges::count(begun, &activity) > 0) return;
    begun.push_back(&activity);
    Core::CoreGameActivity::StartCoolDown e(&activity);
    e.turnIndex = turn;
    e.CallEvent(Core::Call::caster);
}

}  // namespace

void Init() {
    // A test setting can replace the mode's list with a single activity. If its row is not found,
    // the mode's list is used.
    const auto& test = GameSetting::setting().Override;
    if (GameActivityData* only = test.isFixGameActivity ? GameActivityData::GetActionData(test.FixGameActivity) : nullptr)
        return Init({only});
    Init(PlayModeData::CurrentPlayModeData()->GameActivityDatas());
}
void Init(const std::vector<GameActivityData*>& only) { gameActivityDatas = only; }

void OnSendGameActivity(std::int32_t turn, Service::Formula event) {
    if (GameSetting::setting().isIgnoreGameActivity || gameActivityDatas.empty()) return;
    // Nothing is drawn on turn 0. A new draw is not in the room yet, as AddGameAct puts it there
    // later, so the loop below does not see it.
    if (const GameActivityData* next = turn == 0 ? nullptr : OnGetGameActivity(turn))
        event.AddFormula(EventService::CreateEvent::GameActivityAdd(*next, turn));
    for (const auto& announced : Announced().Formula().GetTag(EventKey::GameActivity::gameActivity_stay)) {
        GameActivityData* activity = isTimeOut(*announced, turn) ? GameActivityData::GetActionData(announced->Name) : nullptr;
        if (!activity) continue;
        // Must come before the calculate event, whose hooks write into this record.
        event.AddFormula(EventKey::GameActivity::gameActivity_run, Service::Formula(EventKey::Header::gameActivity, activity->GActID()));
        Core::CoreGameActivity::Creating e(activity);
        e.turnIndex = turn;
        e.formula = event;
        e.CallEvent(Core::Call::calculate);
    }
}

void AddGameAct(const Entry& record) {
    const std::int32_t turn = record.GetArg(EventKey::GameActivity::turnActive).Int();
    if (const GameActivityData* activity = GameActivityData::GetActionData(record.GetArg(EventKey::GameActivity::gameActivityID).String()))
        GameActivityManager::Tools::Set(*activity, turn);
    OnTurn(turn);
}

void OnTurn(std::int32_t turn) {
    const Service::Formula announced = Announced().Formula();
    for (const auto& entry : announced.GetFormulaDatas()) {
        GameActivityData* activity = GameActivityData::GetActionData(entry->Name);
        if (!activity) continue;
        // Begins even what is already due, so that it enters the list and gets its "over" call
        // below.
        Begin(*activity, turn);
        if (isTimeOut(*entry, turn)) GameActivityManager::Tools::Des(*activity);
    }
    std::erase_if(begun, [](const GameActivityData* activity) {  // also what ended while this client was away
        if (Announced().Formula()[activity->GActID()].isHave) return false;
        activity->callfunc("over");
        return true;
    });
}

void OnStartActiveGameActivity(const Service::Formula& event, std::int32_t turn, Step render, Step endturn) {
    // Comes first so that whatever has ended gets its "over" call before the next activity plays.
    OnTurn(turn);
    GameActivityData* activity =
        event[EventKey::GameActivity::gameActivity_run].isHave
            ? GameActivityData::GetActionData(
                  event[EventKey::GameActivity::gameActivity_run].SubFormula()[EventKey::Header::gameActivity].Text)
            : nullptr;
    if (!activity) {
        render();
        return endturn();
    }
    MatchEvent::TrackGameActivity(activity->GActID());
    Core::CoreGameActivity::Creating e(activity);
    e.turnIndex = turn;
    e.formula = event;
    // The callback runs render twice, before and after WaitingTime, so render has to bear being
    // repeated. The turn goes on after the second.
    e.CallEvent(Core::Call::caster, [activity, render, endturn] {
        render();
        ActionDataManager::After(activity->WaitingTime, [render, endturn] {
            render();
            endturn();
        });
    });
}

}  // namespace GameActivityTurns
