/*
 * Reads and writes the player's statistics by key, and turns a finished match into changes to
 * them. NewRecord() only describes the changes as tagged entries and writes nothing; Batch() then
 * carries them out through AddStat() and UpdateStat().
 */
#include "player/tools/UtilsStat.h"

#include <algorithm>

#include "gamedata/progress/FeatureUnlocking.h"
#include "player/UserData.h"
#include "player/api/ConstKey.h"
#include "player/record/UserProperty.h"

using Key = ConstKey::User::_Stat;

std::int64_t UtilsStat::GetStat(std::string_view key) const {
    return Service::NodeBooking(m_userProperty().GameData.Progression.Stats).Value(key);
}
void UtilsStat::AddStat(std::string_view key, std::int32_t n) {
    modify();
    Service::NodeBooking(m_userProperty().GameData.Progression.Stats).AddValue(key, n);
}
void UtilsStat::UpdateStat(std::string_view key, std::int32_t n) {
    modify();
    Service::NodeBooking(m_userProperty().GameData.Progression.Stats).Set(key, n);
}

Service::Formula UtilsStat::NewRecord(const GameReward::Endgame::EndgameRewardData& endgame) {
    const MatchResult& match = endgame.Match;
    Service::Formula changes;
    const auto add = [&](std::string_view key, std::int32_t n) { changes.AddFormula(key, n).SetTag(Key::add); };
    const auto keepMax = [&](std::string_view key, std::string_view highest) { changes.AddFormula(key, highest).SetTag(Key::keepmax); };

    // Rank points may also be negative, and then lower the statistic; only a 0 is left out.
    if (endgame.ProgressReward.RankExp) add(Key::RankExp, endgame.ProgressReward.RankExp);
    add(Key::PlayCount, 1);
    // The larger of the match's points and the present record is worked out here, so the entry
    // holds the final value and Batch() merely sets it.
    changes.AddFormula(Key::BestRampage, std::max<std::int64_t>(endgame.AllRampagePoints, GetStat(Key::BestRampage))).SetTag(Key::update);
    // Matches in other modes, or before the feature is unlocked, neither lengthen nor break a
    // streak.
    const bool isStreak =
        match.launchMode && match.launchMode->gameplay.isWinStreak && FeatureUnlocking::isUnlockedFeature(FeatureDefine::winstreak);
    if (match.isWin()) add(Key::WinCount, 1);
    if (isStreak && match.isWin()) {
        add(Key::WinStreak, 1);
        // The entry carries the name of the other statistic instead of a number, since the new
        // length of the streak is known only after Batch() has added the win.
        keepMax(Key::WinStreak, Key::WinStreakMaximum);
    }
    if (isStreak && !match.isWin()) changes.AddFormula(Key::WinStreak, 0).SetTag(Key::update);
    if (match.hasFlagsToWin) add(Key::PerfectWin, 1);
    if (match.kills > 0) add(Key::KillCount, match.kills);
    if (match.Feat(RampageType::KillThemAll)) add(Key::KillThemAll, 1);
    return changes;
}

void UtilsStat::Batch(const Service::Formula& changes) {
    for (const auto& change : changes.GetFormulaDatas()) {
        if (change->Tag == Key::add) AddStat(change->Name, change->ValueInt());
        if (change->Tag == Key::update) UpdateStat(change->Name, change->ValueInt());
    }
    // Runs after the loop above so that it compares values already updated. With a streak of 4 and
    // a maximum of 4, a win first makes the streak 5, and then the maximum is raised to 5. After a
    // loss there is no such entry, and the maximum stays.
    for (const auto& highest : changes.GetTag(Key::keepmax))
        if (GetStat(highest->Name) > GetStat(highest->Text)) UpdateStat(highest->Text, std::int32_t(GetStat(highest->Name)));
}
