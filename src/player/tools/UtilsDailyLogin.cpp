/*
 * Keeps the count of login days, the time of the last one and the claim flag together in one
 * record entry. A new day may first clear the entry, then adds to the count, reopens the bonus and
 * stores the time.
 */
#include "player/tools/UtilsDailyLogin.h"

#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/views/Record.h"

void UtilsDailyLogin::NewDayLogin(const Service::DateTime& now) {
    modify();
    constexpr std::chrono::days longestGap{14};
    // Compares calendar dates, so the hour does not matter: a gap of 14 days keeps the count, 15
    // clears it.
    const auto gap = std::chrono::sys_days(now.Date()) - std::chrono::sys_days(m_userData->Record->DailyLogin().Time().Date());
    // Has to come before the day is added, so that the count restarts at 1 and not at 0.
    if (gap > longestGap) RemoveAllDaysLoggedin();
    AddDayLogin(1);
    m_userProperty().GameData.Record.DailyLogin.Timestamp = now.UnixTime();
}
void UtilsDailyLogin::AddDayLogin(std::int32_t days) {
    modify();
    auto& daily = m_userProperty().GameData.Record.DailyLogin;
    daily.Value += days;
    daily.IsClaim = false;
}
void UtilsDailyLogin::RemoveAllDaysLoggedin() {
    modify();
    m_userProperty().GameData.Record.DailyLogin = {};
}
void UtilsDailyLogin::ClaimDailyBonus() {
    modify();
    m_userProperty().GameData.Record.DailyLogin.IsClaim = true;
}
bool UtilsDailyLogin::DailyLoginFirsttime() const {
    const auto& daily = m_userProperty().GameData.Record.DailyLogin;
    return daily.Timestamp == 0 || !daily.IsClaim;
}
