// The way from a waiting room into the arena. The host lets it go, or it goes by itself when it is full; then he says "already"
// and deals the seats, and "startarena" once everybody has his. All count down, and the curtain falls.
//
// Every client runs this. Only what the host says counts; whoever comes, goes or calls it off before "startarena" has come
// stops it for all. Who doesn't register holds nobody up.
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

    bool isStartFlowing() const { return state >= State::dealing; }  // nobody is added or thrown out any more
    bool isStartedGame() const { return state == State::playing; }   // the match has its players
    bool IsAboutToGo() const { return state != State::waiting || timeAutoLetgo; }
    bool IsSearching() const;  // for others; that can be called off
    bool IsAnybodySilent();    // the host sends him away

private:
    // letGo: until all know that the host has let go. full: it goes with the next look at the room. dealing, starting: the host
    // has said so. dealt, playing: everybody has heard it.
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
