// The ticket of one attempt at a match: mode, map, hero, how the room is entered. The same object goes from the menu to the
// arena; each step adds what it knows.
//
//     auto ticket = PlayingCompact::Init(user, "mode_ffa", JoinType::offline, RoomPermission::Private, "",
//                                        LaunchMode::LaunchType::PRACTICE);
#pragma once
#include <memory>

#include "gamedata/match/LaunchMode.h"
#include "match/player/PlayingInfo.h"
#include "match/room/PlayingRoom.h"

namespace ItemBag {
struct ItemBagData;
}

namespace PlayingCompact {

// The hero that a player takes along, by their record.
struct UserCharacter {
    std::string CharacterID, CostumeID;
    std::vector<std::string> AccessorieIDs, AbilityUsing;
    std::int32_t MaxEnergy = 0;
    Service::Formula Passive;  // levels by ability

    static UserCharacter FromCatalogue(const Character::CharacterData&);  // as everybody gets it
};

// The player, by their record.
struct User {
    std::string UserID, NickName, AvatarUrl;
    double Lv = 1, RankExp = 0;
};

struct PreparingData {
    JoinType joinType{};
    std::string roomname, randommatchid;
    PlayModeData* modeData = nullptr;
    const LaunchMode::LaunchModeData* launchmode = nullptr;
    RoomPermission permission{};
    bool joinOrCreated = false, isBlessing = true;
    UserCharacter ucharacter;
    User user;
    ItemBag::ItemBagData* pocket = nullptr;
    std::string finishHimID;
    std::int32_t fillbots = 0;
    bool IsInvite = false;
    std::string partyID;
    std::int32_t partyToken = 0;
    std::vector<std::string> expectusers;
    std::int32_t userTeam = -1;
    bool IsRecontinue = false;
    MapDisplayData* m_mapDisplay = nullptr;

    std::int32_t maxPlayer() const;
    std::int32_t maxSeat() const;  // half of them when two parties meet
    bool islobbySQL() const;
    bool IsPartyTeamSetup() const { return IsInvite && userTeam != -1 && IsRecontinue; }
    MapDisplayData* mapDisplay();  // the room's map if none was chosen
    void Update();                 // takes over the room's settings: a player who enters by the room's name doesn't know them

private:
    bool IsParty() const;
};

inline std::shared_ptr<PreparingData> CurrentPreparingData;  // of the current attempt

std::shared_ptr<PreparingData> Init(const User&, const UserCharacter&, std::string_view modeID, JoinType, RoomPermission,
                                    const std::string& roomname, LaunchMode::LaunchType);

// Copies what a ticket says into the loadout that everybody reads.
void SetupUserdata(Playing::Compact&, const PreparingData&);
void SetupCharacter(Playing::Compact&, const UserCharacter&);

}  // namespace PlayingCompact
