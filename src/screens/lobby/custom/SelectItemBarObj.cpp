/*
 * Fills one bar of the map list and passes a tap on it up to the CustomPage above, which sets the
 * room's map.
 */
#include "screens/lobby/custom/SelectItemBarObj.h"

#include "engine/text/Markup.h"
#include "gamedata/match/MapDisplayData.h"
#include "match/room/PlayingRoom.h"
#include "screens/lobby/custom/CustomPage.h"
#include "ui/lists/Choice.h"

void SelectItemBarObj::init(const std::string& name) {
    map = name;
    const MapDisplayData* known = MapDisplayData::GetMapDisplayData(map);
    // A name without display data is escaped, so markup characters in it show as plain text.
    txt_name->text = known ? known->Name() : engine::EscapeMarkup(map);
    if (known && known->Image()) img_icon->texture = known->Image();
    if (map == PlayingRoom::RoomMap::Name()) Choice::Choose(*this);
}

void SelectItemBarObj::OnTick() { GetNode()->GetAbove<CustomPage>()->OnUpdateMap(map); }
