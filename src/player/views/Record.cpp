/*
 * Reads the player's record: the constructor parses the saved memo, and the daily login works out
 * when its day ends.
 */
#include "player/views/Record.h"

#include "gamedata/GameConfigData.h"
#include "player/record/UserProperty.h"

namespace User::Inspector {

Record::Record(UserData& user) : ParentInspector(user) {
    const core::JsonText& memo = Model().Memo;
    // Otherwise Memo keeps its default value.
    if (memo.IsObject()) Memo = Service::Formula::JsonToFormula(memo.text);
}

const Model::Record& Record::Model() const { return Raw().GameData.Record; }

Service::DateTime DailyLoin::TimeReset() const {
    const Service::DateTime time = Time();
    const Service::DateTime midnight =
        time.AddSeconds(-std::chrono::duration_cast<std::chrono::seconds>(time.TimeOfDay().to_duration()).count());
    // With timedif_resetperday at 5, a login on the 3rd at 14:30 resets on the 4th at 05:00.
    return midnight.AddDays(1).AddSeconds(3600 * std::int64_t(GameConfigData::player.timedif_resetperday));
}

bool DailyLoin::IsOver(const Service::DateTime& now) const {
    return now.UnixTime() >= TimeReset().UnixTime() || Time().UnixTime() > now.AddDays(1).UnixTime();
}

}  // namespace User::Inspector
