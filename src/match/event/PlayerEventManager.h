// Sends the events of a match and hears them. Every client of the room hears each, the sender too; offline, the event is
// played inside the call that sends it.
//
//     PlayerEventManager::OnPlayerMove(player, formula);       // whoever drives him
//
// What comes in is checked here: its size, its type, and whether its sender may say it. Of ends of turns, walks and actions
// the first for each turn counts, so several clients may notice the same thing.
#pragma once
#include <functional>

#include "match/event/PlayerEventData.h"
#include "online/RelayRoom.h"

class PlayingData;

struct PlayerEventManager {
    static void OnPlayerRegister(const std::string& playerID);
    static void OnBroadcast(const std::string& name, const Service::Formula&);
    static void OnPlayerChooseGround(const PlayingData*, const Service::Formula&);
    static void OnPlayerTakeAction(const PlayingData*, const Service::Formula&);
    static void OnPlayerMove(const PlayingData*, const Service::Formula&);
    static void OnUpdate(const PlayingData*, const Service::Formula&);
    static void OnEndTurn(const PlayingData* starting, const Service::Formula&, std::int32_t turnNumber);  // of the turn that begins
    static void OnNextTurn(const PlayingData*, const Service::Formula&);
    static void OnMessage(const PlayingData*, const Service::Formula&);
    static void OnSetupRoom(const PlayingData*, const Service::Formula&);
    static void OnGameOver(std::int32_t winner, std::string_view caseOfWin);

    // `from` is the player whom the relay names; none offline.
    static void ReturnMessage(std::string_view text, const online::RelayPlayerPtr& from);

    static std::int32_t ValidateSeat(const PlayingData*);  // -1 for none
    static const PlayerEventData& Playing();               // the event that is being played
    // An id for something that every client makes of the present event: the same on each of them.
    static std::string DerivedID(std::string_view kind, std::int32_t place);

    // Takes a text to all clients of the room. None offline.
    static inline std::function<void(const std::string& name, const std::string& text)> send;
    // Filled by the rooms that hear them.
    static inline std::function<void(const std::string& playerID)> onRegister;
    static inline std::function<void(std::int32_t seat, const Service::Formula&)> onMessage;
};
