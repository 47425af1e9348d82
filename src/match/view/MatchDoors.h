// What a match tells and asks the folders above it. By default nobody listens.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "foundation/formula/Formula.h"
#include "online/RelayListener.h"

class BlockObj;
class PlayingData;
namespace PlayingCompact {
struct PreparingData;
}

struct MatchDoors {
    static MatchDoors& Get();

    // Errors that the player has to know of. `info` is for the log.
    std::function<void(const std::string& type, const std::string& info)> roomError = [](auto&, auto&) {};
    std::function<void(const std::string& key, bool isWrite)> roomDataMissed = [](auto&, auto) {};

    // Counted for the player's record: "arena/@character/action/hit/act_3".
    std::function<void(const std::string& path, double amount)> countMemo = [](auto&, auto) {};

    // The loading of a match: how long it may take, and that it is done.
    std::function<void(float seconds)> startLoadingLimit = [](auto) {};
    std::function<void()> onArenaReady = [] {};
    std::function<void()> onExit = [] {};  // the match was left: back to where the player came from

    // The way into a room.
    std::function<void(const online::OperationResponse&)> connectError = [](auto&) {};  // the relay refused, and nobody waits for it
    std::function<void(std::shared_ptr<PlayingCompact::PreparingData>)> startOffline = [](auto) {};
    std::function<void()> onFindingMatch = [] {};
    std::function<void()> restartGame = [] {};

    // For developers: shows what the room knows of it. True: a report has opened, and nothing else happens.
    std::function<bool(const BlockObj&)> reportBlock = [](auto&) { return false; };
    std::function<bool(const PlayingData&)> reportPlayer = [](auto&) { return false; };

    // During a reconnect: a sign that counts down, and lets the player give up.
    struct ReconnectSign {
        std::function<void(std::function<void()> giveUp)> open = [](auto) {};
        std::function<void(std::int32_t secondsLeft)> count = [](auto) {};
        std::function<void()> timedOut = [] {}, close = [] {};
    } reconnectSign;
};
