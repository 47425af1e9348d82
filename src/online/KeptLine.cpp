/*
 * Keeps one connection open between Open() and Close(). Receive() hands its messages on and, once
 * it has ended, sets the time from which a later Receive() may connect again.
 */
#include "online/KeptLine.h"

#include <algorithm>

namespace online {

using std::chrono::seconds;

KeptLine::KeptLine(Network& network, ServerAddress address, std::function<LineSettings()> findSettings)
    : network(network), address(std::move(address)), findSettings(std::move(findSettings)) {}

void KeptLine::Open() {
    isWanted = true;
    pause = seconds(1);
    Connect();
}

void KeptLine::Close() {
    isWanted = false;
    line.reset();
}

void KeptLine::Receive(Time now) {
    if (isWanted && !line && now >= next) Connect();
    while (line) {
        const auto event = line->Take();
        if (!event) return;
        if (!event->end) {
            pause = seconds(1);
            onMessage(event->text);
            continue;
        }
        line.reset();
        next = now + pause;
        // Broken attempts in a row wait 1, 2, 4, 8, 16 and then 30 seconds; a message resets the
        // pause to 1.
        pause = std::min(2 * pause, seconds(30));
        return onBroken(*event->end);
    }
}

void KeptLine::Flush() {
    if (line) line->Flush();
}

}  // namespace online
