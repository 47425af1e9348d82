// The catalogue of what all clients of a match share. Nothing else touches the room's values.
//
//     PlayingRoom::TurnRunningNumber.Int()
//     PlayingRoom::BlockData(12).Environments.Formula()
//
// The values of a single player are in PlayingData and PlayingInfo.
#pragma once
#include "gamedata/match/JoinType.h"
#include "gamedata/match/LaunchMode.h"
#include "match/room/RoomKey.h"

struct MapDisplayData;
struct PlayModeData;

ENUM(RoomPlayingState, Lobby, GamePlaying, GameOver)
ENUM(OpeningBlockRewardType, normal, empty, x2)

namespace PlayingRoom {

// The match.
inline const RoomKey TurnRunningNumber("turnrunningnumber", RoomKey::Sender::host);
inline const RoomKey PlayerTurn("playerTurn", RoomKey::Sender::host);  // the seat whose turn it is
inline const RoomKey ActedTurn("actedTurn", RoomKey::Sender::host, -1);  // the last one whose player has acted
inline const RoomKey WalkedTurn("walkedTurn", RoomKey::Sender::host, -1);
inline const RoomKey BegunTurn("begunTurn", RoomKey::Sender::writer, -1);  // the last one that the host has begun
inline const RoomKey TurnBegan("turnBegan");  // when, by the room's clock; each pause of the turn moves it later
inline const RoomKey PlayerCount("playerCount");
inline const RoomKey State("roomPlayingState", RoomKey::Sender::host);
inline const RoomKey Result("result", RoomKey::Sender::host);  // who won, and how, once the match is over
inline const RoomKey BlockFlagID("blockFlagID", RoomKey::Sender::host);
inline const RoomKey BrokenRings("brokenRings", RoomKey::Sender::host);  // of the island, from outside
inline const RoomKey isFirstBlood("isFirstBlood", RoomKey::Sender::host);
inline const RoomKey LastSeatOfDead("lastSeatOfDead", RoomKey::Sender::host, -1);
inline const RoomKey isReplayed("isReplayed");
inline const RoomKey ReplayAcceptCount("ReplayAcceptCount");
inline const RoomKey isLetgo("isLetgo");  // the host has pressed start

inline RoomPlayingState RoomState() { return RoomPlayingState(State.Int()); }
inline void SetRoomState(RoomPlayingState s) { State.Set(std::int32_t(s)); }
std::int32_t PlayerAliveCount();
bool isReady();  // offline, or in a room
void SetVisible(bool);  // in the lobby's list; nothing happens outside of a room
void OnClear();  // after an offline match
// All that guests may write into the room; each player's own values end with "*" in place of the player's id.
std::vector<std::string> GuestKeys();
void Keep();     // RoomKey::Keep() of the match's own values

// What happens to the island by itself.
namespace RoomGameActivity {
inline const RoomKey GameActivitys("gameActivity", RoomKey::Sender::host);
inline const RoomKey Cooldowns("gameActivityCooldown", RoomKey::Sender::host);
}  // namespace RoomGameActivity

// The map, by name and size.
namespace RoomMap {
inline const RoomKey Data("roommap_data");
void SetupMap(const std::string& name, std::int32_t x, std::int32_t y);  // with a size: the host has drawn this map
std::string Described(const std::string& name, std::int32_t x, std::int32_t y);  // as it is written in the room
std::string Name();  // the default map when there is none
std::int32_t X();
std::int32_t Y();
::MapDisplayData* MapDisplayData();
}  // namespace RoomMap

// Bots, by their ids.
namespace Bot {
inline const RoomKey isActive("active");
inline const RoomKey BotsID("botsID");
inline std::int32_t Counts() { return std::int32_t(BotsID.List().size()); }
inline RoomKey Data(const std::string& botID) { return RoomKey("botData_" + botID); }  // the bot's loadout
}  // namespace Bot

// What the room was created with.
namespace Info {
inline const RoomKey RoomName("roomname"), GameMode("gamemode"), launchtype("launchtype"), joinType("joinType"), permission("permission");
inline const RoomKey SearchedPermission("C1");  // the same, for those who look for a room
inline const RoomKey RandomMatchID("randommatchid"), UserID("userid"), UserName("username"), CreatedAt("createdAt"), PartyID("partyID");
PlayModeData* GameModeData();
inline LaunchMode::LaunchType LaunchType() { return launchtype.Enum(LaunchMode::LaunchType::PRACTICE); }
inline const LaunchMode::LaunchModeData* LaunchData() { return LaunchMode::Find(LaunchType()); }
inline ::JoinType JoinType() { return joinType.Enum(::JoinType::join); }
inline RoomPermission Permission() { return permission.Enum(RoomPermission::Public); }
inline bool Enable() { return RoomName.IsHave() && GameMode.IsHave() && launchtype.IsHave(); }
}  // namespace Info

// One block of the board.
struct BlockData {
    explicit BlockData(std::int32_t id);
    std::string key;
    RoomKey BlockDataID, Hight, isRedZone;
    RoomKey Environments;  // an entry for each that lies here, with its arguments
    RoomKey OpeningBlockReward, Formulas;

    void Init() const;  // nothing lies here
    void Keep() const;
};

}  // namespace PlayingRoom
