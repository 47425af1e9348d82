// Names that players give: whether they are valid, and when two of them are the same.
#pragma once
#include <string>
#include <string_view>

namespace services::game {

// Equal for names that look alike to a player: blanks at the ends, letter case and ways of writing a letter don't count. An e-mail
// address is another one as soon as mail to it may reach somebody else: "straße@" is not "strasse@".
std::string NameKey(std::string_view name);

// Valid UTF-8 of at most that many characters, without line breaks and other control characters.
bool IsSoundText(std::string_view text, std::size_t maxCharacters);
bool IsEmail(std::string_view text);

}  // namespace services::game
