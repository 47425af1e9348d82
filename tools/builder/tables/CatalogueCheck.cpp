/*
 * Checks that the game can read the written tables and that their rows fit together. Run() first
 * has the game's own readers load each table, then compares seasons with passes and exchanges, and
 * modes with scenes, unlocks and goals. Those comparisons look at the game's loaded tables, so
 * they run only after the reading has succeeded. Faults go through Blame(), which finds the place
 * in the source text that a row came from.
 */
#include "builder/tables/CatalogueCheck.h"

#include <algorithm>

#include "gamedata/GameDataTableManager.h"
#include "gamedata/GameTables.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/shop/ExchangeData.h"

namespace builder {
namespace {

constexpr std::string_view asksSettings = "GameActivityData";  // loading it needs settings that a builder doesn't have

template <class Row> bool IsCounted(const Records<Row>& goals, const std::string& counter) {
    // Finds the counter anywhere in a MemoKey. The callers put a slash on both sides of the mode,
    // so "/duel/win" isn't found in "/solo_duel/win".
    return std::ranges::any_of(goals.All(), [&](const Row* goal) { return goal->MemoKey.find(counter) != std::string::npos; });
}

}  // namespace

CatalogueCheck::CatalogueCheck(const Written& w, const TableTexts& t, const IdBook& c, std::vector<Fault>& f)
    : written(w), tables(t), content(c), faults(f) {}

void CatalogueCheck::Run() {
    // Stops at the first table that fails, because the checks below would otherwise blame rows for
    // others that were never loaded.
    for (const auto& table : GameDataTableManager::Tables())
        if (table.name != asksSettings && !Read(table.name, table.keyColumn)) return;
    CheckSeasons();
    CheckModes();
}

// When a table can't be read, its rows are tried one by one.
bool CatalogueCheck::Read(std::string_view name, std::string_view keyColumn) {
    // Neither this search nor the one below is checked, so each name must be both in
    // GameTable::All() and in written.
    const auto table = std::ranges::find(GameTable::All(), name, &GameTable::name);
    const GameDataTable all = GameDataTable::ReadData(written.find(name)->second);
    const auto read = [&](const GameDataTable& rows) -> std::string {
        try {
            table->read(rows);
            return "";
        } catch (const std::exception& e) {
            return e.what();
        }
    };
    const std::string reason = read(all);
    if (reason.empty()) return true;
    // Tells afterwards whether a single row was to blame. Rows can each be fine alone and fail
    // only together, and then the fault names the table with the reason of the first try.
    const std::size_t before = faults.size();
    for (const GameData& row : all.GetTable()) {
        GameDataTable one;
        one.SetTable({row});
        if (const std::string own = read(one); !own.empty()) Blame(name, row.GetValue(keyColumn), "the game can't read it: " + own);
    }
    if (faults.size() == before) faults.push_back({std::string(name), 0, "the game can't read this table: " + reason});
    return false;
}

void CatalogueCheck::CheckSeasons() {
    const SeasonRankData* before = nullptr;
    for (const SeasonRankData* season : SeasonRankData::SeasonRankDatas.All()) {
        const auto blame = [&](const char* what) { Blame("SeasonRankData", season->ID, what); };
        if (season->DatetimeEnd <= season->DatetimeStart) blame("it ends before it begins");
        // Compares neighbours in the order of All(), so the seasons must stand in order of time,
        // with no gap or overlap. The first has none before it.
        if (before && before->DatetimeEnd != season->DatetimeStart) blame("it doesn't begin when the one before ends");
        before = season;
        if (std::ranges::none_of(BattlePassSeasonInfo::BattlePassInfos.All(),
                                 [&](const auto* pass) { return pass->SeasonID == season->ID; }))
            blame("no pass of BattlePassSeasonInfo runs with it");
        // The offer must name this season in During, and its reward must be the very costume the
        // season shows as Highlight. An offer without a reward is passed over before its costume
        // is asked for.
        if (std::ranges::none_of(Shop::ExchangeData::ExchangeDatas.All(), [&](const auto* offer) {
                return offer->During == season->ID && offer->Reward() && offer->Reward()->CostumeData == season->Highlight();
            }))
            blame("no exchange of its own brings its Highlight");
    }
    // A pass needs levels of both kinds; one empty list is enough for a fault.
    for (const BattlePassSeasonInfo* pass : BattlePassSeasonInfo::BattlePassInfos.All())
        if (pass->BP_FreemiumDatas().empty() || pass->BP_PremiumDatas().empty())
            Blame("BattlePassSeasonInfo", pass->ID, "it has no levels, free and premium, in BattlePassData");
}

void CatalogueCheck::CheckModes() {
    // Without any scenes this is end(), and then each mode gets the fault instead of the check
    // being skipped.
    const auto scenes = content.find("ui/modes");
    for (const PlayModeData* mode : PlayModeData::GetPlayModesIsAvalible()) {
        const auto blame = [&](const std::string& what) { Blame("PlayModeData", mode->ID, what); };
        if (scenes == content.end() || !scenes->second.contains(mode->ID))
            blame("it has no scene: add content/ui/modes/" + mode->ID + ".prefab");
        // Five players, for example, would make two against three.
        if (mode->TeamActive && mode->MaxPlayer % 2) blame("there are only two teams, and MaxPlayer doesn't make them even");
        // A level of never or above is taken to mean that no row opens the mode.
        if (FeatureUnlocking::LvUnlockPlayMode(mode->ID) >= FeatureUnlockData::never) blame("no row of FeatureUnlockData opens it");
        if (!IsCounted(Mission::AchievementData::AchievementDatas, '/' + mode->ID + "/win"))
            blame("no row of AchievementData counts its wins");
        if (!IsCounted(Mission::MissionData::MissionDatas, '/' + mode->ID + "/play")) blame("no row of MissionData counts its matches");
        if (!IsCounted(Mission::MissionData::MissionDatas, '/' + mode->ID + "/win")) blame("no row of MissionData counts its wins");
    }
}

void CatalogueCheck::Blame(std::string_view table, std::string_view id, const std::string& what) {
    const auto& rows = tables.at(std::string(table));
    const auto row = std::ranges::find(rows, id, &TableRow::id);
    faults.push_back(
        {row == rows.end() ? std::string(table) : row->file, row == rows.end() ? 0 : row->line, std::string(id) + ": " + what});
}

}  // namespace builder
