/*
 * Fills the fields of Settings from lines of text. Read() cuts the file into lines, SetLine()
 * finds the field by name in the table that FIELDS provides, and Set() converts the text by the
 * field's kind. Each level adds its part to an error on the way up: the range, then the field,
 * then file and line.
 */
#include "services/Settings.h"

#include <stdexcept>

#include "core/Files.h"
#include "core/Json.h"
#include "core/NumberText.h"

namespace services {

namespace {

struct Range {
    std::string_view field;
    std::int32_t from, to;
};
constexpr Range ranges[] = {{"port", 0, 65535}};
// Holds for numbers without an entry in `ranges`: "port = 0" is accepted, but "rooms = 0" is
// refused.
constexpr Range otherNumbers{"", 1, 1'000'000'000};

void SetNumber(std::int32_t& number, std::string_view field, std::string_view text) {
    Range range = otherNumbers;
    for (const Range& r : ranges)
        if (r.field == field) range = r;
    const auto value = core::ReadWhole<std::int32_t>(text);
    if (!value || *value < range.from || *value > range.to)
        throw std::runtime_error("expected a number from " + std::to_string(range.from) + " to " + std::to_string(range.to));
    number = *value;
}

void Set(void* place, const core::Field& field, std::string_view text) {
    switch (field.type->kind) {
        case core::Kind::i32: return SetNumber(*static_cast<std::int32_t*>(place), field.name, text);
        case core::Kind::flag:
            if (text != "true" && text != "false") throw std::runtime_error("expected true or false");
            *static_cast<bool*>(place) = text == "true";
            return;
        // Takes every remaining kind for a string, so a field of a new kind needs its own case
        // first.
        default: *static_cast<std::string*>(place) = text;
    }
}

void SetLine(Settings& settings, std::string_view line) {
    const std::size_t equals = line.find('=');
    if (equals == line.npos) throw std::runtime_error("expected \"name = value\"");
    const std::string_view name = core::Trimmed(line.substr(0, equals));
    for (const core::Field& field : core::Typed<Settings>::value.fields) {
        if (field.name != name) continue;
        try {
            // The offset leads to the field's own bytes, and Set() casts them back by the kind
            // from the same table entry.
            return Set(reinterpret_cast<char*>(&settings) + field.offset, field, core::Trimmed(line.substr(equals + 1)));
        } catch (const std::runtime_error& e) {
            throw std::runtime_error(std::string(name) + ": " + e.what());
        }
    }
    throw std::runtime_error(std::string(name) + ": there is no such setting");
}

}  // namespace

Settings Settings::ForLocalNetwork() {
    Settings s;
    s.address = "0.0.0.0";
    s.port = 7350;
    s.uncheckedSignIn = false;
    return s;
}

void Settings::Read(const std::filesystem::path& file) {
    const auto text = core::ReadFile(file);
    if (!text) {
        // Only a file that does not exist leaves the defaults in place.
        if (std::filesystem::exists(file)) throw std::runtime_error(file.string() + ": cannot be read");
        return;
    }
    std::string_view rest = *text;
    for (int number = 1; !rest.empty(); ++number) {
        const std::string_view whole = rest.substr(0, rest.find('\n'));
        // Skips the line and its line break. The last line may have none: with 4 characters left,
        // 5 would be too many, hence the minimum.
        rest.remove_prefix(std::min(rest.size(), whole.size() + 1));
        const std::string_view line = core::Trimmed(whole.substr(0, whole.find('#')));
        try {
            if (!line.empty()) SetLine(*this, line);
        } catch (const std::runtime_error& e) {
            throw std::runtime_error(file.filename().string() + ':' + std::to_string(number) + ": " + e.what());
        }
    }
}

}  // namespace services
