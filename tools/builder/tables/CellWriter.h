// Turns a cell as designers write it into the text that the game reads, and checks it by its rule.
//
//     Formula   duration 2, buffID bf_shield        becomes   duration:2,buffID:'bf_shield',
//     Rewards   100 coin, 2 iron                    becomes   [{"Type":"Resource","ID":"Coin","Value":100},...]
#pragma once
#include <set>

#include "builder/tables/ColumnRules.h"
#include "core/Json.h"

namespace builder {

using IdBook = std::map<std::string, std::set<std::string, std::less<>>, std::less<>>;  // by table, and by other kinds of content

class CellWriter {
public:
    // `off`: disabled rows. Nothing may refer to them.
    CellWriter(const IdBook& i, const IdBook& o) : ids(i), off(o) {}

    // Both throw std::runtime_error with what is wrong.
    std::string Write(const ColumnRule&, std::string_view text) const;
    void CheckNames(const ColumnRule& cell, const std::vector<std::string>& known, const std::string& written) const;
    void CheckMember(const ColumnRule& member, const ColumnRule& cell, const std::string& written) const;

private:
    std::string WriteValue(const ColumnRule&, std::string_view text) const;
    core::Json ReadReward(std::string_view text) const;
    core::Json ReadRewards(std::string_view text) const;

    const IdBook &ids, &off;
};

}  // namespace builder
