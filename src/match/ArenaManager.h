// The root of a match: everything of it hangs below its node and goes with it.
//
//     ArenaManager::OpenArena(ticket);
//     ArenaManager::Instant->OnExit(false, {});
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

    static inline engine::Ref<ArenaManager> Instant;  // the present match
    static inline bool isReady = false;               // it is being played

    static ArenaManager* OpenArena(const std::shared_ptr<PlayingCompact::PreparingData>&);
    static void CloseArena();

    void OnGameReady(Done introOver);  // none: who comes into a running match has no opening
    void GameFirstTurn();
    void Stop();
    void Disconnect(std::int32_t seat);  // his line is gone for good
    void OnLineBroken();                 // that of this player
    void OnReturn();                     // it holds again
    void TakeRoomsMatch();               // everything stands as the room has it, without a show
    void EndPlayback();                  // whatever plays ends now, with all its results
    void OnExit(Done closed);            // back to where he came from

    BlockManager* board() const;
    TurnBaseManager* turnbase() const;
    double SecondsOfMatch() const, SecondsOfLoading() const;

private:
    void OnInit(MapDisplayData*);
    void KeepMatch();  // from here on this client goes by what it works out itself

    engine::Ref<BlockManager> m_board;
    engine::Ref<TurnBaseManager> m_turnbase;
    double openTime = 0, startTime = 0;
};
