// One seat of a match, played by a person or a bot: the same on every client.
//
//     for (const auto& player : PlayingData::players)
//         if (player->isReady() && player->stateData->Hp.RemainPoint() < 2) ...
//
// What all clients share is in `stateData` and is read from the room each time; what only this client knows is in
// `localdata`. Records last until the room is left: code that waits for something keeps an engine::Ref.
#pragma once
#include <memory>

#include "core/Above.h"
#include "engine/Math.h"
#include "engine/Ref.h"
#include "match/player/PlayingInfo.h"
#include "match/turn/TurnState.h"

class BlockObj;
class BotData;
class CharacterObj;
class PlayerBuff;
class PlayerDisplayObj;

// A count that each event changes once, however often it is applied: hearts lost, flags won.
class StateStack {
public:
    StateStack(const std::string& name, const std::string& playerID, std::int32_t maximum);

    void Reset();
    bool AddStack(const Service::Formula::Entry& record);      // false: it counted before
    void DesLastStack(const Service::Formula::Entry& record);  // takes the oldest one away
    std::int32_t CountPoint() const { return std::int32_t(History.Formula().Count()); }
    std::int32_t RemainPoint() const { return m_Max - CountPoint(); }
    std::int32_t Max() const { return m_Max; }

    RoomKey History, Removed;  // the records that count; the ids of those that took one away

private:
    std::int32_t m_Max;
};

struct PlayingState {
    explicit PlayingState(const std::string& playerID);

    StateStack Hp, WinnerPoint;
    RoomKey isDead, SeatKill, BlockPosition, Buffs;                                 // follow from events
    RoomKey OutBefore;                                                              // how many were out when the player fell
    RoomKey EnergyCharge, ActionItems, RampagePoint, CountOfTurnRound;              // written by the player's own client
    RoomKey isDigGround, isTakeAction, isWalk, HitCount, MakeHitCount, UnhideCount;  // written by the player's own client
    RoomKey isAcceptReplay;

    void ResetState();
    void Keep() const;  // RoomKey::Keep() of what follows from events
    BlockObj* Block() const;
    bool HasFlagsToWin() const;  // never in a mode without flags
    ::TurnState TurnState() const;  // the first step that is still to be done
};

class PlayingData : public engine::Object {
public:
    explicit PlayingData(std::string playerID, online::RelayPlayerPtr = {});
    ~PlayingData() override;

    using Ptr = std::shared_ptr<PlayingData>;
    static inline Ptr player;                // the local player
    static inline std::vector<Ptr> players;  // by seat; null where nobody sits

    // The player of a seat number that came from elsewhere: null for -1 and for seats that this match does not have.
    static PlayingData* OfSeat(std::int32_t seat);
    static std::vector<PlayingData*> Ready();  // in seat order
    static void OnClearAll();

    void OnReady(std::shared_ptr<Playing::PlayingInfo>);

    const std::string m_playerID;
    const online::RelayPlayerPtr m_photonplayer;  // null for bots, and offline

    struct Local {
        bool isReady = false, isDead = false, isFixUnhide = false, isHide = false, isVote = false;
        engine::Ref<CharacterObj> m_character;
        engine::Ref<PlayerDisplayObj> display;
        std::unique_ptr<BotData> botData;
    } localdata;
    std::unique_ptr<PlayingState> stateData;  // once the player is ready

    Playing::PlayingInfo& playingInfo() const { return *info; }
    std::int32_t userSeat() const { return info->userSeat(); }
    std::int32_t userTeam() const { return info->userTeam(); }
    std::string userName() const { return info->username(); }
    bool isBot() const { return info->isBot(); }
    bool isReady() const { return localdata.isReady; }
    bool isAlive() const { return isReady() && stateData && !stateData->isDead.Flag(); }
    bool hasHeartLeft() const { return stateData && stateData->Hp.RemainPoint() > 0; }  // if not, the player is soon declared dead
    bool isHost() const;
    bool isSelf() const { return player && player->userSeat() == userSeat(); }
    bool isTeam() const { return player && isTeamOf(*player); }
    bool isTeamOf(const PlayingData& other) const { return userTeam() == other.userTeam(); }
    bool isMyTurn() const;
    bool isDominate() const;  // this client drives the player
    bool isTimeOver() const;  // the clock on the player's own client must have run out by now
    std::int32_t KillCount() const;

    // Asks the local player whether to block this one.
    void OnBlackList(std::function<void()> onSuccess) const { askToBlock(*this, std::move(onSuccess)); }
    static inline core::Above<void(const PlayingData&, std::function<void()> onSuccess)> askToBlock;

    CharacterObj* character() const;
    BlockObj* block() const;  // under the character
    PlayerDisplayObj* display() const;
    PlayerBuff* buffs() const;
    bool isInvulnerable() const;
    bool isShowEffect() const { return isSelf() || !localdata.isHide; }

private:
    std::shared_ptr<Playing::PlayingInfo> info;
};

// Sizes of the match.
namespace PlayingSetting {
std::int32_t maxplayer();
std::int32_t maxHp();
std::int32_t maxWinnerPoint();
std::int32_t maxEnergyCharge();
inline std::int32_t playingCount() { return std::int32_t(PlayingData::players.size()); }  // all seats, ready or not
bool IsHost();  // this client decides for bots and board
}  // namespace PlayingSetting
