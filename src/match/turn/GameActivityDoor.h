// What happens by itself between turns: the host announces it, every client plays it when its time has come. As it stands
// nothing happens.
#pragma once
#include <functional>

#include "foundation/formula/Formula.h"

struct GameActivityDoor {
    using Step = std::function<void()>;

    static GameActivityDoor& Get() {
        static GameActivityDoor door;
        return door;
    }

    // On the host, when a turn has ended: adds to the event what comes.
    std::function<void(std::int32_t turn, Service::Formula event)> OnSendGameActivity = [](auto, auto) {};
    // On every client, in the passage to the next turn. `render` applies its results, then `endturn` goes on.
    std::function<void(const Service::Formula& event, std::int32_t turn, Step render, Step endturn)> OnStartActiveGameActivity = [](auto&, auto, auto render, auto endturn) {
        render();
        endturn();
    };
    std::function<void()> Init = [] {};  // the match begins
};
