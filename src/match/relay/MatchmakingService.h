// What a new room is, and how a player finds one to join: rounds of looking for an opponent of his strength, each a little
// less choosy; when nobody fits he opens a room himself.
#pragma once
#include <optional>

#include "match/player/PlayingCompact.h"
#include "online/RelayLink.h"

struct MatchmakingService {
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

    // None after telling the player why. Draws the map and, when there is none, the room's code.
    static std::optional<online::RoomOptions> OnCreate(PlayingCompact::PreparingData&);
    static std::string GenRoomName(const PlayingCompact::User&);

    static void Matchmaking(const Ticket&);
    static void StopMatchmaking();
    static void OnMatching();        // a room was joined
    static void FindNotFoundRoom();  // this round found none

    // Which rooms fit, in a round that counts from 0.
    static std::string sqlFilter(std::int32_t round, const PlayingCompact::PreparingData&);

    static inline bool isRuning = false;
    static inline bool isAlone = false;  // the servers are this game's own: nobody comes for whom it would be worth waiting
};
