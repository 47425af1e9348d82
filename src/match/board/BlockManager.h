// The board of a match: its blocks, and how a player chooses one.
//
//     board.Init(map, [] { ... });                  // builds it together with the other clients
//     board.StartWalk(player, -1);                  // marks where the player may walk
//     board.FinishWalk(block, player, walktype);    // the player has chosen: the turn machine sends it
//
// Choosing runs only on the client that drives the player: their own, or the host for bots. Nothing of it is shared before
// the turn machine sends the outcome.
#pragma once
#include "engine/Node.h"
#include "gamedata/match/MapData.h"
#include "match/board/BlockObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/WalkType.h"

class BlockGenaration;

class BlockManager : public engine::Behaviour {
public:
    enum class HitType { none, hit, openblock };
    using Map = std::shared_ptr<const ::Map::MapData>;
    using Done = std::function<void()>;

    bool isEditor = false;  // a board to be drawn on: no room, no match

    void Init(Map, Done onFinish);
    void Reinit();             // after a reconnect: builds the same map once more
    bool IsBuilt() const;      // on this client; others may still be building
    void OnCreatedMapDone();   // the set-up event has arrived
    void OnArenaFirstTurn();   // the blocks rise into place

    const Map& mapData() const { return m_mapData; }
    std::int32_t X() const { return m_mapData->information.X; }
    std::int32_t Y() const { return m_mapData->information.Y; }
    const Blocks& blocks() const;                    // by id
    const std::vector<Blocks>& blocks2D() const;     // by row: the middle one, then above and below in turn
    static engine::Vec2 blockSize();

    // Aiming.
    void StartTakeAction(PlayingData&, ActionData&);
    Core::CoreBuff::ActionDir GetBlockAreaTakeAction(PlayingData&, ActionData&);
    void TakeActionCheckAround(PlayingData&, ActionData&, BlockObj&);
    void CancleTakeAction();

    // Walking. A walk that leaves no choice is made at once.
    std::int32_t StartWalk(PlayingData&, WalkType fixWalkType = WalkType::none);
    void FinishWalk(BlockObj*, PlayingData&, WalkType);
    void WalkWarp(PlayingData&);
    const Blocks& CanMove() const { return block_can_move; }
    const Blocks& CanUse() const { return block_can_use; }

    void ClearEndTurn();
    void UnaroundAll();
    void ClearHintAll(const PlayingData& ended);
    void OnHit(BlockObj*, HitType, bool isDamage, bool isSelf = false);  // isSelf: the local player was hit, and nobody applauds
    void OnStupid(CharacterObj*);
    void OnWalkWarning(float seconds);  // where it will break

private:
    void AskForAim(PlayingData&, ActionData&);
    WalkType OpenWalk(PlayingData&, BlockObj& home, const Blocks& around, WalkType fixWalkType);
    void ForcedWalk(PlayingData&, WalkType, BlockObj* home);

    blockstatus Blockstatus{};
    Map m_mapData;
    engine::Ref<BlockGenaration> m_generation;
    Blocks block_can_use, block_can_move;
    double nextCheer = 0;  // when the crowd may cheer again
};
