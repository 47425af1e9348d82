/*
 * Answers from the game's own type descriptions which words a cell may hold. Collect goes through
 * the columns of the game's tables and the extra types given to it, and stores the words of each
 * enumeration and the field names of each record under the type's name. WordsOfGame builds that
 * map on its first call and only searches it afterwards. TypeOfColumn doesn't use the map but
 * searches the tables directly.
 */
#include "builder/tables/GameWords.h"

#include <map>

#include "gamedata/GameConfigData.h"
#include "gamedata/GameData.h"
#include "gamedata/GameTables.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/heroes/ProfessionData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/match/TrapOption.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/FestivalData.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/shop/GachaData.h"

namespace builder {
namespace {

using Words = std::map<std::string, std::vector<std::string>, std::less<>>;

// Including those of the records in it.
void AddFields(const core::Type& type, std::vector<std::string>& names) {
    // Names are added without their path: a field "drops" that lists records with a field "chance"
    // gives "drops" and "chance". The search ends at types without fields, so a record that
    // contains itself, even through a list, would never finish.
    for (const core::Field& field : type.fields) {
        names.emplace_back(field.name);
        AddFields(field.type->element ? *field.type->element : *field.type, names);
    }
}

Words Collect(std::initializer_list<const core::Type*> others) {
    Words all;
    // Types other than enumerations and records are passed over. A record that several columns use
    // has its names added each time; the repeats don't matter, as the names are only searched for
    // or erased by value.
    const auto add = [&all](const core::Type& type) {
        if (type.kind == core::Kind::enumeration) all[std::string(type.name)] = WordsOf(type);
        if (type.kind == core::Kind::record) AddFields(type, all[std::string(type.name)]);
    };
    for (const GameTable& table : GameTable::All())
        for (const core::Field& column : table.columns) add(column.type->element ? *column.type->element : *column.type);
    for (const core::Type* type : others) add(*type);
    return all;
}

}  // namespace

// As "none" is left out, a cell with that word is refused unless the rule adds it, as in "of
// Affect none".
std::vector<std::string> WordsOf(const core::Type& enumeration) {
    std::vector<std::string> words;
    for (const core::Enumerator& each : enumeration.enumerators)
        if (each.name != "none" && each.name != "None") words.emplace_back(each.name);
    return words;
}

// An unknown name gives an empty list, and ReadWords then takes the name itself as an allowed
// word. A type that is missing below is therefore not reported but taken literally.
std::vector<std::string> WordsOfGame(std::string_view name) {
    // Types that no column has; the others are found by themselves.
    const auto type = []<class E>(E) { return &core::Typed<E>::value; };
    // The map is built once. The values only serve to deduce their types, so each type must be
    // constructible from empty braces.
    static const Words all = Collect({type(Affect{}), type(AreaType{}), type(DefineType{}), type(TrapOption{}), type(MapAcquirement{}),
                                      type(PlayModeData::WinnerPointStyleType{}), type(Character::Profession{}),
                                      type(DurableData::DurableType{}), type(GameReward::RewardType{}), type(Gacha::ChestType{}),
                                      type(Gacha::RecipeType{}), type(Gacha::GachaData::ChanceData::Kind{}), type(FeatureDefine{}),
                                      type(TutorialLesson{}), type(Mission::MissionData::ChallengeType{}),
                                      type(LaunchMode::LaunchType{}), type(PlayModeRules{}), type(EnvironmentMapConfig{}),
                                      type(MissionProgressData{}), type(Festival::FestivalData::FestivalConfig{}),
                                      type(GameConfigData::Player{}), type(GameConfigData::DiviceLimitQuality{}),
                                      type(GameConfigData::FirstTime{}), type(GameConfigData::Timimg{}), type(GameConfigData::BotJoin{}),
                                      type(GameConfigData::BotLogic{}), type(GameConfigData::EndgameReward{}),
                                      type(GameConfigData::Recycle{}), type(GameConfigData::Gacha{}),
                                      type(GameConfigData::CharacterUpgrade{}), type(GameConfigData::WinStreak{}),
                                      type(GameConfigData::MissionConfig{}), type(GameConfigData::MissionBonus{})});
    const auto found = all.find(name);
    return found == all.end() ? std::vector<std::string>() : found->second;
}

// Compares with the column name that GameData gives for the field, as AddPlainColumns does, so
// both mean the same columns.
const core::Type* TypeOfColumn(std::string_view table, std::string_view column) {
    for (const GameTable& each : GameTable::All())
        if (each.name == table)
            for (const core::Field& field : each.columns)
                if (GameData::ColumnOf(field) == column) return field.type;
    return nullptr;
}

}  // namespace builder
