/*
 * Loads the play modes and answers what a match in one of them uses: rules, objectives, cards,
 * maps and the mode itself. A row's plain columns are read first, then its Config cell fills the
 * rules. Related rows are stored as IDs and looked up in their own tables on each call. The
 * getters for walk area, turn duration, background and current mode put the test overrides first.
 * The current and the default mode are shared static pointers, the second standing in when the
 * first is null.
 */
#include "gamedata/match/PlayModeData.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/text/CommaList.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/store/Store.h"

namespace {

const GameSetting::OverrideData& Override() { return GameSetting::setting().Override; }

// All rows for "all", else those with these IDs, in that order.
template <class T>
std::vector<T*> Choose(const Records<T>& rows, const std::string& ids) {
    return ids == "all" ? rows.All() : rows.FindEach(Service::String::CommarStringToList(ids));
}

}  // namespace

void PlayModeData::InitDataTable(const GameDataTable& table) {
    PlayModeDatas.Load(table);
    // When several rows are marked as default, the last one wins. When none is, the pointer is
    // left as it was, null at first.
    for (PlayModeData* mode : PlayModeDatas.All())
        if (mode->isDefaultMode) m_defaultPlayModeDatas = mode;
}

bool PlayModeData::PushData(const GameData& row) {
    initData(row, "ModeID");
    if (!isEnable) return false;
    ReadColumns(row);
    // Without a Config cell the rules keep their defaults, and there are no objectives or idle
    // items.
    if (const std::string& config = row.GetValue("Config"); !config.empty()) ReadConfig(Service::Formula::JsonToFormula(config));
    return true;
}

void PlayModeData::ReadConfig(const Service::Formula& config) {
    // Checked before anything is assigned, so a missing key throws with the row's ID while the
    // rules are still untouched.
    for (const char* needed : {"GameObjectives", "IdleItems"})
        if (!config[needed].isHave) throw std::invalid_argument(ID + ": Config has no " + needed);
    Config = config;
    // The cast hands over just the PlayModeRules part with its FIELDS. The values read below are
    // members of PlayModeData itself, so each needs its own line.
    config.PassToClass(static_cast<PlayModeRules&>(*this));
    m_WalkArea = config["WalkArea"].ValueInt();
    m_TurnDuration = config["TurnDuration"].ValueInt();
    WinnerPointStyle = config["WinnerPointStyle"].Enum(WinnerPointStyleType::FlagNormal);
    GetItemsOnOpenBlock = config["GetItemsOnOpenBlock"].Range();
    GameObjectiveIDs = Service::String::CommarStringToList(config["GameObjectives"].Text);
    IdleItemIDs = Service::String::CommarStringToList(config["IdleItems"].Text);
}

std::int32_t PlayModeData::WalkArea() const { return Override().isFixWalkArea ? Override().WalkArea : m_WalkArea; }
std::int32_t PlayModeData::TurnDuration() const { return Override().isFixTurnDuraion ? Override().TurnDuraion : m_TurnDuration; }
std::string PlayModeData::Background() const {
    // A fixed background that is empty does not count, so the mode's own is still shown.
    const bool isFixed = Override().isFixArenaBackground && !Override().ArenaBackground.empty();
    return isFixed ? Override().ArenaBackground : m_Background;
}
bool PlayModeData::isUnlocked() const { return SignedInPlayer::Get().Level() >= LevelUnlock; }
engine::Texture* PlayModeData::PlayModeIcon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::PlayModeIcon, ID); }
engine::Texture* PlayModeData::PlayModeImage() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::PlayModeImage, ID); }

// ---- Rules and objectives ----

std::vector<const GameObjectiveData*> PlayModeData::GameObjectiveDatas() const {
    // Follows the order of GameObjectiveIDs and skips IDs that the store does not have, so the
    // result can be shorter than the list. The pointers refer to the store's own elements and must
    // not be kept beyond them.
    std::vector<const GameObjectiveData*> found;
    const auto& all = Store::Game().GameObjectiveDatas;
    for (const std::string& id : GameObjectiveIDs)
        if (const auto one = std::ranges::find(all, id, &GameObjectiveData::ID); one != all.end()) found.push_back(&*one);
    return found;
}

std::vector<RampageData*> PlayModeData::RampageMainObjectives() const {
    std::vector<RampageData*> found;
    // Objectives whose RampageID has no row are left out, so the places here need not match those
    // in GameObjectiveDatas.
    for (const GameObjectiveData* objective : GameObjectiveDatas())
        if (RampageData* feat = RampageData::GetRampageData(objective->RampageID)) found.push_back(feat);
    return found;
}
bool PlayModeData::isMainObjective(std::string_view rampageId) const {
    return std::ranges::any_of(RampageMainObjectives(), [&](const RampageData* feat) { return feat->ID == rampageId; });
}

std::vector<ActionData*> PlayModeData::IdleItems() const { return ActionData::ActionDatas.FindEach(IdleItemIDs); }
std::vector<ActionData*> PlayModeData::ActionDatas() const { return Choose(ActionData::ActionDatas, ActionIDs); }
std::vector<GameActivityData*> PlayModeData::GameActivityDatas() const { return Choose(GameActivityData::GameActivityDatas, ActivityIDs); }

// ---- Maps ----

PlayModeData::Maps PlayModeData::MapDisplayDatas() const {
    Maps maps = MapDisplayData::MapDisplayDatas.FindEach(Service::String::CommarStringToList(m_MapIDs));
    // Terrain is compared first, in the order of its enum, then the level; maps equal in both keep
    // their order from m_MapIDs. Greenfield at level 5, dryfield at 1 and greenfield at 2 become
    // greenfield 2, greenfield 5, dryfield 1. MapDisplayData::GetDisplayName numbers maps by this
    // order, so changing it renames them on screen.
    std::ranges::stable_sort(maps, {}, [](const MapDisplayData* map) { return std::pair(map->MapTerrain, map->LevelUnlock); });
    return maps;
}

std::map<std::string, PlayModeData::Maps> PlayModeData::DictMapDisplays() const {
    std::map<std::string, Maps> grounds;
    for (MapDisplayData* map : MapDisplayDatas()) grounds[std::string(core::NameOf(map->MapTerrain))].push_back(map);
    // A mode without maps still gets one entry, with an empty name and an empty list, so the
    // result has at least one entry.
    if (grounds.empty()) grounds[""];
    return grounds;
}

PlayModeData::Maps PlayModeData::FindingMaps(bool includemapFestival, std::int32_t limitlevel) const {
    Maps maps = MapDisplayDatas();
    // Both the signed-in player's level and the limit apply. For a player at level 7 with limit 3,
    // a map that opens at 5 is removed although it is unlocked; with -1 it stays.
    std::erase_if(maps, [&](const MapDisplayData* map) { return map->isLocked() || (limitlevel != -1 && map->LevelUnlock > limitlevel); });
    // Runs after the filter, so maps added here are not checked against either level.
    if (includemapFestival) onSelectMaps(maps, *this);
    return maps;
}

MapDisplayData* PlayModeData::FindingMap(bool includemapFestival, std::int32_t limitlevel) const {
    MapDisplayData* map = engine::AnyOf(FindingMaps(includemapFestival, limitlevel));
    // With no map to pick from, the board's default is taken without a check of its level. The
    // result is still null when the table has no such row.
    return map ? map : MapDisplayData::GetMapDisplayData(defaultMap());
}

// ---- Which mode ----

PlayModeData* PlayModeData::GetPlayModeDataByName(std::string_view mode) {
    // Compares the column Mode, not the ID; when several rows share a value, the first one is
    // returned.
    for (PlayModeData* one : PlayModeDatas.All())
        if (one->Mode == mode) return one;
    return nullptr;
}

PlayModeData* PlayModeData::GetSelectedPlayMode() {
    PlayModeData* chosen = GetPlayModeData(PlayerConfigs::GetString(PlayerConfigs::key::mode));
    // A stored ID without a row falls back to the default mode, which is itself null when no row
    // is marked as default.
    return chosen ? chosen : m_defaultPlayModeDatas;
}

PlayModeData* PlayModeData::CurrentPlayModeData() {
    const std::string* fixed = Override().isFixMode ? &Override().FixModeTest : nullptr;
    // In a room the kept pointer is replaced when its ID differs from the wanted one: if mode A is
    // kept and the room says B, B is looked up and kept. An ID without a row clears the pointer,
    // so the default is returned and the lookup is repeated on the next call.
    if (const auto room = modeOfRoom()) {
        const std::string& wanted = fixed ? *fixed : *room;
        if (!m_currentPlayModeDatas || m_currentPlayModeDatas->ID != wanted) m_currentPlayModeDatas = GetPlayModeData(wanted);
    } else if (fixed) return GetPlayModeData(*fixed);
    return m_currentPlayModeDatas ? m_currentPlayModeDatas : m_defaultPlayModeDatas;
}

PlayModeData::Modes PlayModeData::GetPlayModesIsAvalible() {
    Modes modes = PlayModeDatas.All();
    std::erase_if(modes, [](const PlayModeData* mode) { return !mode->isAvailable || !mode->isDisplayOnPage; });
    return modes;
}

PlayModeData::Modes PlayModeData::GetPlayModesIsCanMatchMaking(std::int32_t playerLevel, const LaunchMode::LaunchModeData* launch) {
    Modes modes = GetPlayModesIsAvalible();
    // Compares the level passed in, not that of the signed-in player as isUnlocked does.
    std::erase_if(
        modes, [&](const PlayModeData* mode) { return mode->LevelUnlock > playerLevel || !IsPlayModesIsCanMatchMaking(mode->ID, launch); });
    return modes;
}

bool PlayModeData::IsPlayModesIsCanMatchMaking(std::string_view modeId, const LaunchMode::LaunchModeData* launch) {
    // No launch data, or an empty list in it, allows every mode.
    return !launch || launch->gameplay.ModeOfMatchMaking.empty() ||
           std::ranges::find(launch->gameplay.ModeOfMatchMaking, modeId) != launch->gameplay.ModeOfMatchMaking.end();
}

PlayModeData* PlayModeData::FindRandomPlayMode(std::int32_t playerLevel, const LaunchMode::LaunchModeData* launch) {
    return engine::AnyOf(GetPlayModesIsCanMatchMaking(playerLevel, launch));
}
