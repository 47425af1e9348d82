// The player in a seat of a match, and what they brought: everybody reads it, only the player's own client writes it. The host
// writes that of bots.
//
//     PlayingData::player->playingInfo().userSeat()
//     PlayingData::players[2]->playingInfo().playingCompact.CharacterData()
#pragma once
#include <optional>

#include "core/Json.h"
#include "match/room/RoomKey.h"

namespace Character {
struct CharacterData;
}

namespace Playing {

// What a player takes into a match. The names of the fields are the form in which it travels.
struct RawData {
    bool isReady = false, isBlessing = false;
    std::string NickName, UserID, AvatarUrl;
    double Lv = 0;
    std::int32_t MaxEnergy = 0;
    double RankExp = 0;
    std::string FinishHimID, PocketItem, CostumeID;
    std::vector<std::string> AccessorieIDs;
    std::string CharacterID;
    core::Json ActionAbility;  // "0", "1", ..: the ids of the abilities
    core::Json Passive;        // the levels of the passive abilities
    FIELDS(isReady, isBlessing, NickName, UserID, AvatarUrl, Lv, MaxEnergy, RankExp, FinishHimID, PocketItem, CostumeID, AccessorieIDs,
           CharacterID, ActionAbility, Passive);

    std::vector<std::string> AbilityIDs() const;
};

class PlayingInfo;

class Compact {
public:
    explicit Compact(PlayingInfo& i) : m_playingInfo(i) {}

    RawData Data;  // the working copy; others see it after Save
    const RawData& Stored() const;  // as it is written in the room
    ::Character::CharacterData* CharacterData() const;  // the default one for a hero that this client doesn't know
    void Save();

private:
    PlayingInfo& m_playingInfo;
    mutable std::string storedText;
    mutable RawData stored;
};

class PlayingInfo {
public:
    explicit PlayingInfo(std::string playerID);
    PlayingInfo(const PlayingInfo&) = delete;

    struct Changes {
        std::optional<std::string> username, mvp;
        std::optional<std::int32_t> mapStatus;
        std::optional<bool> isBot, isReady, isEnable;
        std::optional<core::Json> compact;
    };
    void Update(const Changes&);  // nothing happens for another human player

    const std::string& PlayerID() const { return m_playerID; }
    std::string username() const { return Raw()["username"].Text(); }
    std::string mvp() const { return Raw()["mvp"].Text(); }
    std::int32_t MapStatus() const { return std::int32_t(Raw()["mapStatus"].Whole()); }
    bool isBot() const { return Raw()["isBot"].Flag(); }
    bool isReady() const { return Raw()["isReady"].Flag(); }
    bool isEnable() const { return Raw()["isEnable"].Flag(); }

    std::int32_t userSeat() const { return seat.Int(); }  // -1: none yet
    bool isSetSeat() const { return userSeat() != -1; }
    std::int32_t userTeam() const { return team.Int() == -1 ? userSeat() : team.Int(); }
    bool isSetTeam() const { return team.Int() != -1; }
    bool isCanSetupTeam() const { return team.Int() == -1 || team.Int() > 1; }
    bool isSetTeamDone() const { return team.Int() == 0 || team.Int() == 1; }
    std::int32_t partyToken() const { return token.Int(); }
    void UpdateSeat(std::int32_t v) { seat.Set(v); }
    void UpdateTeam(std::int32_t v) { team.Set(v); }
    void UpdatePartyToken(std::int32_t v) { token.Set(v); }
    void UpdateRandomMatchID(const std::string& id) { matchID.Set(id); }

    Compact playingCompact;
    const core::Json& Raw() const;

private:
    std::string m_playerID;
    RoomKey own, others;  // the same key: `own` reads this client's copy, `others` the newer one of both copies
    RoomKey seat, team, token, matchID;
    mutable std::string rawText;
    mutable core::Json raw;
};

}  // namespace Playing
