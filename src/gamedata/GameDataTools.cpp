/*
 * Holds what the records of game-data tables have in common: an ID, a flag, a formula and texts in
 * the player's language, along with helpers for numbers in IDs and for dates. Both forms of
 * initData drop the cached texts, which languagedata loads again when they are next asked for.
 */
#include "gamedata/GameDataTools.h"

#include <stdexcept>

#include "gamedata/language/LanguageTools.h"

namespace {

// The number in the text at the position where the format has this letter; -1 when there is none.
int PartOfDate(std::string_view text, std::string_view format, char letter) {
    // Only the first run of the letter is read. In "2024-05-17" with "yyyy-MM-dd", M starts at
    // position 5 and gives 0, then 5. The text must be as long as the format and have digits
    // there, which ParseDateTime checks beforehand.
    int number = -1;
    for (std::size_t i = format.find(letter); i < format.size() && format[i] == letter; ++i)
        number = std::max(number, 0) * 10 + (text[i] - '0');
    return number;
}

}  // namespace

void GameDataTools::initData(const GameData& row, std::string_view keyColumn) {
    m_languagedata.reset();
    RowData = row;
    ID = row.GetValue(keyColumn);
    // A row without the column stays disabled. isHave is asked first because GetValue logs an
    // error for a missing column.
    isEnable = false;
    if (row.isHave("isEnable")) {
        const auto flag = core::ReadFlag(row.GetValue("isEnable"));
        if (!flag) throw std::invalid_argument(ID + ": isEnable is neither True nor False");
        isEnable = *flag;
    }
    // Without the column the formula keeps its former value.
    if (row.isHave("Formula")) m_Formula = Service::Formula::TextSetup(row.GetValue("Formula"));
}

// Changes only the ID and drops the cached texts; the row, the flag and the formula stay.
void GameDataTools::initData(std::string_view id) {
    m_languagedata.reset();
    ID = id;
}

const std::shared_ptr<LanguageData>& GameDataTools::languagedata() const {
    // Loads on first use and again once the language in use differs from that of the cached texts.
    // The reference is to the cache itself, so a later call may change what it shows.
    if (!m_languagedata || m_languagedata->UsingLanguageType() != LanguageTools::LanguageUsingType())
        m_languagedata = LanguageTools::LoadLanguage(ID, &RowData);
    return m_languagedata;
}
std::string GameDataTools::Name() const { return languagedata()->Name(); }
std::string GameDataTools::Description() const { return languagedata()->Description(); }

// Reads the number between the first and the second underscore: "Hero_12_b" gives 12, "Hero" and
// "Hero_x" give 0.
std::int32_t GameDataTools::GetIndex(std::string_view id) {
    const std::size_t from = id.find('_');
    if (from == id.npos) return 0;
    const std::string_view rest = id.substr(from + 1);
    return Service::String::Parse(rest.substr(0, rest.find('_')), 0);
}

bool GameDataTools::ParseDateTime(std::string_view text, std::string_view format, Service::DateTime& date) {
    constexpr std::string_view letters = "yMdHms";
    // Set before the checks, so a failure leaves the empty date and not the caller's old one.
    date = {{}, Service::DateTime::Kind::utc};
    if (text.size() != format.size()) return false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool isDigit = text[i] >= '0' && text[i] <= '9';
        // Under a letter of the format there must be a digit; any other character must match
        // exactly.
        if (letters.find(format[i]) != letters.npos ? !isDigit : text[i] != format[i]) return false;
    }
    // Parts that the format leaves out come from the start of 1970: "18:30" with "HH:mm" gives
    // 18:30 on 1 January 1970.
    const auto part = [&](char letter, int missing) {
        const int number = PartOfDate(text, format, letter);
        return number < 0 ? missing : number;
    };
    const std::chrono::year_month_day day(std::chrono::year(part('y', 1970)), std::chrono::month(unsigned(part('M', 1))),
                                          std::chrono::day(unsigned(part('d', 1))));
    const int hour = part('H', 0), minute = part('m', 0), second = part('s', 0);
    // ok() refuses days that the calendar lacks, such as 29 February 2023.
    if (!day.ok() || hour > 23 || minute > 59 || second > 59) return false;
    date = Service::DateTime::Of(int(day.year()), unsigned(day.month()), unsigned(day.day()), hour, minute, second,
                                 Service::DateTime::Kind::utc);
    return true;
}
