/*
 * Keeps one binder for each GActEffect, which InitLauncher applies to the rows of the activity
 * table, and reads and writes the room's entry for the announced activity.
 */
#include "match/activity/GameActivityManager.h"

#include <map>

#include "match/event/EventKey.h"
#include "match/room/PlayingRoom.h"

namespace GameActivityManager {
namespace {

// Created on first use, so a binder can be added at any time. Adding a second one for the same
// effect replaces the first.
std::map<GActEffect, Binder>& Binders() {
    static std::map<GActEffect, Binder> binders;
    return binders;
}

}  // namespace

void AddBinder(GActEffect effect, Binder binder) { Binders()[effect] = binder; }
void InitLauncher(GameActivityData& activity) {
    if (const auto found = Binders().find(activity.GActEffect); found != Binders().end()) found->second(activity);
}

bool isActiveCoolDown(std::string_view gActID) { return PlayingRoom::RoomGameActivity::GameActivitys.Formula()[gActID].isHave; }

void Tools::Set(const GameActivityData& activity, std::int32_t turnActive) {
    // Built from nothing with this one entry, which is how Set replaces an earlier announcement
    // instead of joining it.
    Service::Formula announced;
    announced.AddFormula(activity.GActID(), true)
        .SetTag(EventKey::GameActivity::gameActivity_stay)
        .AddArg(EventKey::duration, activity.Duration)
        .AddArg(EventKey::GameActivity::turnActive, turnActive);
    PlayingRoom::RoomGameActivity::GameActivitys.Set(announced);
}
void Tools::Des(const GameActivityData& activity) {
    PlayingRoom::RoomGameActivity::GameActivitys.Change([&](Service::Formula& announced) { announced.DesFormula(activity.GActID()); });
}

}  // namespace GameActivityManager
