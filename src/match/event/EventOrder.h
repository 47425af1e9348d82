// Plays the events of an online match one after the other.
//
// Every client receives them in the same order, but animations take longer on some clients than on others. So each event
// begins when the one before is over, with everything that it caused: hits, walks, deaths. Then every client changes its match
// in the same order, however long its animations take.
//
//     EventOrder::Add({.key = e.Uni, .seat = e.UserSeat, .play = [e] { Play(e); }});
//     look->Run(move, EventOrder::Until([this] { Arrived(); }));     // not over before this has run, or was dropped
//
// Some events are a part of the one that plays: it carries its own player across the board, or a shovel breaks a block. Every
// client names the part at the point where it belongs, and one of them sends it under that name. It is played right there, and
// its consequences come after it on every client:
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
std::string Playing();  // the key of the event that plays; empty offline and between events
bool IsOf(std::int32_t seat);  // the event that plays is this player's
bool IsWaiting();  // more events wait for this one to end

std::shared_ptr<void> Keep();  // the event isn't over while somebody holds this
Act Until(Act);

std::string NamePart(std::string_view name);  // the same on every client. Empty when nothing plays
void AfterParts(Act);  // at once when there are none
void Left(std::int32_t seat);  // parts that this player's client should have sent won't come any more

void EndOverdue();  // ends an event that has played for far too long
void Break();  // the connection is lost: drops what waits, and what plays waits for nothing more

}  // namespace EventOrder
