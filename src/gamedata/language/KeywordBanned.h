// Screens what players write for others to read against the table of banned words, whatever their capitals. Both searches run on
// a thread of their own and answer on the main thread; a text that could not be searched counts as banned.
//
//     KeywordBanned::IsVerify(name, [](const std::optional<std::string>& found) { if (!found) Accept(); });
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "gamedata/GameDataTable.h"

class KeywordBanned {
public:
    static void InitDataTable(const GameDataTable&);

    // What it found, or none. A single letter counts only where it stands alone.
    static void IsVerify(std::string_view text, std::function<void(const std::optional<std::string>&)>);
    // The text with each of them replaced.
    static void BanWord(std::string_view text, std::string_view replacement, std::function<void(const std::string&)>);
};
