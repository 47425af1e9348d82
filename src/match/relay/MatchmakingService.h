// The options of a new room, and how a player finds one to join: rounds of searching for equally strong opponents, each a little
// less strict; if none is found, the player opens a room.
#pragma once
#include <optional>

#include "match/player/PlayingCompact.h"
#include "online/RelayLink.h"

struct MatchmakingService {
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

    // Empty on failure, after telling the player why. Draws the map and, when there is none, the room's code.
    static std::optional<online::RoomOptions> OnCreate(PlayingCompact::PreparingData&);
    static std::string GenRoomName(const PlayingCompact::User&);

    static void Matchmaking(const Ticket&);
    static void StopMatchmaking();
    static void OnMatching();        // a room was joined
    static void FindNotFoundRoom();  // this round found none

    // Which rooms fit, in a round that counts from 0.
    static std::string sqlFilter(std::int32_t round, const PlayingCompact::PreparingData&);

    static inline bool isRuning = false;
    static inline bool isAlone = false;  // the servers run in this game and nobody else can join: no use in waiting
};
