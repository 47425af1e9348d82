// Sends and receives the events of a match. Every client of the room receives each in the same order, the sender too; they
// are played one after the other (EventOrder). Offline, an event is played inside the call that sends it.
//
//     PlayerEventManager::OnPlayerMove(player, formula);       // on the client that drives the player
//
// What arrives is checked here: its size, its type, and whether its sender may send it. Of ends of turns, walks and actions
// the first for each turn counts, so several clients may report the same thing.
#pragma once
#include <functional>

#include "core/Above.h"
#include "match/event/PlayerEventData.h"
#include "online/RelayRoom.h"

class PlayingData;

struct PlayerEventManager {
    static void OnPlayerRegister(const std::string& playerID);
    // `part`: the name that EventOrder gave to this part of the event that plays.
    static void OnBroadcast(const std::string& name, const Service::Formula&, const std::string& part = {});
    static void OnPlayerChooseGround(const PlayingData*, const Service::Formula&, const std::string& part = {});
    static void OnPlayerTakeAction(const PlayingData*, const Service::Formula&);
    static void OnPlayerMove(const PlayingData*, const Service::Formula&);
    static void OnUpdate(const PlayingData*, const Service::Formula&);
    static void OnEndTurn(const PlayingData* starting, const Service::Formula&, std::int32_t turnNumber);  // of the turn that begins
    static void OnNextTurn(const PlayingData*, const Service::Formula&);
    static void OnMessage(const PlayingData*, const Service::Formula&);
    static void OnSetupRoom(const PlayingData*, const Service::Formula&);
    static void OnGameOver(std::int32_t winner, std::string_view caseOfWin);

    // `from` is the player whom the relay names; null offline.
    static void ReturnMessage(std::string_view text, const online::RelayPlayerPtr& from);

    static void OnLeft(std::int32_t seat);  // the player's death takes its place among the events
    static void OnReturn();  // to the room, whose values contain all that was missed

    static std::int32_t ValidateSeat(const PlayingData*);  // -1 for none
    static const PlayerEventData& Playing();               // the event that is being played
    static const std::string& LastHeard();                 // the key of the last received one that changes the match
    static bool HasPlayedAll();                            // nothing sent or received waits behind the event that is being played

    // Sends a text to all clients of the room. Empty offline.
    static inline std::function<void(const std::string& name, const std::string& text)> send;
    // Set by the code above that handles them.
    static inline core::Above<void(const std::string& playerID)> onRegister;
    static inline core::Above<void(std::int32_t seat, const Service::Formula&)> onMessage;
};
