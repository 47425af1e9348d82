/*
 * Fills a new board in fixed steps, each building on what the last one wrote to the room. Block
 * types come first, because the placing of environments asks which blocks are rock. Random
 * environments then use up `free`, and the map's own entries go only to the blocks left in it.
 * Start blocks are chosen after that and wipe what lies on them, which can take away a flag, so
 * the flag is settled last. `candidates` and `created` carry the limits of each environment
 * through the random placing.
 */
#include "match/board/HostSetup.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/tools/CakeRandom.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/BlockSetting.h"
#include "match/board/EnvironmentManager.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"

namespace {

// The list must not be empty. The order of the rest is kept.
template <class T> T TakeOne(std::vector<T>& from) {
    const auto at = from.begin() + engine::RandomWhole(0, std::int32_t(from.size()));
    T taken = *at;
    from.erase(at);
    return taken;
}

// Swaps each place with itself or a later one, so an element may also stay where it is.
template <class T> void Mix(std::vector<T>& list) {
    for (std::size_t i = 0; i < list.size(); ++i)
        std::swap(list[i], list[std::size_t(engine::RandomWhole(std::int32_t(i), std::int32_t(list.size())))]);
}

// Returns an index into `list`, drawn by weight. Callers check first that the list has something
// in it.
template <class List, class Weight> std::size_t Draw(const List& list, Weight weight) {
    std::vector<double> weights;
    for (const auto& each : list) weights.push_back(weight(each));
    return CakeRandom::ChooseRandomIndex(weights);
}

// Nobody can walk there, so nothing is placed there. The blocks have no types yet, only the room's values.
bool IsRock(const BlockObj& block) {
    const BlockData* ground = BlockData::GetBlockData(block.RoomBlockData.BlockDataID.Text());
    return ground && ground->isHave(BlockEffect::notmove);
}

}  // namespace

HostSetup::HostSetup(BlockManager& b) : board(b), map(*b.mapData()), free(b.blocks()) {}

void HostSetup::SetupStyle() {
    for (BlockObj* b : board.blocks()) {
        b->RoomBlockData.Init();
        b->RoomBlockData.BlockDataID.Set(BlockSetting::setting().BlockDefault);
        b->RoomBlockData.Hight.Set(0);
    }
    // Cleared before anything is laid down, because SetFlag takes any value but -1 as a flag that
    // already stands.
    PlayingRoom::BlockFlagID.Set(-1);
    PlayingRoom::BrokenRings.Set(0);
    SetTypes();
    Scatter();
    SetMapEntries();
    SetStartBlocks();
    CleanAround();
    SetFlag();
    onMapGenerate();
}

void HostSetup::SetTypes() {
    if (map.random.BlockAmount == 0) return;
    std::vector<std::pair<BlockData*, double>> types;
    for (const auto& [id, weight] : map.random.BlockRandomDatas)
        if (BlockData* type = BlockData::GetBlockData(id)) types.emplace_back(type, weight);
    if (types.empty()) return;
    Blocks shuffled = board.blocks();
    BlockAreaSystem::Shuffle(shuffled);
    for (std::size_t i = 0; i <= std::size_t(map.random.BlockAmount) && i < shuffled.size(); ++i)
        shuffled[i]->RoomBlockData.BlockDataID.Set(types[Draw(types, [](const auto& t) { return t.second; })].first->ID);
}

void HostSetup::Scatter() {
    if (map.random.EnvironmentAmount == 0) return;
    for (const auto& [id, weight] : map.random.EnvironmentRandomDatas)
        if (EnvironmentData* data = EnvironmentData::GetEnvironmentData(id)) candidates.push_back({data, weight});
    std::int32_t placed = 0;
    // Walks a copy, because a successful placing may erase its row from `candidates`. The minimum
    // is therefore tried in full, even for a row that has just reached its maximum.
    for (const Candidate& c : std::vector(candidates))
        for (std::int32_t i = 0; i < c.data->MapConfig.minCreating; ++i) placed += RandomBlockToCreateEnvironment(*c.data);
    // Each turn of the loop is one attempt, and a failed one is not made up for. With an amount of
    // 10 and 4 placed as minimums, 6 draws follow; if 2 of them find no block, 8 environments lie
    // on the board.
    for (std::int32_t i = placed; i < map.random.EnvironmentAmount && !candidates.empty(); ++i)
        RandomBlockToCreateEnvironment(*candidates[Draw(candidates, [](const Candidate& c) { return c.weight; })].data);
}

bool HostSetup::RandomBlockToCreateEnvironment(EnvironmentData& data) {
    Blocks open = BlockAreaSystem::Filter(free, [](const BlockObj& b) { return !IsRock(b); });
    // A safezoneBorder of 2 takes away rings 0 and 1; 0 leaves the border open.
    for (std::int32_t ring = 0; ring < data.MapConfig.safezoneBorder; ++ring)
        open = BlockAreaSystem::Filter_DiCut(open, BlockAreaSystem::GetBlockBorder(ring));
    if (open.empty()) return false;
    // Each try draws from the same list, so a block may come up twice, and failure after ten tries
    // doesn't prove that no block would fit.
    for (int tries = 0; tries < 10; ++tries) {
        BlockObj* block = engine::AnyOf(open);
        if (!CheckAroundMaxEnvironment(*block, data)) continue;
        EnvironmentManager::Tools::Add(*block, &data, nullptr, nullptr);
        // Takes the blocks within requiredDistance out of `free`, for later environments of every
        // kind and for the map's entries too.
        free = BlockAreaSystem::Filter_DiCut(free, BlockAreaSystem::Around(*block, -1, data.MapConfig.requiredDistance));
        CheckMaxAndRemoveFromRandomize(data);
        return true;
    }
    return false;
}

// Without either maximum the surroundings don't matter, and requiredDistance then works only
// through `free`. With one, a requiredDistance of 1 or more refuses the block for any environment
// in reach. Otherwise the direct neighbours are counted, and the block is refused once a count
// reaches its limit: with maxAround 2, one environment nearby is accepted and two are not.
bool HostSetup::CheckAroundMaxEnvironment(const BlockObj& block, const EnvironmentData& data) const {
    const EnvironmentMapConfig& limit = data.MapConfig;
    if (limit.maxAround < 1 && limit.maxAround_sameID < 1) return true;
    const Blocks ring = BlockAreaSystem::Around(block, 0, std::max(1, limit.requiredDistance));
    if (ring.empty()) return false;
    std::int32_t count = 0, same = 0;
    for (const BlockObj* near : ring)
        for (const EnvironmentData* there : near->EnvironmentInBlock.GetEnvironmentData()) {
            if (limit.requiredDistance >= 1) return false;
            ++count;
            same += there == &data;
            if ((limit.maxAround >= 1 && count >= limit.maxAround) || (limit.maxAround_sameID >= 1 && same >= limit.maxAround_sameID))
                return false;
        }
    return true;
}

// Called once for each placed environment. At maxCreating the row leaves the draw; a maxCreating
// of 0 sets no limit.
void HostSetup::CheckMaxAndRemoveFromRandomize(const EnvironmentData& data) {
    auto found = std::ranges::find(created, &data, &std::pair<const EnvironmentData*, std::int32_t>::first);
    if (found == created.end()) found = created.insert(created.end(), {&data, 0});
    if (++found->second >= data.MapConfig.maxCreating && data.MapConfig.maxCreating > 0)
        std::erase_if(candidates, [&](const Candidate& c) { return c.data == &data; });
}

void HostSetup::SetMapEntries() {
    for (BlockObj* block : free) {
        const Map::BlockEditorData* entry = map.FindBlockEdit(block->ID);
        if (!entry) continue;
        if (entry->blockData) {
            block->RoomBlockData.BlockDataID.Set(entry->blockData->ID);
            block->RoomBlockData.Hight.Set(entry->HighLevel);
        }
        // The chance concerns the environment only; the type and height above are set in any case.
        // A draw of 50 or less leaves the environment out.
        if (!entry->environmentData || (entry->isRandom && engine::RandomWhole(0, 100) <= 50)) continue;
        if (IsRock(*block)) SetGrass(*block);
        EnvironmentManager::Tools::Add(*block, entry->environmentData, nullptr, nullptr);
        // -1 means that the map gives no angle. The angle goes into the entry as text, under the
        // key that EnvironmentObj::Init reads.
        if (entry->Rotate != -1)
            EnvironmentManager::Tools::Update(*block, *entry->environmentData, EventKey::Block::rotate, core::NumberText(entry->Rotate),
                                              {});
    }
}

void HostSetup::SetGrass(BlockObj& block) {
    if (const BlockData* grass = map.GrassBlockData()) block.RoomBlockData.BlockDataID.Set(grass->ID);
}

// With a null player it only clears the block, as CleanAround needs. If the block was the flag's,
// the flag is forgotten too, so that SetFlag puts up the standard one.
void HostSetup::SetBornPositionStyle(PlayingData* player, BlockObj& block) {
    if (player) player->stateData->BlockPosition.Set(block.ID);
    SetGrass(block);
    EnvironmentManager::Tools::DesAll(block);
    if (PlayingRoom::BlockFlagID.Int() == block.ID) PlayingRoom::BlockFlagID.Set(-1);
}

void HostSetup::SetStartBlocks() {
    std::vector<PlayingData*> seats = PlayingData::Ready();
    Blocks used;
    if (map.born.bornType == Map::BornType::FixPosition) SetupFixedPosition(seats, used);
    // `seats` now holds only those without a place, and `used` keeps them off the blocks already
    // given away.
    if (!seats.empty()) SetupRandomPosition(seats, used);
}

// Players remain in `seats` if the map has no free place for them.
void HostSetup::SetupFixedPosition(std::vector<PlayingData*>& seats, Blocks& used) {
    const Blocks border = BlockAreaSystem::GetBlockBorderisAvailableOnly();
    std::vector<PlayingData*> placed;
    for (PlayingData* player : seats) {
        BlockObj* at = BlockObj::GetBlock(map.FindBornPosition(player->userSeat()));
        if (!at) continue;
        // An AreaValue of 0 means exactly this block, on the border or not. A larger one allows
        // any available border block within that distance.
        Blocks near = map.born.AreaValue == 0
                          ? Blocks{at}
                          : BlockAreaSystem::Filter_Intersection(border, BlockAreaSystem::Around(*at, -1, map.born.AreaValue));
        near = BlockAreaSystem::Filter_DiCut(near, used);
        if (near.empty()) continue;
        placed.push_back(player);
        used.push_back(TakeOne(near));
    }
    // `placed` and `blocks` have the same length and match by index. Shuffling them deals the same
    // blocks out among the same players, so nobody who found a place loses it.
    Blocks blocks = used;
    if (map.born.isSeatShuffle) {
        Mix(placed);
        Mix(blocks);
    }
    for (std::size_t i = 0; i < placed.size(); ++i) {
        SetBornPositionStyle(placed[i], *blocks[i]);
        std::erase(seats, placed[i]);
    }
}

void HostSetup::SetupRandomPosition(std::vector<PlayingData*> seats, const Blocks& used) {
    const std::string& empty = BlockSetting::setting().BlockEmpty;
    const auto isOpen = [&](const BlockObj& b) {
        return b.RoomBlockData.BlockDataID.Text() != empty && !b.BlockStatusData.isRedZone && !BlockAreaSystem::isHaveBlock(&b, used);
    };
    // Prefers the border, then any open block of the board, and at last every block, even one that
    // isOpen refuses.
    Blocks base = BlockAreaSystem::Filter(BlockAreaSystem::GetBlockBorder(), isOpen);
    if (base.size() < seats.size()) base = BlockAreaSystem::Filter(board.blocks(), isOpen);
    if (base.empty()) base = board.blocks();
    // First tries two blocks between players, then one, then none; at last they may share a block.
    for (int tries = 0;; ++tries) {
        // Tries 0 to 9 give 2, 10 to 19 give 1, 20 to 29 give 0, and from 30 on it is negative.
        // Then nothing is cut from `open`, so everybody gets a block and the loop ends.
        const std::int32_t apart = 2 - tries / 10;
        Blocks open = base, chosen;
        while (chosen.size() < seats.size() && !open.empty()) {
            chosen.push_back(engine::AnyOf(open));
            // At a distance of 0 this takes away just the chosen block, which still keeps two
            // players from sharing it.
            if (apart >= 0) open = BlockAreaSystem::Filter_DiCut(open, BlockAreaSystem::Around(*chosen.back(), -1, apart));
        }
        if (chosen.size() < seats.size()) continue;
        for (std::size_t i = 0; i < seats.size(); ++i) SetBornPositionStyle(seats[i], *chosen[i]);
        return;
    }
}

void HostSetup::CleanAround() {
    if (!map.born.isCleanInYourArea) return;
    // Needs the positions written by SetStartBlocks. A player without a block is passed over.
    for (PlayingData* player : PlayingData::Ready())
        if (BlockObj* home = player->stateData->Block())
            for (BlockObj* near : BlockAreaSystem::Around(*home, -1, 1)) SetBornPositionStyle(nullptr, *near);
}

// The standard flag, in the middle, unless the map has one that was not cleared away.
void HostSetup::SetFlag() {
    if (PlayingRoom::BlockFlagID.Int() != -1) return;
    BlockObj* middle = BlockObj::GetBlock(board.X() / 2);
    EnvironmentData* flag = EnvironmentData::FlagWinner();
    if (!middle || !flag) return;
    if (IsRock(*middle)) SetGrass(*middle);
    // Random things or map entries may lie here. Clearing has to come before Add, or it would take
    // the flag away again.
    EnvironmentManager::Tools::DesAll(*middle);
    EnvironmentManager::Tools::Add(*middle, flag, nullptr, nullptr);
    std::erase(free, middle);
}
