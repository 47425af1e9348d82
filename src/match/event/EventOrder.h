// Plays the events of an online match one after the other.
//
// Everybody hears them in one order, but what is shown of them takes longer on some clients than on others. So each begins
// when the one before is over, with all that it brought about: hits, walks, deaths. Then every client changes its match in
// the same order, whatever its pictures do.
//
//     EventOrder::Add({.key = e.Uni, .seat = e.UserSeat, .play = [e] { Play(e); }});
//     look->Run(move, EventOrder::Until([this] { Arrived(); }));     // not over before this has run, or was dropped
//
// Some events are a part of the one that plays: it carries its own player across the board, his shovel breaks a block. Every
// client names the part where it belongs, and one of them sends it under that name. It is played there and then, and whatever
// follows from it comes after it everywhere:
//
//     const std::string key = EventOrder::NamePart("dig");
//     if (player.isDominate()) Send(opening, key);
//     ...
//     EventOrder::AfterParts([] { ShowHits(); });
//
// Offline an event plays inside the call that sends it. Then nothing here waits.
#pragma once
#include <functional>
#include <memory>
#include <string>

namespace EventOrder {

using Act = std::function<void()>;

struct Event {
    std::string key;
    std::int32_t seat = -1;  // of its player
    Act play;
};

void Add(Event);
std::string Playing();  // the key of the event that plays; none offline and between events
bool IsOf(std::int32_t seat);  // it is the event of this player
bool IsWaiting();  // something waits until it is over

std::shared_ptr<void> Keep();  // it isn't over while somebody has this
Act Until(Act);

std::string NamePart(std::string_view name);  // the same on every client. None when nothing plays
void AfterParts(Act);  // at once when there are none
void Left(std::int32_t seat);  // what he should have sent doesn't come any more

void EndOverdue();  // what shows for so long never ends by itself
void Break();  // the line is gone: whatever waits is dropped, and what plays waits for nothing

}  // namespace EventOrder
