// Builds the board, on all clients of a room together.
//
// Every client makes the bare blocks; the host then decides what they are and what lies on them, and writes it into the
// room; every client shows it; at last the host sends the set-up event, which starts the turns. Each step waits until the
// players have reported it (MapBuildingStatus in their info). A host who leaves before the content is written is replaced
// by the next one, and what was written is never decided again.
#pragma once
#include "engine/Node.h"
#include "match/board/BlockObj.h"
#include "match/board/MapBuildingStatus.h"

class BlockManager;

class BlockGenaration : public engine::Behaviour {
public:
    std::function<void()> m_onFinish;

    void MapInit(BlockManager&);
    void UpdateMapstatus(MapBuildingStatus);  // for every player whom this client drives
    static bool IsAllPlayerStatus(MapBuildingStatus, bool onlyhost);
    bool IsWaitingFor(MapBuildingStatus);

    const Blocks& blocks() const { return m_blocks; }
    const std::vector<Blocks>& blocks2D() const { return m_blocks2D; }

private:
    engine::Routine Generate();
    engine::Routine LayBlocks();
    engine::Routine WaitForContent(bool isWritten);
    engine::Routine WaitForSetup();
    engine::Routine WaittingInitBlocksGrahpic();
    void Clear();
    BlockObj* Gen(float x, float z);

    BlockManager* m_blockmg = nullptr;
    engine::Running loopgen;
    double waitsSince = 0;  // game time
    std::vector<std::unique_ptr<BlockObj>> owned;
    Blocks m_blocks;
    std::vector<Blocks> m_blocks2D;
};
