/*
 * Looks an ID up among the seasons, then the festivals, and gives the end of the one that runs
 * now.
 */
#include "gamedata/progress/Occasion.h"

#include "gamedata/progress/FestivalData.h"
#include "gamedata/progress/SeasonRankData.h"

bool Occasion::IsOn(std::string_view id) { return id.empty() || EndOf(id); }

std::optional<Service::DateTime> Occasion::EndOf(std::string_view id) {
    if (const SeasonRankData* season = SeasonRankData::GetSeasonRankData(id); season && season->isInEventTime()) return season->DatetimeEnd;
    // Festivals repeat yearly, so the stored end may be long past.
    if (const auto* festival = Festival::FestivalData::GetFestivalData(id); festival && festival->isInEventTime())
        return festival->NextEnd();
    return {};
}
