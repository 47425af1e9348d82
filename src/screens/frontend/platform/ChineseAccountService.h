// Whether players have proved their age by the name and number of their identity card. Both are kept in the player's record, where
// only that player can read them, and are never logged.
#pragma once
#include <functional>
#include <string>

struct ChineseAccountService {
    static constexpr int grownUp = 18;

    // Age 0: unknown, or below 12. Minors may play for one hour on three evenings a week.
    static void OnCheckname(const std::string& name, const std::string& card, std::function<void(int age, bool mayPlayNow)>);
    static bool IsSignRealnameAuthen();
    static void SaveRealnameAuthen(const std::string& name, const std::string& card, std::function<void(bool)> done);

    static bool MayMinorsPlay(std::int64_t unixTime);
};
