// Which fields the objects have, what they hold, and what players other than the owner may do with each.
#pragma once
#include <span>

#include "core/Json.h"

namespace services::objects {

struct FieldRule {
    enum class Holds : std::uint8_t { text, whole, map, list, pointer };
    // What the owner may do. A field that the owner can only read is changed by the server, or by other players.
    enum class Own : std::uint8_t { write, read };
    enum class Others : std::uint8_t { nothing, read, readAndAddOne, write };

    std::string_view key;
    Holds holds{};
    Own own{};
    Others others{};
    bool isNew = true;     // a new object has it, empty
    bool isFound = false;  // objects can be looked up by it, by everybody

    bool IsReadableByOthers() const { return others == Others::read || others == Others::readAndAddOne; }
};

std::span<const FieldRule> RulesOf(std::string_view className);  // none: there is no such class
const FieldRule* FindRule(std::string_view className, std::string_view key);

}  // namespace services::objects
