/*
 * Measures how far a player has come towards a goal that is given as a text key. Progress tries
 * the kinds of key in a fixed order: a rank, a title, heroes of some level, a value looked up in
 * the player's data, and last the sum of counters. Only that sum has StartValue taken off, so a
 * mission on one of the other kinds also counts what the player had before it began. Nothing is
 * kept between calls: each one reads the player's present state.
 */
#include "player/tools/MemoRequestData.h"

#include <algorithm>

#include "engine/Log.h"
#include "foundation/text/String.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/progress/RankData.h"
#include "gamedata/store/Store.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsMemo.h"
#include "player/tools/UtilsMvp.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Stat.h"

namespace {

using User::UserData;
using User::Inspector::UserCharacter, User::Inspector::UserCostume;
using Meta = MemoKey::Metagame;

template <class Test>
double CountHeroes(const UserData& user, Test&& test) {
    return double(std::ranges::count_if(user.Inventory->Characters, test));
}
// Costumes without a table row and default ones are left out before the test runs, so a test may
// use CostumeData() without looking for null.
template <class Test> double CountCostumes(const UserData& user, Test&& test) {
    return double(std::ranges::count_if(user.Inventory->Costumes, [&](const UserCostume& costume) {
        const Costume::CostumeData* row = costume.CostumeData();
        return row && !row->isDefault && test(costume);
    }));
}
// Abilities that were learned: not the two with which a hero begins.
double CountAbilities(const UserData& user, AbilityType type) {
    double count = 0;
    for (const UserCharacter& hero : user.Inventory->Characters) {
        const auto main = hero.CharacterData()->MainAbilities();
        // A hero with the two main abilities and three learned ones, one of them Passive, adds 3
        // for none and 1 for Passive.
        for (const AbilityData* ability : hero.AbilityDatas())
            count += !std::ranges::count(main, ability) && (type == AbilityType::none || ability->AbilityType == type);
    }
    return count;
}

// Values that are looked up, not counted.
using Lookup = double (*)(const UserData&);
// The whole key must match, so a list with commas finds nothing here and is summed from the
// counters. Null tells Progress to go on to that sum.
Lookup FindLookup(std::string_view key) {
    static const std::pair<std::string_view, Lookup> lookups[] = {
        {Meta::Character::characterCount, [](const UserData& user) { return double(user.Inventory->Characters.size()); }},
        {Meta::Character::abilityCount, [](const UserData& user) { return CountAbilities(user, AbilityType::none); }},
        {Meta::Character::abilityCount_Passive, [](const UserData& user) { return CountAbilities(user, AbilityType::Passive); }},
        {Meta::Character::abilityCount_Active, [](const UserData& user) { return CountAbilities(user, AbilityType::Active); }},
        {Meta::Character::abilityFull,
         [](const UserData& user) {
             return CountHeroes(user, [](const UserCharacter& hero) {
                 return hero.Abilities().size() >= std::size_t(AbilityUnlockData::AbilityFullTreeCount);
             });
         }},
        {Meta::Wealth::costumeCount, [](const UserData& user) { return CountCostumes(user, [](const UserCostume&) { return true; }); }},
        {Meta::Wealth::skinCount,
         [](const UserData& user) {
             return CountCostumes(user,
                                  [](const UserCostume& one) { return one.CostumeData()->CostumeType == Costume::CostumeType::Skin; });
         }},
        {Meta::Wealth::accessoryCount,
         [](const UserData& user) {
             return CountCostumes(
                 user, [](const UserCostume& one) { return one.CostumeData()->CostumeType == Costume::CostumeType::Accessorie; });
         }},
        {Meta::Wealth::costumeEquip,
         [](const UserData& user) { return CountCostumes(user, [](const UserCostume& one) { return one.isEquip(); }); }},
        {Meta::Progression::lv,
         [](const UserData& user) {
             // The record holds experience points, not the level, so the level is derived from
             // them at each call.
             return double(
                 ProgressSystem::LevelData::GetLvData(user.m_userproperty->GameData.Progression.Exp, ProgressSystem::ProgressType::player)
                     .Level);
         }},
        {Meta::Progression::bestrampage, [](const UserData& user) { return double(user.Stat->BestRampage()); }},
        {Meta::Progression::rankpoint, [](const UserData& user) { return double(user.Stat->RankExp()); }},
    };
    const auto at = std::ranges::find(lookups, key, &std::pair<std::string_view, Lookup>::first);
    return at == std::end(lookups) ? nullptr : at->second;
}

// The name gives the type, the type gives the table row, and the row's ID gives the count. A title
// without a row counts 0.
double CountTitles(const UserData& user, std::string_view name) {
    const auto type = Service::String::ToEnum(name, MatchLooks::MvpData::MvpType{});
    const auto& titles = Store::Game().MvpDatas;
    const auto title = std::ranges::find(titles, type, &MatchLooks::MvpData::Type);
    if (title == titles.end()) {
        engine::LogWarning("!GetMvpCount Not Found : " + std::string(name));
        return 0;
    }
    return user.Tools->Mvp->GetMvp(title->ID);
}
// The rank may be given by its place in the table or by name: "3" takes ranks[3], the fourth row,
// and a number past the end is tried as a name. The result is 1 or 0, so the goal for such a key
// must be 1.
double HasReachedRank(const UserData& user, std::string_view name) {
    const auto number = Service::String::Parse(name, -1);
    const auto& ranks = RankData::GetRanks();
    const RankData* rank = number >= 0 && std::size_t(number) < ranks.size() ? &ranks[std::size_t(number)] : RankData::GetRank(name);
    return rank && user.Stat->RankExp() >= rank->RankPoint;
}
std::string_view After(std::string_view key, std::string_view prefix) {
    const std::size_t at = key.find(prefix);
    return at == key.npos ? std::string_view() : key.substr(at + prefix.size());
}

// The order of the tests matters: "/@allchar/" also contains "/@all" and has to be handled before
// it.
double ValueOf(const UserData& user, std::string_view path) {
    const UtilsMemo& memo = *user.Tools->Memo;
    if (const std::size_t at = path.find(MemoKey::Assign::allcharacter); at != path.npos) {
        double sum = 0;  // rented heroes count too
        const Service::Formula heroes = memo.Memo().GetSubPath(path.substr(0, at))->SubFormula();
        // With "arena/@allchar/mode_ffa/win" the mark is at 5, so each path is "arena/", the
        // hero's name and "/mode_ffa/win". The 1 taken off the mark's length keeps its closing
        // slash.
        for (const auto& hero : heroes.GetFormulaDatas())
            sum += memo.GetMemoValue(std::string(path.substr(0, at + 1))
                                         .append(hero->Name)
                                         .append(path.substr(at + MemoKey::Assign::allcharacter.size() - 1)));
        return sum;
    }
    if (const std::size_t at = path.find("/@all"); at != path.npos) {
        double sum = 0;
        // Cutting the five characters of "/@all" leaves the branch itself:
        // "meta/wealth/collect/@all" becomes "meta/wealth/collect". The loop below goes one level
        // down, and a single number in place of a branch gives 0.
        const auto branch = memo.Memo().GetSubPath(std::string(path).erase(at, 5));
        if (branch->GetDataType() == Service::FormulaData::datatype::formula)
            for (const auto& counter : branch->SubFormula().GetFormulaDatas()) sum += counter->Value;
        return sum;
    }
    const std::size_t at = path.rfind('@');
    if (at == path.npos) return memo.GetMemoValue(path);
    const std::string_view define = path.substr(at + 1);
    if (define.find("character/") != define.npos) return 0;
    double sum = 0;
    // Each text listed under the define replaces everything from the last '@' on, and the counters
    // found that way are added up.
    for (const std::string& value : memo.GetDictDefine(define)) sum += memo.GetMemoValue(std::string(path.substr(0, at)) + value);
    return sum;
}

}  // namespace

// Only a weak link to the player is kept, so a goal does not keep the player alive. Once the
// player is gone, Progress gives 0.
MemoRequestData::MemoRequestData(UserData& user, std::string key, double goal, std::string defineName)
    : Key(std::move(key)), Value(goal), MaxValue(goal), DefineName(std::move(defineName)), m_userData(user.weak_from_this()) {}

// With fromNow the present sum becomes the start; any other value is a start stored earlier. With
// the counter at 12 and a goal of 5, StartValue is 12 and MaxValue 17; when the counter reaches
// 17, Progress gives 5 and the goal is completed.
MemoRequestData MemoRequestData::GetMissionRequestData(UserData& user, std::string key, double goal, std::string defineName, double start) {
    MemoRequestData request(user, std::move(key), goal, std::move(defineName));
    request.StartValue = start == fromNow ? request.Sum(user) : start;
    request.MaxValue = request.StartValue + goal;
    return request;
}
// StartValue stays 0, so everything counted so far is part of the progress.
MemoRequestData MemoRequestData::GetAchivementRequestData(UserData& user, std::string key, double goal, std::string defineName) {
    return {user, std::move(key), goal, std::move(defineName)};
}

double MemoRequestData::Sum(const UserData& user) const {
    double sum = 0;
    for (const std::string_view path : Service::String::Split(Key, ',')) sum += ValueOf(user, path);
    return sum;
}

double MemoRequestData::Progress() const {
    const auto user = m_userData.lock();
    if (!user || !user->Tools) return 0;
    if (const std::string_view rank = After(Key, Meta::Progression::rank); !rank.empty()) return HasReachedRank(*user, rank);
    if (const std::string_view title = After(Key, Meta::Progression::mvp); !title.empty()) return CountTitles(*user, title);
    // "meta/character/passedlv/lv_10" splits at the underscore, and parts[1] is "10": heroes of
    // level 10 or higher are counted. Without an underscore the key falls through to the lookups
    // and counters.
    if (const auto parts = Service::String::Split(Key, '_'); Key.find(Meta::Character::characterLv) != Key.npos && parts.size() > 1) {
        const std::int32_t level = Service::String::Parse(parts[1], 0);
        return CountHeroes(*user, [level](const UserCharacter& hero) { return hero.Level() >= level; });
    }
    if (const Lookup lookup = FindLookup(Key)) return lookup(*user);
    return Sum(*user) - StartValue;
}
