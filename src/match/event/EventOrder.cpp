/*
 * Keeps arriving events in a queue and plays the front one once the event before it has ended.
 * Whatever plays is an Open, held by what Keep and Until hand out and by its named parts; when the
 * last holder goes, the destructor posts GoOn, which begins the next event. A named part skips the
 * queue and gets an Open of its own, and what AfterParts collected runs when no part is left. The
 * state is shared by all callers, so NamePart, AfterParts and Until refer to whatever plays at the
 * moment of the call.
 */
#include "match/event/EventOrder.h"

#include <algorithm>
#include <deque>
#include <map>
#include <vector>

#include "engine/Frame.h"
#include "engine/Guarded.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/time/Timmer.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"

namespace EventOrder {
namespace {

constexpr double longestEvent = 30;  // seconds, whatever the event shows
constexpr float longestWait = 5;     // for a part that its sender may never have sent

// Something that plays: it is over when nobody holds it any more.
struct Open {
    explicit Open(Act o) : over(std::move(o)) {}
    ~Open() { engine::Post(std::move(over)); }
    Act over;
};
struct Part {
    std::shared_ptr<void> event;  // isn't over before its part
    bool isHeard = false;
};

std::deque<Event> waiting;
std::weak_ptr<Open> event;    // that plays
std::weak_ptr<Open> current;  // the same, or the part of it that begins just now
std::string key;
std::int32_t seat = -1, partsNamed = 0;
double since = 0;
std::map<std::string, Part> parts;  // named, and not over
std::vector<Act> afterParts;
bool isGoingOn = false;

void Forget() {
    waiting.clear();
    event.reset();
    current.reset();
    parts.clear();
    afterParts.clear();
}
const bool isReset = MatchReset::Add(Forget);

void GoOn() {
    // An event that nobody holds after its play has expired by the next round of the loop, which
    // goes straight on. The flag keeps an Add from within play from starting a second loop inside
    // the first.
    if (std::exchange(isGoingOn, true)) return;
    while (event.expired() && !waiting.empty()) {
        const Event next = std::move(waiting.front());
        waiting.pop_front();
        const auto open = std::make_shared<Open>(GoOn);
        event = current = open;
        key = next.key;
        seat = next.seat;
        partsNamed = 0;
        since = engine::RealTime();
        engine::Guarded(nullptr, next.play);
    }
    isGoingOn = false;
}

void PartIsOver(const std::string& name) {
    // A name that is already gone gives an empty handle, so the timer, Left and the end of the
    // part may all report the same one.
    const auto part = parts.extract(name);  // keeps the event for as long as this goes on
    if (!part || !parts.empty()) return;
    engine::RunEach(afterParts);
}

void PlayPart(const Event& part) {
    parts[part.key].isHeard = true;
    const auto open = std::make_shared<Open>([name = part.key] { PartIsOver(name); });
    const auto outer = std::exchange(current, open);
    part.play();
    current = outer;
}

}  // namespace

void Add(Event e) {
    if (const auto part = parts.find(e.key); part != parts.end() && !part->second.isHeard) return PlayPart(e);
    waiting.push_back(std::move(e));
    GoOn();
}

std::string Playing() { return event.expired() ? std::string() : key; }
bool IsWaiting() { return !waiting.empty(); }
bool IsOf(std::int32_t s) { return !event.expired() && s == seat; }

std::shared_ptr<void> Keep() { return current.lock(); }
Act Until(Act then) {
    auto open = current.lock();
    if (!open) return then;
    struct Left {
        std::shared_ptr<Open> open;
        Act then;
    };
    // Copies of the function share one Left. The first call empties it, so a second does nothing,
    // and the event is held until then has run. Dropping the last copy uncalled releases the event
    // as well.
    return [left = std::make_shared<Left>(Left{std::move(open), std::move(then)})] {
        const Left now = std::exchange(*left, {});
        if (!now.then) return;
        const auto outer = std::exchange(current, now.open);
        now.then();
        current = outer;
    };
}

std::string NamePart(std::string_view name) {
    if (event.expired()) return {};
    // With the key k7, a first part named dig is k7-dig0 and a second one k7-dig1. The count runs
    // over all names in an event, so clients have to name parts in the same order.
    const std::string part = key + '-' + std::string(name) + std::to_string(partsNamed++);
    parts[part].event = event.lock();
    if (ArenaManager::Instant)
        Service::Timmer::Wait(longestWait, ArenaManager::Instant->GetNode(), [part] {
            if (const auto found = parts.find(part); found != parts.end() && !found->second.isHeard) PartIsOver(part);
        }, true);
    // The event may have arrived before its part was named here.
    if (const auto early = std::ranges::find(waiting, part, &Event::key); early != waiting.end()) {
        const Event e = std::move(*early);
        waiting.erase(early);
        engine::Post([e] {
            if (parts.contains(e.key)) PlayPart(e);
        });
    }
    return part;
}

void AfterParts(Act then) {
    if (parts.empty()) return then();
    afterParts.push_back(Until(std::move(then)));
}

void Left(std::int32_t gone) {
    if (gone != seat) return;
    // Collected first, since PartIsOver takes names out of the map that is walked here.
    std::vector<std::string> lost;
    for (const auto& [name, part] : parts)
        if (!part.isHeard) lost.push_back(name);
    for (const std::string& name : lost) PartIsOver(name);
}

void EndOverdue() {
    if (event.expired() || engine::RealTime() - since <= longestEvent) return;
    engine::LogWarning("an event never ended: " + key);
    parts.clear();
    engine::RunEach(afterParts);
    if (ArenaManager::Instant) ArenaManager::Instant->EndPlayback();
    // Others may still hold the Open. Resetting the weak pointer makes GoOn treat the event as
    // over all the same.
    event.reset();
    GoOn();
}

void Break() {
    waiting.clear();
    parts.clear();
    engine::RunEach(afterParts);
    event.reset();
    current.reset();
}

}  // namespace EventOrder
