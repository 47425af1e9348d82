// What entering, starting and finishing a match does to the player's record; and votes for fellow players.
#pragma once
#include "player/api/BucketSocial.h"
#include "player/tools/UtilsMatchMaking.h"

namespace Bucket {

struct Game {
    using EndgameRewardData = GameReward::Endgame::EndgameRewardData;

    static void OnEnterLobby(const std::string& playmodeID, const std::string& roomname);
    // A blessed match costs its hero one of today's blessings.
    static void OnStartGame(const std::string& characterID, bool isBlessing, std::any playings,
                            std::shared_ptr<PlayingCompact::PreparingData>);
    // Returns what the match brought. The first call gives it to the player; asked again, it returns the same.
    static EndgameRewardData OnGameOver(const MatchResult&);

    static void Vote(Text playerID), UnLike(Text playerID);
    static void SendInvite(Text playerID, Text roomname);  // to the room that this player is in
    static inline core::Above<std::string(Text roomname)> GetInvitePackage = [](Text) { return std::string(); };  // JSON
    static void GetVote(Text playerID, std::function<void(std::int32_t)>);  // remembered until the next match is over; -1: unknown for now

private:
    static void Apply(const EndgameRewardData&);
    static inline core::Dict<std::int32_t> m_votestock;
    static inline std::optional<EndgameRewardData> last;
};

}  // namespace Bucket
