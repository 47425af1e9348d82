/*
 * Moves the time of one clip forward and calls its events on the way. Advance() cuts a step at the
 * end of the clip, and CallEvents() walks through the events of each piece, which CallEvent()
 * passes to the behaviours. Start(), Stop() and SetTime() raise `changes`, by which a running step
 * notices that an event interfered, and set `isFresh`, so that the next step stays at the set
 * time.
 */
#include "engine/motion/ClipRun.h"

#include <set>

#include "engine/CallList.h"
#include "engine/Log.h"
#include "engine/Node.h"

namespace engine {
namespace {

void CallEvent(Node& node, const ClipEvent& event) {
    bool isTaken = false;
    // A copy, since a called method may change the node's behaviours.
    const auto behaviours = node.GetBehaviours();
    for (Behaviour* b : behaviours) {
        const bool hasMethod =
            b->IsAlive() && std::ranges::any_of(b->GetType().calls, [&](const core::Action& a) { return a.name == event.method; });
        if (!hasMethod) continue;
        isTaken = true;
        CallList::Entry{.target = b, .operation = event.method, .arguments = event.text, .run = {}}.Run({.node = &node});
    }
    // Warns once for each pair of node name and method, not in every loop of the clip.
    static std::set<std::string> missed;
    if (!isTaken && missed.insert(node.name + '.' + event.method).second)
        LogWarning("no behaviour of " + node.GetPath() + " takes the clip event " + event.method);
}

}  // namespace

void ClipRun::Start(float from) {
    SetTime(from);
    isPlaying = true;
    hasEnded = false;
}

void ClipRun::Stop() {
    SetTime(0);
    isPlaying = false;
}

void ClipRun::SetTime(float t) {
    time = std::clamp(t, 0.f, GetLength());
    isFresh = true;
    ++changes;
}

bool ClipRun::CallEvents(Node& node, float to) {
    const float from = time;
    const bool isFirst = std::exchange(isFresh, false);
    const std::uint32_t before = changes;
    const Ref<Node> alive = &node;
    const Ref<Clip> playing = clip;
    for (std::size_t i = 0; playing && i < playing->data.events.size(); ++i) {
        const ClipEvent& event = playing->data.events[i];
        // The start of a step is left out and its end included: an event at 0.5 is called by the
        // step from 0.4 to 0.5, not again by the one from 0.5 to 0.6. Only a fresh run includes
        // its start.
        if (event.time > to || event.time < from || (event.time == from && !isFirst)) continue;
        time = event.time;
        CallEvent(node, event);
        if (changes != before || !alive || !node.IsActive()) return false;
    }
    time = to;
    return true;
}

void ClipRun::Advance(Node& node, float seconds, bool callsEvents) {
    if (!isPlaying || !clip) return;
    if (isFresh) seconds = 0;
    // A looping clip of length 0 would never use up the seconds and keep the loop below running
    // forever.
    const bool isLoop = clip->data.isLoop && clip->GetLength() > 0;
    for (;;) {
        const float length = clip->GetLength(), to = std::clamp(time + seconds, 0.f, length);
        seconds -= to - time;
        if (!callsEvents) {
            time = to;
            isFresh = false;
        } else if (!CallEvents(node, to)) {
            return;
        }
        if (to < length) return;
        hasEnded = true;
        // With length 1, time 0.9 and a step of 0.3, the first round reaches 1 and the second goes
        // from 0 to 0.2. A step that ends exactly at 1 stays there until the next.
        if (isLoop && seconds <= 0) return;
        if (!isLoop) break;
        time = 0;
        isFresh = true;
    }
    isPlaying = false;
    ++changes;
}

}  // namespace engine
