// The way from a waiting room into the arena. The host starts it, or a full room starts by itself; then the host sends "already" and
// deals the seats, and "startarena" once everybody has a seat. All count down, and the curtain closes.
//
// Every client runs this. Only what the host sends counts; anybody who comes, leaves or cancels before "startarena" has arrived stops
// the start for all. Players who don't register hold nobody up.
#pragma once
#include "core/Fields.h"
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

    bool isStartFlowing() const { return state >= State::dealing; }  // nobody can be added or removed any more
    bool isStartedGame() const { return state == State::playing; }   // the match has its players
    bool IsAboutToGo() const { return state != State::waiting || timeAutoLetgo; }
    bool IsSearching() const;  // for other players, which can be cancelled
    bool IsAnybodySilent();    // the host removes silent players

private:
    // letGo: until all clients know that the host has started. full: it goes on at the next check of the room. dealing, starting: the
    // host has sent the message. dealt, playing: the message has arrived.
    ENUM_IN_CLASS(State, waiting, letGo, full, dealing, dealt, starting, playing)
    bool Go(State next);

    void Lead();
    void UpdateAutoLetgo();
    void KeepOpen();
    void CallOff();
    void OnCovered();

    WaitingRoom& room;
    State state = State::waiting;
    Service::Timmer::Timer timeAutoLetgo;
    engine::Ref<engine::SoundSource> audioOnLetgo;
};
