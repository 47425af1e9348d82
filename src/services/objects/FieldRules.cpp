/*
 * Holds, for two classes of objects, a fixed table of fields: what each contains and what its
 * owner and others may do with it. RulesOf picks the table by class name and FindRule searches it
 * by key. Both hand out views of constants, which stay valid as long as the program runs.
 */
#include "services/objects/FieldRules.h"

namespace services::objects {

namespace {

using enum FieldRule::Holds;
using Own = FieldRule::Own;
using Others = FieldRule::Others;

// Of the saved game, others can read gameData but not personalData.
constexpr FieldRule playerData[] = {
    {"uploadToken", text, Own::write, Others::nothing},
    {"gameData", text, Own::write, Others::read},
    {"personalData", text, Own::write, Others::nothing},  // what others must not see of the saved game
    {"mailsBox", map, Own::write, Others::nothing},
    {"friends", list, Own::write, Others::nothing},
    {"profileId", pointer, Own::read, Others::read, false},
};
// An owner can only read report and vote, while others can add one to them, so nobody raises their
// own count. With invite it is others who write and the owner who reads.
constexpr FieldRule profile[] = {
    {"playerDataId", pointer, Own::read, Others::read, false, true},
    {"displayName", text, Own::write, Others::read, true, true},
    {"currentIdentity", text, Own::write, Others::nothing},
    {"imageUrl", text, Own::write, Others::read},
    {"invite", text, Own::read, Others::write},
    {"lastUpdate", whole, Own::write, Others::read},
    {"report", whole, Own::read, Others::readAndAddOne, true, true},
    {"vote", whole, Own::read, Others::readAndAddOne, true, true},
    {"rank", whole, Own::write, Others::read, true, true},
    {"killCount", whole, Own::write, Others::read, true, true},
    {"winCount", whole, Own::write, Others::read, true, true},
    {"exp", whole, Own::write, Others::read, false, true},
    {"facebookId", text, Own::write, Others::read, false, true},
    {"steamId", text, Own::write, Others::read, false, true},
    {"quickId", text, Own::write, Others::read, false, true},
    {"wegameId", text, Own::write, Others::read, false, true},
};

}  // namespace

std::span<const FieldRule> RulesOf(std::string_view className) {
    if (className == "PlayerData") return playerData;
    if (className == "Profile") return profile;
    // An unknown class has no rules, so FindRule returns null for it just as for an unknown key.
    // Names must match exactly, capitals included.
    return {};
}

const FieldRule* FindRule(std::string_view className, std::string_view key) {
    for (const FieldRule& rule : RulesOf(className))
        if (rule.key == key) return &rule;
    return nullptr;
}

}  // namespace services::objects
