// What a match tells and asks of rooms that stand above it. As it stands nobody listens.
#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "foundation/formula/Formula.h"

class PlayingData;

struct MatchDoors {
    static MatchDoors& Get();

    // Errors that the player has to know of. The case is for the log.
    std::function<void(const std::string& type, const std::string& info)> roomError = [](auto&, auto&) {};
    std::function<void(const std::string& key, bool isWrite)> roomDataMissed = [](auto&, auto) {};

    // Counted for the player's record: "arena/@character/action/hit/act_3".
    std::function<void(const std::string& path, double amount)> countMemo = [](auto&, auto) {};

    // The loading of a match: how long it may take, and that it is done.
    std::function<void(float seconds)> startLoadingLimit = [](auto) {};
    std::function<void()> onArenaReady = [] {};
    std::function<void()> onExit = [] {};  // the match was left: back to where the player came from
};
