/*
 * Loads the playable maps and answers how each is shown: lock state, background, name and picture.
 * A disabled row is refused before its columns are read. The shown name depends on the mode passed
 * in, because the number after the terrain's name is the map's place in that mode's sorted list.
 */
#include "gamedata/match/MapDisplayData.h"

#include <algorithm>

#include "foundation/settings/GameSetting.h"
#include "foundation/text/CommaList.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/MapData.h"
#include "gamedata/match/PlayModeData.h"

bool MapDisplayData::PushData(const GameData& row) {
    initData(row, "MapID");
    if (!isEnable) return false;
    ReadColumns(row);
    row.GetValue("Acquirement", mapAcquirement);
    row.GetValue("isDefaultMaps", isDefaultMap);
    HilightBlocks = Service::String::CommarStringToList(row.GetValue("FeatureBlocks"));
    HilightEnvironments = Service::String::CommarStringToList(row.GetValue("FeatureEnvironments"));
    return true;
}

bool MapDisplayData::isLocked() const { return SignedInPlayer::Get().Level() < LevelUnlock; }

std::string MapDisplayData::Background() const {
    const auto& test = GameSetting::setting().Override;
    return test.isFixArenaBackground && !test.ArenaBackground.empty() ? test.ArenaBackground : m_Background;
}

std::string MapDisplayData::Name() const { return GetDisplayName(PlayModeData::CurrentPlayModeData()); }

std::string MapDisplayData::GetDisplayName(const PlayModeData* mode) const {
    // A map without terrain, or a call without a mode, gets the plain name. This also covers the
    // repeated call below when there is no default mode.
    if (MapTerrain == ::MapTerrain::none || !mode) return GameDataTools::Name();
    const std::string ground(core::NameOf(MapTerrain));
    // The dictionary is a temporary, so the list is copied out of it. A ground that the mode lacks
    // gives an empty list.
    const PlayModeData::Maps maps = mode->DictMapDisplays()[ground];
    const auto place = std::ranges::find(maps, this);
    const PlayModeData* usual = PlayModeData::GetDefaultPlayModeData();
    if (place == maps.end()) return mode == usual ? GameDataTools::Name() : GetDisplayName(usual);  // not in this mode: its usual name
    const std::string name = LanguageTools::LoadName("terrain_" + ground);
    // Two snowfield maps in the mode are shown as the terrain's name with 1 and 2; a single one
    // gets no number.
    return maps.size() < 2 ? name : name + ' ' + std::to_string(place - maps.begin() + 1);
}

engine::Texture* MapDisplayData::Image() const {
    engine::Texture* own = LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Map, ID);
    return own ? own : LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Map, "m");
}

std::shared_ptr<const Map::MapData> MapDisplayData::MapData() const { return Map::MapData::LoadMap(ID); }
