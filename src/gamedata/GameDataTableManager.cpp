/*
 * Loads the tables one after another and hands each to the reader registered for it. Readers have
 * to be set before InitGameDataTable runs, which loads the texts of the current language first and
 * then, unless an earlier call has finished, the tables in their order. Readers, the current name
 * and isInitFinish are static state shared by these calls.
 */
#include "gamedata/GameDataTableManager.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/Log.h"

namespace {

// The texts are read from a name with the language added, such as LanguageData_EN, but their
// reader is stored under this name alone.
constexpr std::string_view texts = "LanguageData";

constexpr GameDataTableManager::Table order[] = {
    {"ActionData", "ActionID"},
    {"MergeActionData", "MergeActionID"},
    {"CostumeData", "CostumeID"},
    {"ItemBagData", "ItemID"},
    {"WeaponSkinData", "WeaponSkinID"},
    {"CharacterData", "CharacterID"},
    {"AbilityData", "AbilityID"},
    {"BlockData", "BlockID"},
    {"EnvironmentData", "EnvironmentID"},
    {"MapDisplayData", "MapID"},
    {"PlayModeData", "ModeID"},
    {"BuffData", "BuffID"},
    {"GameActivityData", "GActID"},
    {"PlayerProgressData", "Lv"},
    {"CharacterProgressData", "Lv"},
    {"RampageData", "RampageID"},
    {"TutorialData", "LanguageKey"},
    {"ConfigData", "Key"},
    {"GachaData", "GachaID"},
    {"DealData", "DealID"},
    {"ExchangeData", "ExchangeID"},
    {"AchievementData", "ID"},
    {"MissionData", "ID"},
    {"DailyLoginData", "ID"},
    {"ManualData", "ID"},
    {"AbilityUnlockData", "TierID"},
    {"FeatureUnlockData", "ID"},
    {"DurableData", "DurableID"},
    {"FestivalData", "FestivalID"},
    {"SeasonRankData", "SeasonID"},
    {"BattlePassSeasonInfo", "BattlePassMemberID"},
    {"BattlePassData", "BattlePassID"},
    {"KeywordBanned", "Word"},
};

// The map is built on first use, so a reader can be set even while other static objects are being
// initialized.
std::map<std::string, GameDataTableManager::Reader, std::less<>>& Readers() {
    static std::map<std::string, GameDataTableManager::Reader, std::less<>> readers;
    return readers;
}

// A table without a reader is still parsed, so that its errors are found.
void Load(const std::string& file, std::string_view table) {
    const GameDataTable data = GameDataTableManager::GetDataTable(file);
    if (const auto reader = Readers().find(table); reader != Readers().end()) reader->second(data);
}

}  // namespace

std::span<const GameDataTableManager::Table> GameDataTableManager::Tables() { return order; }

void GameDataTableManager::SetReader(std::string_view table, Reader reader) {
    // Refuses a misspelt name here, since Load would pass over a missing reader silently. Setting
    // a reader twice keeps the later one.
    if (table != texts && std::ranges::find(order, table, &Table::name) == std::end(order))
        throw std::invalid_argument("no table " + std::string(table));
    Readers()[std::string(table)] = std::move(reader);
}

GameDataTable GameDataTableManager::GetDataTable(std::string_view name) {
    // Noted before anything can throw, so that the error names the right table, also when its
    // reader fails afterwards.
    currentDataName = name;
    // An unset readText counts as a missing table.
    const std::optional<std::string> text = readText ? readText(name) : std::nullopt;
    if (!text) throw std::runtime_error("there is no such table in the package database");
    return GameDataTable::ReadData(*text);
}

bool GameDataTableManager::InitGameDataTable() {
    try {
        Load(std::string(texts) + "_" + languageCode(), texts);
        if (!isInitFinish)
            for (const Table& table : order) Load(std::string(table.name), table.name);
    } catch (const std::exception& e) {
        engine::LogError("[" + currentDataName + "] : " + e.what());
        // isInitFinish stays as it was. After a failed first load a retry begins again with the
        // texts and the first table, so readers may see the same table twice; after a failed
        // change of language it loads only the texts.
        onFailed(currentDataName, e.what());
        return false;
    }
    // An assignment, not a comparison: it marks the load as finished and returns true.
    return isInitFinish = true;
}
