// Checks what players write for others against the table of banned words, ignoring case. Both searches run on a thread of their
// own and call back on the main thread; a text that could not be searched counts as banned.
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

    // Gives the banned word that it found, or none. Single letters count only beside a space, or as the whole text.
    static void IsVerify(std::string_view text, std::function<void(const std::optional<std::string>&)>);
    // Gives the text with each banned word replaced.
    static void BanWord(std::string_view text, std::string_view replacement, std::function<void(const std::string&)>);
};
