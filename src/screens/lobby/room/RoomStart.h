// The way from a waiting room into the arena. The host lets it go, or it goes by itself when it is full; then he says "already"
// and deals the seats, and "startarena" once everybody has his. All count down, and the curtain falls.
//
// Every client runs this. Only what the host says counts; whoever comes, goes or calls it off before "startarena" has come
// stops it for all.
#pragma once
#include <cstdint>

#include "engine/sound/SoundSource.h"
#include "foundation/time/Timmer.h"

class WaitingRoom;

class RoomStart {
public:
    explicit RoomStart(WaitingRoom& r) : room(r) {}

    void OnLetGo();        // the host's button
    void OnReadyUpdate();  // every second, and when somebody has come
    bool IsCanLetgo() const;
    void ClearNotPlayerReady();  // back to waiting
    void Reset();                // the room is left, or entered anew

    void Already(), StartArena();  // said by the host
    void OpenArena();              // the count-down is over

    bool isStartFlowing = false;  // nobody is added or thrown out any more
    bool isStartedGame = false;   // the match has its players

private:
    void AllPlayerReady(), AllPlayerSetupSeatFinish();
    void UpdateAutoLetgo();
    void KeepOpen();
    void CallOff();
    void OnCovered();

    WaitingRoom& room;
    bool isTimingAutoLetgoReady = false;            // the match goes with the next look at the room
    bool isWaitingForEcho = false;                  // until all know that the host has let go
    bool isSetupSeat = false, isStartingGame = false;  // said
    bool isDealt = false;                              // the seats of this start, not of one that was called off
    std::int32_t attempt = 0;
    Service::Timmer::Timer timeAutoLetgo;
    engine::Ref<engine::SoundSource> audioOnLetgo;
};
