// What the host decides about a new board: the type of each block, what lies on it, where everybody begins, where the
// flag stands. Runs once, within one frame, and writes everything into the room.
#pragma once
#include <vector>

#include "core/Above.h"
#include "match/board/BlockObj.h"

class BlockManager;
namespace Map {
struct MapData;
}

class HostSetup {
public:
    explicit HostSetup(BlockManager&);
    void SetupStyle();
    static inline core::Above<void()> onMapGenerate;  // festivals add their own things, last of all

private:
    struct Candidate {
        EnvironmentData* data;
        double weight;
    };

    void SetTypes();
    void Scatter();
    void SetMapEntries();
    void SetStartBlocks();
    void CleanAround();
    void SetFlag();

    bool RandomBlockToCreateEnvironment(EnvironmentData&);
    bool CheckAroundMaxEnvironment(const BlockObj&, const EnvironmentData&) const;
    void CheckMaxAndRemoveFromRandomize(const EnvironmentData&);
    void SetGrass(BlockObj&);
    void SetBornPositionStyle(PlayingData*, BlockObj&);
    void SetupFixedPosition(std::vector<PlayingData*>& seats, Blocks& used);
    void SetupRandomPosition(std::vector<PlayingData*> seats, const Blocks& used);

    BlockManager& board;
    const Map::MapData& map;
    Blocks free;  // blocks that are still free for random things and for those of the map
    std::vector<Candidate> candidates;
    std::vector<std::pair<const EnvironmentData*, std::int32_t>> created;
};
