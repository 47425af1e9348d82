/*
 * Decides whether text given by players is acceptable and turns names into keys for comparison.
 * NameKey asks IsEmail which way to go: addresses only get small letters, other names are
 * normalized and case-folded with ICU. IsEmail in turn relies on IsSoundText.
 */
#include "services/game/accounts/Names.h"

#include <unicode/uchar.h>
#include <unicode/unorm2.h>
#include <unicode/ustring.h>

#include "core/Letters.h"
#include "core/NumberText.h"
#include "core/Utf8.h"

namespace services::game {

std::string NameKey(std::string_view name) {
    if (IsEmail(name)) return core::ToLower(name);
    UErrorCode error = U_ZERO_ERROR;
    // UTF-16 never needs more units than UTF-8 has bytes; the extra one is for the closing zero.
    std::u16string wide(name.size() + 1, u'\0'), folded(8 * name.size() + 16, u'\0');
    std::int32_t size = 0;
    u_strFromUTF8WithSub(wide.data(), std::int32_t(wide.size()), &size, name.data(), std::int32_t(name.size()), 0xFFFD, nullptr, &error);
    const std::int32_t foldedSize =
        unorm2_normalize(unorm2_getNFKCCasefoldInstance(&error), wide.data(), size, folded.data(), std::int32_t(folded.size()), &error);
    std::string key(3 * std::size_t(std::max(foldedSize, 0)) + 1, '\0');
    u_strToUTF8WithSub(key.data(), std::int32_t(key.size()), &size, folded.data(), foldedSize, 0xFFFD, nullptr, &error);
    // ICU functions do nothing once the error is set, so one test covers all the steps. The name
    // then serves as its own key.
    if (U_FAILURE(error)) return std::string(name);
    key.resize(std::size_t(size));
    // Trimming comes last because normalizing turns other blanks, such as the no-break space, into
    // plain ones.
    return std::string(core::Trimmed(key));
}

bool IsSoundText(std::string_view text, std::size_t maxCharacters) {
    // A character takes at most four bytes, so text that is far too long is refused before it is
    // decoded.
    if (text.size() > 4 * maxCharacters) return false;
    const std::u32string characters = core::ToCodePoints(text);
    for (const char32_t c : characters) {
        const auto kind = u_charType(UChar32(c));
        if (c == 0xFFFD || kind == U_CONTROL_CHAR || kind == U_LINE_SEPARATOR || kind == U_PARAGRAPH_SEPARATOR) return false;
    }
    return characters.size() <= maxCharacters;
}

bool IsEmail(std::string_view text) {
    const std::size_t at = text.find('@');
    if (at == 0 || at == text.npos || text.find('@', at + 1) != text.npos || text.size() > 128 || !IsSoundText(text, 128)) return false;
    const std::string_view host = text.substr(at + 1);
    const std::size_t dot = host.rfind('.');
    return text.find_first_of(" <>\",;") == text.npos && dot != host.npos && dot > 0 && dot + 1 < host.size();
}

}  // namespace services::game
