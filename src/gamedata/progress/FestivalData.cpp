/*
 * Reads festival rows, tells which festivals run now by the server's clock, and lets one be
 * switched by hand. The switch is kept in the festival and takes precedence over its dates
 * wherever isInEventTime() is asked.
 */
#include "gamedata/progress/FestivalData.h"

#include "foundation/sound/Sound.h"
#include "foundation/time/Time.h"
#include "foundation/time/Timmer.h"

namespace Festival {

bool FestivalData::PushData(const GameData& row) {
    initData(row, "FestivalID");
    if (!isEnable) return false;
    ReadColumns(row);
    ParseDateTime(row.GetValue("DatetimeStart"), "dd/MM/yyyy", DatetimeStart);
    ParseDateTime(row.GetValue("DatetimeEnd"), "dd/MM/yyyy", DatetimeEnd);
    using enum LaunchMode::LaunchType;
    if (const std::string& types = row.GetValue("LaunchType"); !types.empty())
        for (const auto type : {COMPETE, CASUAL, PRACTICE, PARTY})
            if (core::Json::Parse(types, "LaunchType").Find(core::NameOf(type))) InGameLaunchTypes.push_back(type);
    core::FromJson(row.GetValue("Config"), Config, {.file = "Config"});
    m_dailyRewards = GameReward::RewardData::JsonToRewards(Config.dailyRewards);
    return true;
}

bool FestivalData::isInEventTime() const {
    return fixed.value_or(Service::Time::isInPeriodDay(Service::Time::TimeServer::master.Time(), DatetimeStart, DatetimeEnd));
}

Service::DateTime FestivalData::NextEnd() const {
    const Service::DateTime now = Service::Time::TimeServer::master.Time();
    // Moves the stored end to this year, then on by one if it has passed: on 20 December, an end
    // of 3 January gives next year's.
    const Service::DateTime end = DatetimeEnd.AddYears(now.Year() - DatetimeEnd.Year());
    return end < now ? end.AddYears(1) : end;
}

std::vector<const FestivalData*> FestivalData::GetCurrentFestivals() {
    std::vector<const FestivalData*> current;
    for (const FestivalData* festival : FestivalDatas.All())
        if (festival->isInEventTime()) current.push_back(festival);
    return current;
}

void FestivalData::FixEventIn(std::int32_t seconds, bool isOn) {
    // Keeps the ID instead of a pointer, since the tables may be loaded again during the wait; a
    // festival that is gone by then is skipped.
    Service::Timmer::Wait(float(seconds), [id = ID, isOn] {
        FestivalData* festival = GetFestivalData(id);
        if (!festival) return;
        Sound::Play(Sound::Playlist().sfx_energyAccept);
        festival->fixed = isOn;
    });
}

}  // namespace Festival
