// The player's way through a match, as his record sees it; and votes for those with whom he played.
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
    // What it brought. He gets it the first time that this match is over; asked again, it says the same.
    static EndgameRewardData OnGameOver(const MatchResult&);

    static void Vote(Text playerID), UnLike(Text playerID);
    static void SendInvite(Text playerID, Text roomname);  // into the room where he is now
    static inline core::Above<std::string(Text roomname)> GetInvitePackage = [](Text) { return std::string(); };  // JSON
    static void GetVote(Text playerID, std::function<void(std::int32_t)>);  // known until the next match is over; -1: not now

private:
    static void Apply(const EndgameRewardData&);
    static inline core::Dict<std::int32_t> m_votestock;
    static inline std::optional<EndgameRewardData> last;
};

}  // namespace Bucket
