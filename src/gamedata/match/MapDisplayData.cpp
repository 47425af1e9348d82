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
    const std::string ground(core::NameOf(MapTerrain));
    const auto groups = mode ? mode->DictMapDisplays() : std::map<std::string, PlayModeData::Maps>();
    const auto group = groups.find(ground);
    if (MapTerrain == ::MapTerrain::none || group == groups.end()) return GameDataTools::Name();
    if (!std::ranges::count(group->second, this)) {  // it is called as in the usual mode
        const PlayModeData* usual = PlayModeData::GetDefaultPlayModeData();
        return mode == usual ? GameDataTools::Name() : GetDisplayName(usual);
    }
    const std::string name = LanguageTools::LoadName("terrain_" + ground);
    if (group->second.size() < 2) return name;
    const auto place = std::ranges::find(group->second, this);
    return name + ' ' + std::to_string(place - group->second.begin() + 1);
}

engine::Texture* MapDisplayData::Image() const {
    engine::Texture* own = LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Map, ID);
    return own ? own : LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Map, "m");
}

std::shared_ptr<const Map::MapData> MapDisplayData::MapData() const { return Map::MapData::LoadMap(ID); }
