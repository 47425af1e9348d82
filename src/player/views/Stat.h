// The player's statistics over all matches.
#pragma once
#include "player/api/ConstKey.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

// Keeps no numbers of its own: each named getter hands its key to GetStat, which asks the player's
// tools on every call.
class Stat : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
    using Key = ConstKey::User::_Stat;

    // A new counter needs a constant in Key and a getter that passes it here.
    std::int64_t GetStat(std::string_view key) const;  // 0 when it was never counted
    std::int64_t PlayCount() const { return GetStat(Key::PlayCount); }
    std::int64_t WinCount() const { return GetStat(Key::WinCount); }
    std::int64_t BestRampage() const { return GetStat(Key::BestRampage); }
    std::int64_t PerfectWin() const { return GetStat(Key::PerfectWin); }
    std::int64_t KillThemAll() const { return GetStat(Key::KillThemAll); }
    std::int64_t KillCount() const { return GetStat(Key::KillCount); }
    std::int64_t WinStreak() const { return GetStat(Key::WinStreak); }
    std::int64_t WinStreakMaximum() const { return GetStat(Key::WinStreakMaximum); }
    // Profile::Rank() gives this number as the owner's rank, cast to 32 bits.
    std::int64_t RankExp() const { return GetStat(Key::RankExp); }
};

}  // namespace User::Inspector
