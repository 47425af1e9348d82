/*
 * Handles those shared values of a match that need more than a single RoomKey call: lists of keys
 * that are reset or kept together, the map, and the blocks of the board. The map travels as one
 * JSON text, which each getter parses again, so name and size always come from the same write only
 * if they are read between two writes. The lists in OnClear, GuestKeys and Keep are kept by hand,
 * and a new key takes part only once it is added there.
 */
#include "match/room/PlayingRoom.h"

#include "core/Json.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/PlayingData.h"

namespace PlayingRoom {
namespace {

using enum RoomKey::Sender;

core::Json MapValues() {
    const std::string text = RoomMap::Data.Text();
    if (text.empty()) return {};
    try {
        return core::Json::Parse(text);
    } catch (const std::exception&) {
        return {};  // another client's fault; the default map is used instead
    }
}

}  // namespace

std::int32_t PlayerAliveCount() {
    // Empty slots are passed over before anything is read from them.
    return std::int32_t(std::ranges::count_if(PlayingData::players,
                                              [](const auto& p) { return p && p->localdata.isReady && !p->stateData->isDead.Flag(); }));
}

bool isReady() { return GameSetting::setting().IsOffline() || (RoomKey::line && RoomKey::line->InRoom()); }
void SetVisible(bool isVisible) {
    if (RoomKey::line && RoomKey::line->InRoom()) RoomKey::line->SetVisible(isVisible);
}

void OnClear() {
    for (const RoomKey* key : {&TurnRunningNumber, &PlayerCount, &BlockFlagID, &PlayerTurn, &BrokenRings}) key->Set(0);
    // Turns count from 0, so -1 means that no turn has been acted or walked in; a 0 would mark the
    // first turn as done.
    for (const RoomKey* key : {&ActedTurn, &WalkedTurn}) key->Set(-1);
    RoomGameActivity::GameActivitys.Set(Service::Formula());
    RoomGameActivity::Cooldowns.Set(Service::Formula());
}

std::vector<std::string> GuestKeys() {
    // The room time is among them because RoomQueue adds it to the batches that guests collect as
    // well.
    std::vector<std::string> keys{"roomTime", "eavesdropUpdate", isReplayed.Name(), ReplayAcceptCount.Name(), "p-info-raw-*",
                                  "p-info-randommatchid-*", "p-info-userTeam-*", "p-info-partyToken-*"};
    // The name "isWalk" becomes "statedata-isWalk-*".
    for (const char* own : {"energyCharge", "actionItems", "rampagePoint", "countOfTurnRound", "isDigGround", "isTakeAction", "isWalk",
                            "hitCount", "makeHitCount", "unhideCount", "isAcceptReplay"})
        keys.push_back("statedata-" + std::string(own) + "-*");
    return keys;
}

void Keep() {
    // All of these have the host as sender. For keys with the writer as sender, RoomKey::Keep
    // returns at once.
    for (const RoomKey* key :
         {&TurnRunningNumber, &PlayerTurn, &ActedTurn, &WalkedTurn, &State, &BlockFlagID, &BrokenRings, &isFirstBlood, &LastSeatOfDead,
          &RoomGameActivity::GameActivitys})
        key->Keep();
}

std::string RoomMap::Described(const std::string& name, std::int32_t x, std::int32_t y) {
    core::Json map = core::Json::Object();
    map.Set("name", name).Set("size_x", x).Set("size_y", y);
    return core::ToJson(map);
}
void RoomMap::SetupMap(const std::string& name, std::int32_t x, std::int32_t y) { Data.Set(Described(name, x, y)); }
std::string RoomMap::Name() {
    const std::string name = MapValues()["name"].Text();
    return name.empty() ? PlayModeData::defaultMap() : name;
}
std::int32_t RoomMap::X() { return std::int32_t(MapValues()["size_x"].Whole()); }
std::int32_t RoomMap::Y() { return std::int32_t(MapValues()["size_y"].Whole()); }
::MapDisplayData* RoomMap::MapDisplayData() { return ::MapDisplayData::GetMapDisplayData(Name()); }

PlayModeData* Info::GameModeData() { return PlayModeData::GetPlayModeData(GameMode.Text()); }

// Block 12 stores Hight under "room_status_blocks_12_hight". Members are initialised in the order
// of their declaration, so `key` has to stay declared before the keys that are built from it.
BlockData::BlockData(std::int32_t id)
    : key("room_status_blocks_" + std::to_string(id) + '_'),
      BlockDataID(key + "blockDataID", host),
      Hight(key + "hight", host),
      isRedZone(key + "redzone", host),
      Environments(key + "environment", host),
      OpeningBlockReward(key + "openingBlockReward", host),
      Formulas(key + "formulas", host) {}

void BlockData::Init() const {
    // BlockDataID, Hight and OpeningBlockReward keep their values.
    isRedZone.Set(false);
    Environments.Set(Service::Formula());
    Formulas.Set(Service::Formula());
}
void BlockData::Keep() const {
    for (const RoomKey* value : {&BlockDataID, &Hight, &isRedZone, &Environments, &OpeningBlockReward, &Formulas}) value->Keep();
}

}  // namespace PlayingRoom
