// Whether a player has proved his age by the name and number of his identity card. Both are kept in his record, where only he
// can read them, and stand in no log.
#pragma once
#include <functional>
#include <string>

struct ChineseAccountService {
    static constexpr int grownUp = 18;

    // Age 0: it couldn't be told, or he is below 12. Minors may play in one hour of three evenings.
    static void OnCheckname(const std::string& name, const std::string& card, std::function<void(int age, bool mayPlayNow)>);
    static bool IsSignRealnameAuthen();
    static void SaveRealnameAuthen(const std::string& name, const std::string& card, std::function<void(bool)> done);

    static bool MayMinorsPlay(std::int64_t unixTime);
};
