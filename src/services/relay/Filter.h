// What a random join asks of a room: conditions on its columns "C0" to "C5", joined by AND.
//
//     C1 = 'Public' AND C0 <= 12 AND C4 BETWEEN -300 AND 1800
//
// BETWEEN includes both ends. A column that is missing or of another kind does not match. An empty text matches any room.
#pragma once
#include <functional>

#include "wire/Properties.h"

namespace services::relay {

class Filter {
public:
    explicit Filter(std::string_view text);  // throws std::invalid_argument

    using Column = std::function<const wire::Value*(std::string_view name)>;
    bool Matches(const Column&) const;

private:
    struct Condition {
        std::string column;
        std::int64_t from = 0, to = 0;
        std::optional<std::string> text;
    };
    std::vector<Condition> conditions;
};

}  // namespace services::relay
