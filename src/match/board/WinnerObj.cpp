/*
 * Moves the winner's flag in two phases. In the calculate phase one machine picks a block and
 * writes its ID into the event; in the caster phase the receivers of that event store the ID in
 * BlockFlagID and make their boards agree with it. A move starts when a dig begins and no flag
 * stands, or through ChangeFlag, which the host also calls when the flag's block turns into red
 * zone. While BlockFlagID is -1 both phases do nothing.
 */
#include "match/board/WinnerObj.h"

#include "engine/Frame.h"
#include "engine/Random.h"
#include "match/ArenaManager.h"
#include "match/MatchReset.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentObj.h"
#include "match/event/Broadcast.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace WinnerObj {
namespace {

using Type = PlayModeData::WinnerPointStyleType;

constexpr std::string_view hook = "flag-calculate", broadcast = "ChangeFlag";

// The turn in which the host asked for a new place and has no answer yet.
constexpr std::int32_t notAsked = -1;
std::int32_t askedInTurn = notAsked;
const bool isReset = MatchReset::Add([] { askedInTurn = notAsked; });

bool IsPossibleBorn(const BlockObj* block) { return block && !block->BlockStatusData.isRedZone; }

std::vector<EnvironmentObj*> Flags() {
    const EnvironmentData* flag = EnvironmentData::FlagWinner();
    return flag ? EnvironmentObj::FindEnvironmentOnArena(flag->ID) : std::vector<EnvironmentObj*>();
}

// Flags returns its own list, so removing while walking it is fine. With BlockFlagID at -1 every
// flag counts as stray.
void DesStrayFlags() {
    for (const EnvironmentObj* flag : Flags())
        if (flag->block.ID != PlayingRoom::BlockFlagID.Int()) flag->block.EnvironmentInBlock.OnPlayingDes(flag->ev);
}

void OnReSpwanFlag(BlockObj* block) {
    EnvironmentData* flag = EnvironmentData::FlagWinner();
    if (!flag || !IsPossibleBorn(block)) return;
    block->EnvironmentInBlock.OnPlayingAdd(*flag, nullptr, nullptr);
    MatchView::Get().stage->DrawEffect("Eff_light", *block, 3);
}

// At each refresh of its block.
void UpdateHere(const BlockObj& block) {
    if (!ArenaManager::isReady) return;
    if (IsPossibleBorn(&block)) return DesStrayFlags();
    // Asks once a turn, however often the block is refreshed. In turn 7 the first refresh swaps -1
    // for 7 and goes on; the next finds 7 and stops. The broadcast sets it back to -1.
    if (!PlayingSetting::IsHost() ||
        std::exchange(askedInTurn, PlayingRoom::TurnRunningNumber.Int()) == PlayingRoom::TurnRunningNumber.Int())
        return;
    // Put off, because this runs inside a refresh of the very block that would lose its flag. The
    // match may be over by then, so isReady is asked again.
    engine::Post([] {
        if (ArenaManager::isReady) ChangeFlag();
    });
}

Blocks BlocksOf(const Service::Formula& list) {
    Blocks blocks;
    for (const auto& entry : list.GetFormulas(EventKey::blockID))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) blocks.push_back(block);
    return blocks;
}

// A "fixflag" block is taken as it is, without the tests of FindPosition. Otherwise the blocks
// about to break are banned. If no target is found, the event gets no flag entry and Place keeps
// the old position. The entry is added to a copy of the event, so callers rely on copies sharing
// their contents.
void Calculate(Service::Formula event, bool isForced) {
    if (!isForced && !Flags().empty()) return;
    const BlockObj* target =
        event["fixflag"].isHave
            ? BlockObj::GetBlock(event["fixflag"].ValueInt())
            : FindPosition(event[EventKey::brakeblock].isHave ? BlocksOf(event[EventKey::brakeblock].SubFormula()) : Blocks());
    if (target) event.AddFormula(EventKey::flag, Service::Formula(EventKey::to, target->ID));
}

void Place(const Service::Formula& event) {
    if (event[EventKey::flag].isHave && event[EventKey::flag].SubFormula()[EventKey::to].isHave) {
        const std::int32_t to = event[EventKey::flag].SubFormula()[EventKey::to].ValueInt();
        // An ID without a block ends the flag: at -1, OnCalculateReSpwanFlag returns at once from
        // then on.
        PlayingRoom::BlockFlagID.Set(BlockObj::GetBlock(to) ? to : -1);
        if (!IsReborn()) MatchView::Get().console->OpenNotice({.type = NotifType::NotFlagBorn, .seconds = 3});
    }
    // Strays go first, then a flag is added only if its block has none. Placing the same target
    // twice therefore leaves one flag.
    DesStrayFlags();
    if (!FlagObj()) OnReSpwanFlag(BlockFlag());
}

}  // namespace

void InitEvent() {
    TurnBaseManager::customEvent.BeginDig.Add(hook, [](const Service::Formula& event) {
        // Only the host draws, since the choice is random and would differ between machines.
        if (PlayingSetting::IsHost()) OnCalculateReSpwanFlag(Core::Call::calculate, event, false);
    });
    EventRenderManager::Broadcast::Add(std::string(broadcast), ArenaManager::Instant, [](const Service::Formula& event) {
        askedInTurn = notAsked;
        OnCalculateReSpwanFlag(Core::Call::caster, event, true);
    });
}

void Init(EnvironmentObj& flag) {
    flag.onUpdate.Add(hook, [&block = flag.block] { UpdateHere(block); });
}

bool IsReborn() { return PlayingRoom::BlockFlagID.Int() != -1; }
BlockObj* BlockFlag() { return BlockObj::GetBlock(PlayingRoom::BlockFlagID.Int()); }
EnvironmentObj* FlagObj() {
    return BlockFlag() ? BlockFlag()->EnvironmentInBlock.GetParentEnvironmentObj(CallEffect::flagwinner) : nullptr;
}

// -1 leaves the choice to FindPosition. The block is settled before the broadcast, so that all
// receivers place the flag on the same one.
void ChangeFlag(std::int32_t blockID) {
    Service::Formula event;
    if (blockID != -1) event.AddFormula("fixflag", blockID);
    OnCalculateReSpwanFlag(Core::Call::calculate, event, true);
    EventRenderManager::Broadcast::Call(std::string(broadcast), event);
}

Type Style() {
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    return mode ? mode->WinnerPointStyle : Type::FlagNormal;
}

// FlagRandom accepts any walkable block that isn't banned, about to become red zone or under
// unWard. The other styles also leave out the border and the flag's present block. FlagEasy stays
// within 2 blocks of PlayingData::player, and FlagNormal keeps off living players and the blocks
// next to them.
Blocks FindPositionFloor(const Blocks& bans, Type style) {
    using namespace BlockAreaSystem;
    const Blocks firm = Filter(GetBlockCanOpen(), [](const BlockObj& b) { return !b.BlockStatusData.isReadyToRedZone; });
    Blocks floor = Filter_DiCut(Filter_NotBlockEffect(Filter_CanMove(firm), {BlockEffect::unWard}), bans);
    if (style == Type::FlagRandom) return floor;
    std::erase(floor, BlockFlag());
    if (style == Type::FlagEasy && PlayingData::player && PlayingData::player->block())
        floor = Filter_Intersection(floor, Around(*PlayingData::player->block(), -1, 2));
    if (style == Type::FlagNormal)
        for (const PlayingData* player : PlayingData::Ready())
            if (player->playingInfo().isEnable() && player->isAlive() && player->block())
                floor = Filter_DiCut(floor, Around(*player->block(), -1, 1));
    return Filter_DiCut(floor, GetBlockBorder());
}

// Falls back from the mode's style to FlagRandom with the same bans, then to the present block,
// even a banned one, if it is outside the red zone. Null means there is no place at all.
BlockObj* FindPosition(const Blocks& bans) {
    if (BlockObj* block = engine::AnyOf(FindPositionFloor(bans, Style()))) return block;
    if (BlockObj* block = engine::AnyOf(FindPositionFloor(bans, Type::FlagRandom))) return block;
    return IsPossibleBorn(BlockFlag()) ? BlockFlag() : nullptr;
}

void OnCalculateReSpwanFlag(Core::Call phase, Service::Formula event, bool IsForceChange) {
    if (!IsReborn()) return;
    if (phase == Core::Call::calculate) Calculate(event, IsForceChange);
    else Place(event);
}

}  // namespace WinnerObj
