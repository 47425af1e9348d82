/*
 * Answers which blocks lie where: around a block, along a line, on the rim, or free for some use.
 * Queries start from All(), the blocks of the board set by Init, and narrow the list with filters
 * that return new lists. GetBlockTakeActionArea turns an action's area into blocks and lets rule
 * hooks change the result. The rim functions share the ring number kept in the room, which
 * AdvanceRound moves inward as rings are used up. Several shapes may list a block twice, so
 * callers that count blocks remove repeats first.
 */
#include "match/board/BlockAreaSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockManager.h"
#include "match/board/DirectionDiv.h"
#include "match/effects/core/Contexts.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace BlockAreaSystem {
namespace {

// All() gives an empty list while no board is set, but Ring, FirstWhole and FindIndexRoundOfAround
// use the board directly and need one.
engine::Ref<BlockManager> board;

using Rows = std::vector<Blocks>;
const Rows& Lines() { return board->blocks2D(); }

// A set of blocks with a fast lookup.
class Marked {
public:
    // IDs serve as indexes, so they must lie from 0 to one less than the number of blocks on the
    // board.
    explicit Marked(const Blocks& blocks) : marks(All().size()) {
        for (const BlockObj* b : blocks) marks[std::size_t(b->ID)] = true;
    }
    bool Has(const BlockObj& b) const { return marks[std::size_t(b.ID)]; }

private:
    std::vector<bool> marks;
};

// Goes through the board rather than the points, so a block near two points is still found once.
Blocks NearPoints(const std::vector<engine::Vec2>& points) {
    const float reach = DirectionDiv::Get().Distance;
    return Filter(All(), [&](const BlockObj& b) {
        return std::ranges::any_of(points, [&](engine::Vec2 p) { return std::hypot(p.x - b.place.x, p.y - b.place.y) < reach; });
    });
}

// Ring 0 is the outermost. From each row it takes the blocks at position r from either end, then
// adds two rows in full. With 7 rows, r = 0 adds rows 6 and 5, and r = 1 adds rows 4 and 3, so
// later rows lie further out. The ends of the full rows are listed twice, which callers filter
// out. From Y() - 1 on, the ring is row 0 alone.
Blocks Ring(std::int32_t r) {
    const Rows& rows = Lines();
    const std::int32_t y = board->Y();
    if (r >= y - 1) return rows.empty() ? Blocks() : rows[0];
    Blocks ring;
    for (const Blocks& row : rows)
        if (std::size_t(r) < row.size()) {
            ring.push_back(row[std::size_t(r)]);
            ring.push_back(row[row.size() - 1 - std::size_t(r)]);
        }
    const std::size_t last = rows.size() - (2 * std::size_t(r) + 1);
    // For a large r these unsigned indexes wrap round to huge numbers, which the size check then
    // rejects.
    for (const std::size_t side : {last, last - 1})
        if (side < rows.size()) ring.insert(ring.end(), rows[side].begin(), rows[side].end());
    return ring;
}

// The outermost ring that still has a block to break, from this one inward.
std::int32_t FirstWhole(std::int32_t r) {
    while (r < board->Y() - 1 && std::ranges::none_of(Ring(r), [](const BlockObj* b) { return b->BlockStatusData.isCanSystemOpen(); })) ++r;
    // Stops at Y() - 1 even if nothing there can be broken. A ring that starts beyond that comes
    // back unchanged.
    return r;
}

// Keeps blocks with at least one character on the player's team. Without a player nothing is kept.
Blocks OfSide(const Blocks& blocks, const PlayingData* player) {
    return Filter(blocks, [player](const BlockObj& b) {
        return player && std::ranges::any_of(b.Characters(), [player](const CharacterObj* c) { return c->player().isTeamOf(*player); });
    });
}

Blocks Shape(const AreaData& a, BlockObj& begin, BlockObj& target, const PlayingData* player) {
    switch (a.areaType) {
        case AreaType::none: return {};
        // Around(target, 0, 0) finds nothing, because a minimum of 0 leaves out the middle, so
        // this range is taken to mean the target itself, whoever stands there. Other ranges keep
        // just blocks with someone of the player's team.
        case AreaType::single: return a.min == 0 && a.max == 0 ? Blocks{&target} : OfSide(Around(target, a.min, a.max), player);
        case AreaType::around: return Around(target, a.min, a.max);
        case AreaType::diraction: return Diraction(begin, target);
        case AreaType::cross: return Cross(target, a.min, a.max);
        case AreaType::freestyle: return Style(target, a.stylename);
        case AreaType::herovisible:
            return Filter(Around(target, a.min, a.max),
                          [](const BlockObj& b) { return std::ranges::any_of(b.Characters(), &CharacterObj::isVisiblePhysicalBody); });
        case AreaType::fore: return Fore(begin, target, a.length);
        case AreaType::forward: return Forward(begin, target, a.length);
    }
    return {};
}

// One step of a straight line: the block beyond `focus` as seen from `start`, then `focus`.
Blocks StepForward(const BlockObj& start, BlockObj& focus) {
    Blocks kept, cut;
    // Collects what surrounds `focus`, then cuts away what surrounds the other neighbours of
    // `start`. On a hexagonal board the block straight beyond is what remains. `focus` itself is
    // cut too, so it is put back, at the end. If nothing lies beyond, it is the sole result.
    for (BlockObj* n : Around(start, 0, 1)) {
        const Blocks around = Around(*n, -1, 1);
        Blocks& list = n == &focus ? kept : cut;
        list.insert(list.end(), around.begin(), around.end());
    }
    kept = Filter_DiCut(kept, cut);
    kept.push_back(&focus);
    return Filter_NotRepeatBlock(kept);
}

Blocks Candidates(bool ignore_notmove, bool ignore_environment) {
    Blocks candidates = GetBlockAvalible();
    if (ignore_notmove) candidates = Filter_CanMove(candidates);
    if (ignore_environment) candidates = Filter_NotEnvironment(candidates);
    return candidates;
}

}  // namespace

void Init(BlockManager* b) { board = b; }
BlockManager* Board() { return board.Get(); }
const Blocks& All() {
    // Static, so that the returned reference stays valid.
    static const Blocks none;
    return board ? board->blocks() : none;
}

// Measured in block widths, so direct neighbours in a row are 1 apart.
float Distance(const BlockObj& a, const BlockObj& b) {
    return std::hypot(a.place.x - b.place.x, a.place.y - b.place.y) / BlockManager::blockSize().x;
}

// Finds blocks further away than min and at most max block widths. So 0 to 1 gives the neighbours
// without the middle, -1 to 1 includes the middle, and 1 to 2 leaves out the neighbours.
Blocks Around(const BlockObj& middle, std::int32_t min, std::int32_t max) {
    constexpr float rounding = 1e-3f;  // positions have rounding errors
    Blocks found;
    const float size = BlockManager::blockSize().x, least = size * float(min) + rounding, most = size * float(max) + rounding;
    // Squares lose their sign, so negative limits are handled apart: a negative maximum finds
    // nothing, and a negative minimum sets no lower bound.
    if (most < 0) return found;
    for (BlockObj* b : All()) {
        const float x = b->place.x - middle.place.x, y = b->place.y - middle.place.y, square = x * x + y * y;
        if (square <= most * most && (least < 0 || square > least * least)) found.push_back(b);
    }
    return found;
}

// Rounds the distance up to whole rings: 1.73 widths gives 2, and the block itself gives 0. The
// result is -1 if the target is further away than the larger side of the board.
std::int32_t FindIndexRoundOfAround(const BlockObj& begin, const BlockObj& target) {
    const std::int32_t rings = std::max(board->X(), board->Y());
    for (std::int32_t i = 0; i <= rings; ++i)
        if (Distance(begin, target) <= float(i) + 1e-3f) return i;
    return -1;
}

// The shape comes first, then the conditions of the area, which must all hold. An empty blockID
// accepts any kind of block; otherwise a block without data is left out.
Blocks GetBlockTakeActionArea(const AreaData& a, BlockObj& begin, BlockObj& target, const PlayingData* player) {
    return Filter(Shape(a, begin, target, player), [&](const BlockObj& b) {
        const BlockStatusData& status = b.BlockStatusData;
        return !status.isRedZone && (a.blockID.empty() || (b.BlockData() && b.BlockData()->ID == a.blockID)) &&
               (!a.onlyGrass || status.isGrass()) && (!a.ignoreGrass || !status.isGrass()) &&
               (!a.ignoreEv || b.EnvironmentInBlock.GetEnvironmentData().empty()) && (!a.ignoreFlag || !status.isFlagWinner()) &&
               (!a.ignoreBorder || !status.isBorder());
    });
}

Blocks GetBlockTakeActionArea(ActionData& action, BlockObj& begin, BlockObj& target, ActionAreaType type, PlayingData& player) {
    // The blocks are worked out before the event is raised, and the caller returns them from the
    // event afterwards, so hooks can add or remove some.
    const auto fill = [&](auto& e, const AreaData& area) {
        e.playing = &player;
        e.areaData = area;
        e.begin = &begin;
        e.target = &target;
        e.blocks = GetBlockTakeActionArea(area, begin, target, &player);
        e.CallEvent(Core::Call::caster);
    };
    if (type == ActionAreaType::ActionAreaDamage) {
        Core::CoreAction::ActionTargetDir hit(&action);
        fill(hit, action.TargetArea);
        return hit.blocks;
    }
    Core::CoreAction::ActionDir aim(&action);
    fill(aim, action.ActionLenght);
    // Aiming raises a second event, whose hooks see the blocks as the caster hooks left them. The
    // damage area has no such second step.
    aim.CallEvent(Core::Call::calculate);
    return aim.blocks;
}

// Lays evenly spaced points from begin to target, one more than there are rings between them: 3
// rings give points at 0, 1/3, 2/3 and 1. Both ends are then added regardless, so they may appear
// twice.
Blocks Diraction(BlockObj& begin, BlockObj& target) {
    const std::int32_t steps = FindIndexRoundOfAround(begin, target);
    std::vector<engine::Vec2> points;
    for (std::int32_t i = 0; steps > 0 && i <= steps; ++i)
        points.push_back(begin.place + (target.place - begin.place) * (float(i) / float(steps)));
    Blocks line = NearPoints(points);
    line.push_back(&begin);
    line.push_back(&target);
    return line;
}

Blocks Cross(const BlockObj& target, std::int32_t min, std::int32_t max) {
    const engine::Vec2 middle = target.HexPosition;
    Blocks found = Filter(Around(target, min, max), [&](const BlockObj& b) { return std::abs(b.HexPosition.y - middle.y) < 1e-3f; });
    // The row of the target is covered above; this adds the diagonals. Each step k lies k away in
    // y and half of k in x, so k = 2 matches offsets of 1 and 2. Like Around, it leaves out min
    // itself, and it never starts below 1, since 0 would be the target again.
    for (std::int32_t k = std::max(min + 1, 1); k <= max; ++k)
        for (BlockObj* b : All()) {
            const engine::Vec2 away = b->HexPosition - middle;
            if (std::abs(std::abs(away.x) - 0.5f * float(k)) < 1e-3f && std::abs(std::abs(away.y) - float(k)) < 1e-3f) found.push_back(b);
        }
    return found;
}

Blocks Style(const BlockObj& target, std::string_view style) {
    std::vector<engine::Vec2> points = DirectionDiv::Get().findType(style);
    if (points.empty()) {
        engine::LogWarning("DirectionDiv Type Not Found! " + std::string(style));
        return {};
    }
    // The style's points are offsets from the target. They are moved in a local copy, so the table
    // keeps its own.
    for (engine::Vec2& p : points) p = p + target.place;
    return NearPoints(points);
}

// Gives an arc: blocks as far from begin as the target, within `length` of it. For a target 3
// away, these are more than 2 and at most 3 from begin.
Blocks Fore(const BlockObj& begin, const BlockObj& target, std::int32_t length) {
    const std::int32_t ring = FindIndexRoundOfAround(begin, target);
    return ring < 0 ? Blocks() : Filter_Intersection(Around(begin, ring - 1, ring), Around(target, -1, length));
}

Blocks Forward(BlockObj& begin, BlockObj& target, std::int32_t length) {
    Blocks found;
    BlockObj *origin = &begin, *direction = &target;
    for (std::int32_t i = 0; i < length; ++i) {
        const Blocks step = StepForward(*origin, *direction);
        origin = direction;
        // StepForward puts the block beyond first and `focus` last, so the front is the next
        // direction. At the rim the front is `focus` itself, and the walk stays there. Consecutive
        // steps overlap, so blocks can repeat in the result.
        direction = step.front();
        found.insert(found.end(), step.begin(), step.end());
    }
    return found;
}

// A negative round means the room's current one. The search moves inward to a ring with something
// left to break. The innermost ring is returned whole, red zone included, which is why
// GetBlockBorderisAvailableOnly filters once more.
Blocks GetBlockBorder(std::int32_t round) {
    if (!board || All().empty()) return {};
    const std::int32_t r = FirstWhole(round < 0 ? Round() : round);
    return r >= board->Y() - 1 ? Ring(r) : Filter_NotRepeatBlock(Filter_IgnoreRedZone(Ring(r)));
}
Blocks GetBlockBorderisAvailableOnly() { return Filter_IgnoreRedZone(GetBlockBorder()); }
double WholeBorder() {
    if (!board || All().empty()) return 0;
    // Repeats are removed before the red zone is, since both counts must be of distinct blocks.
    // With 3 of 18 in the red zone the result is 15 * 100 / 18, about 83.3.
    const Blocks ring = Filter_NotRepeatBlock(Ring(FirstWhole(Round())));
    return double(Filter_IgnoreRedZone(ring).size()) * 100 / double(ring.size());
}

Blocks GetRandomBorderSystemBrakeBlockRange(std::int32_t maxCount) {
    if (!board || All().empty()) return {};
    // Blocks already due to become red zone are not drawn again.
    Blocks border = Filter(GetBlockBorderisAvailableOnly(), [](const BlockObj& b) { return !b.BlockStatusData.isReadyToRedZone; });
    Shuffle(border);
    border.resize(std::min(border.size(), std::size_t(std::max(maxCount, 0))));
    return border;
}

std::int32_t Round() { return PlayingRoom::BrokenRings.Int(); }
void AdvanceRound() {
    // FirstWhole never returns less than it was given, so the stored ring just moves inward.
    if (board && !All().empty()) PlayingRoom::BrokenRings.Set(FirstWhole(Round()));
}
// With Y() at 5 this becomes true at round 3, as 5 - 3 is below 3.
bool IsMinimunBreakBlock() { return !board || board->Y() - Round() < 3; }
bool IsHaveBlockGrouping() {
    return std::ranges::any_of(GetBlockAvalible(), [](const BlockObj* b) { return !Filter_IgnoreRedZone(Around(*b, 0, 1)).empty(); });
}

Blocks GetBlockOpenFrom(const BlockObj& origin) {
    return Filter(GetBlockAvalible(), [&](const BlockObj& b) { return &b != &origin && b.BlockStatusData.isCanMoveMe(); });
}
Blocks GetBlockAvalibleForWarp(const BlockObj& origin) {
    const Marked border(GetBlockBorder());
    const std::int32_t flag = PlayingRoom::BlockFlagID.Int();
    // Prefers blocks off the rim and without the flag. Failing that, any other block that allows
    // movement will do, and as a last resort any block outside the red zone, the origin included.
    const Blocks open = GetBlockOpenFrom(origin), inner = Filter(open, [&](const BlockObj& b) { return !border.Has(b) && b.ID != flag; });
    if (!inner.empty()) return inner;
    return open.empty() ? GetBlockAvalible() : open;  // on the smallest islands
}

Blocks GetBlockAvalible() { return Filter_IgnoreRedZone(All()); }
Blocks GetBlockCanOpen() { return Filter_CanOpen(All()); }
Blocks OfType(const Blocks& blocks, BlockType type) {
    return Filter(blocks, [type](const BlockObj& b) { return b.BlockStatusData.isType(type); });
}
BlockObj* FindHex(float x, float y) {
    for (BlockObj* b : All())
        if (std::abs(b->HexPosition.x - x) < 1e-3f && std::abs(b->HexPosition.y - y) < 1e-3f) return b;
    return nullptr;
}

std::vector<CharacterObj*> FindCharacterInBlock(const Blocks& blocks) {
    std::vector<CharacterObj*> found;
    for (const BlockObj* b : blocks)
        for (CharacterObj* c : b->Characters())
            if (!c->player().localdata.isDead && std::ranges::count(found, c) == 0) found.push_back(c);
    return found;
}
std::vector<PlayingData*> PlayersOn(const Blocks& blocks) {
    std::vector<PlayingData*> players;
    for (CharacterObj* c : FindCharacterInBlock(blocks)) players.push_back(&c->player());
    return players;
}
bool isHaveCharacterInBlock(const Blocks& blocks) {
    // Unlike FindCharacterInBlock this does not ask whether the player is dead, so any character
    // still on a block counts.
    return std::ranges::any_of(blocks, [](const BlockObj* b) { return !b->Characters().empty(); });
}
bool isHaveBlock(const BlockObj* block, const Blocks& blocks) { return std::ranges::count(blocks, block) > 0; }

Blocks Filter_IgnoreRedZone(const Blocks& blocks) {
    return Filter(blocks, [](const BlockObj& b) { return !b.BlockStatusData.isRedZone; });
}
Blocks Filter_CanOpen(const Blocks& blocks) {
    return Filter(blocks, [](const BlockObj& b) { return b.BlockStatusData.isCanOpen(); });
}
Blocks Filter_CanMove(const Blocks& blocks) {
    return Filter(blocks, [](const BlockObj& b) { return b.BlockStatusData.isCanMoveMe(); });
}
Blocks Filter_NotEnvironment(const Blocks& blocks) {
    // Asks the room's data for the block, whereas ignoreEv in GetBlockTakeActionArea asks
    // EnvironmentInBlock.
    return Filter(blocks, [](const BlockObj& b) { return b.RoomBlockData.Environments.Formula().Count() == 0; });
}
Blocks Filter_NotCharacter(const Blocks& blocks) {
    return Filter(blocks, [](const BlockObj& b) { return b.Characters().empty(); });
}
Blocks Filter_NotBlockEffect(const Blocks& blocks, const std::vector<BlockEffect>& effects) {
    return Filter(blocks, [&](const BlockObj& b) { return !b.BlockStatusData.isHaveBlockAndEvirionmentEffect(effects); });
}
Blocks Filter_NotRepeatBlock(const Blocks& blocks) {
    std::vector<bool> seen(All().size());
    // Keeps the first of each block, and so the order of the list.
    return Filter(blocks, [&](const BlockObj& b) {
        const bool isNew = !seen[std::size_t(b.ID)];
        seen[std::size_t(b.ID)] = true;
        return isNew;
    });
}
Blocks Filter_Intersection(const Blocks& blocks, const Blocks& with) {
    const Marked marked(with);
    return Filter(blocks, [&](const BlockObj& b) { return marked.Has(b); });
}
Blocks Filter_DiCut(const Blocks& blocks, const Blocks& without) {
    const Marked marked(without);
    return Filter(blocks, [&](const BlockObj& b) { return !marked.Has(b); });
}
Blocks Filter_NearestSorting(const BlockObj& near, const Blocks& blocks) {
    Blocks sorted = Filter_NotRepeatBlock(blocks);
    // The sort is stable, so blocks equally far away keep their order.
    std::ranges::stable_sort(sorted, {}, [&](const BlockObj* b) { return Distance(near, *b); });
    return sorted;
}

void Shuffle(Blocks& blocks) {
    for (std::size_t i = 0; i < blocks.size(); ++i)
        std::swap(blocks[i], blocks[std::size_t(engine::RandomWhole(std::int32_t(i), std::int32_t(blocks.size())))]);
}
BlockObj* FindRandomOnceBlockAvalible(bool ignore_notmove, bool ignore_environment) {
    const Blocks one = FindRandomOnceBlocksAvalible(1, ignore_notmove, ignore_environment);
    return engine::AnyOf(one);
}
Blocks FindRandomOnceBlocksAvalible(std::int32_t count, bool ignore_notmove, bool ignore_environment) {
    Blocks candidates = Candidates(ignore_notmove, ignore_environment);
    // When all are wanted they come back unshuffled, in board order.
    if (count >= std::int32_t(candidates.size())) return candidates;
    Shuffle(candidates);
    candidates.resize(std::size_t(std::max(count, 0)));
    return candidates;
}

}  // namespace BlockAreaSystem
