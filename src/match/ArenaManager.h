// The root of a match: everything in the match hangs below its node and is destroyed with it.
//
//     ArenaManager::OpenArena(ticket);
//     ArenaManager::Instant->OnExit({});
//
// closed -> opened (the board is built) -> ready (the intro plays) -> first turn -> stopped (it is over) -> left
#pragma once
#include <functional>
#include <memory>

#include "engine/Node.h"

class BlockManager;
class PlayingData;
class TurnBaseManager;
struct MapDisplayData;
namespace PlayingCompact {
struct PreparingData;
}

class ArenaManager : public engine::Behaviour {
public:
    using Done = std::function<void()>;

    static inline engine::Ref<ArenaManager> Instant;  // the current match
    static inline bool isReady = false;               // it is being played

    static ArenaManager* OpenArena(const std::shared_ptr<PlayingCompact::PreparingData>&);
    static void CloseArena();

    void OnGameReady(Done introOver);  // without a callback there is no intro: this client joins a running match
    void GameFirstTurn();
    void Stop();
    void Disconnect(std::int32_t seat);  // this player has left for good
    void OnLineBroken();                 // this client has lost its connection
    void OnReturn();                     // and is back in the room
    void TakeRoomsMatch();               // takes over the room's state at once, without animations
    void EndPlayback();                  // ends whatever plays now and applies all its results
    void OnExit(Done closed);            // back to the screen that the player came from

    BlockManager* board() const;
    TurnBaseManager* turnbase() const;
    double SecondsOfMatch() const, SecondsOfLoading() const;

private:
    void OnInit(MapDisplayData*);
    void KeepMatch();  // from now on this client goes by the values that it works out itself

    engine::Ref<BlockManager> m_board;
    engine::Ref<TurnBaseManager> m_turnbase;
    double openTime = 0, startTime = 0;
};
