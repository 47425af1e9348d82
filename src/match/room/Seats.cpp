/*
 * Draws a random seat for each person and then each bot from a shrinking list, so that no seat is
 * dealt twice, and stores the number of seats.
 */
#include "match/room/Seats.h"

#include <numeric>

#include "engine/Log.h"
#include "engine/Random.h"
#include "match/bots/BotSystem.h"
#include "match/player/PlayingData.h"
#include "match/relay/RoomConnect.h"

void PlayingRoom::DealSeats() {
    // With 3 people, 2 bots and a limit of 4, seats 0 to 3 are dealt and the last bot gets none.
    const std::int32_t count = std::min(std::int32_t(RoomConnect::players().size()) + Bot::Counts(), PlayingSetting::maxplayer());
    std::vector<std::int32_t> seats(std::size_t(std::max(count, 0)));
    std::iota(seats.begin(), seats.end(), 0);
    const auto deal = [&](Playing::PlayingInfo& player) {
        if (seats.empty()) return engine::LogError("there are more players than seats");
        const auto drawn = seats.begin() + engine::RandomWhole(0, std::int32_t(seats.size()));
        player.UpdateSeat(*drawn);
        seats.erase(drawn);
    };
    for (const auto& person : RoomConnect::players()) {
        Playing::PlayingInfo player(RoomLine::PlayerIDOf(person));
        deal(player);
    }
    for (const auto& bot : BotSystem::BotsPlayingData()) deal(bot->playingInfo());
    PlayerCount.Set(count);
}
