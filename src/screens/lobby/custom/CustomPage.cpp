#include "screens/lobby/custom/CustomPage.h"

#include "engine/text/Markup.h"
#include "engine/widgets/ScrollView.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/MapData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/room/PlayingRoom.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "ui/lists/FillList.h"
#include "ui/popups/PopupPage.h"

void CustomPage::Reinit() {
    const std::string chosen = PlayingRoom::RoomMap::Name();
    const MapDisplayData* map = MapDisplayData::GetMapDisplayData(chosen);
    txt_map->text = map ? map->Name() : engine::EscapeMarkup(chosen);
    if (map && map->Image()) img_map->texture = map->Image();
}

// Lists the islands of the mode, then the others, which have room for four, then those that the player has drawn.
void CustomPage::onOpen_map() {
    if (!WaitingRoom::IsHost())
        return void(PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("room_hostonly")}));
    if (t_list_custom->IsActiveSelf()) return onClose();
    std::vector<std::string> names;
    for (const MapDisplayData* map : PlayModeData::CurrentPlayModeData()->MapDisplayDatas()) names.push_back(map->ID);
    for (const MapDisplayData* map : MapDisplayData::MapDisplayDatas.All())
        if (map->isDisplayOnPage && !std::ranges::count(names, map->ID)) names.push_back(map->ID);
    for (const std::string& drawn : Map::MapData::drawnMaps())
        if (Map::MapData::LoadMap(drawn)) names.push_back(drawn);
    t_list_custom->SetActive(true);
    FillList(*grid_maps, pBar, names, [](SelectItemBarObj& bar, const std::string& name) { bar.init(name); });
    grid_maps->GetNode()->GetAbove<engine::ScrollView>()->ScrollToStart();
}

void CustomPage::onClose() { t_list_custom->SetActive(false); }

void CustomPage::OnUpdateMap(const std::string& name) {
    // The other players don't have a drawn island: its size is enough for them, and the host tells them the rest.
    const auto map = MapDisplayData::GetMapDisplayData(name) ? nullptr : Map::MapData::LoadMap(name);
    PlayingRoom::RoomMap::SetupMap(name, map ? map->information.X : 0, map ? map->information.Y : 0);
    Reinit();
    onClose();
}
