/*
 * Lets running festivals change matches through three hooks that Start sets: one places things on
 * a new map, one adds drops to an opened block, one swaps the choice of maps. Each hook asks for
 * the current festivals of its own type at the moment it is called, so nothing about them is
 * stored here. The two hooks inside a match also respect a festival's launch types; the choice of
 * maps and the chest do not.
 */
#include "screens/progression/festivals/FestivalManager.h"

#include "engine/Random.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BlockData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/FestivalData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/HostSetup.h"
#include "match/effects/ArenaReward.h"
#include "match/player/PlayingData.h"

using Festival::FestivalData;
using EventType = FestivalData::EventType;

namespace {

using Festivals = std::vector<const FestivalData*>;

Festivals Current(EventType type) {
    Festivals found = FestivalData::GetCurrentFestivals();
    std::erase_if(found, [&](const FestivalData* festival) { return festival->m_EventType != type; });
    return found;
}

bool IsLesson(const PlayModeData* mode) { return mode && mode->ID == "mode_train"; }

// Festivals that affect this match.
Festivals InMatch(EventType type) {
    // During the lesson no festival is returned, so both hooks that ask here do nothing.
    if (IsLesson(PlayModeData::CurrentPlayModeData())) return {};
    Festivals found = Current(type);
    std::erase_if(found, [](const FestivalData* festival) {
        const auto& types = festival->InGameLaunchTypes;
        // An empty list of launch types means that the festival holds for all of them.
        return !types.empty() && !std::ranges::count(types, PlayingRoom::Info::LaunchType());
    });
    return found;
}

// Empty blocks that can be walked on: not at the shore, which breaks off first, nor beside a player or at the flag. The blocks have
// no contents yet, so this reads what the room says about them.
Blocks FindFreeBlocks() {
    Blocks free = BlockAreaSystem::Filter(BlockAreaSystem::All(), [](const BlockObj& block) {
        const BlockData* data = BlockData::GetBlockData(block.RoomBlockData.BlockDataID.Text());
        const bool isGround = data && data->BlockType != BlockType::Empty && data->BlockType != BlockType::Rock;
        return isGround && block.EnvironmentInBlock.GetEnvironmentData().empty() && block.ID != PlayingRoom::BlockFlagID.Int();
    });
    free = BlockAreaSystem::Filter_DiCut(free, BlockAreaSystem::GetBlockBorder());
    for (const PlayingData* player : PlayingData::Ready())
        if (const BlockObj* home = player->stateData->Block())
            free = BlockAreaSystem::Filter_DiCut(free, BlockAreaSystem::Around(*home, -1, 1));
    return free;
}

void OnMapGenerate() {
    for (const FestivalData* festival : InMatch(EventType::environment_reward)) {
        EnvironmentData* thing = EnvironmentData::GetEnvironmentData(festival->Config.environmentID);
        // An unknown environment ID leaves the list empty, so the loop below doesn't run and Add
        // never receives a null thing.
        Blocks free = thing ? FindFreeBlocks() : Blocks();
        // The first thing is placed whatever the maximum says: 0 and 1 both give one, 3 gives up
        // to three. It ends early when no free block is left.
        for (std::int32_t placed = 0; !free.empty() && (placed == 0 || placed < festival->Config.environmentMax); ++placed) {
            BlockObj* block = engine::AnyOf(free);
            EnvironmentManager::Tools::Add(*block, thing, nullptr, nullptr);
            // Blocks around the new thing leave the list, which keeps the next one at a distance
            // and makes the free blocks run out sooner on a small island.
            free = BlockAreaSystem::Filter_DiCut(free, BlockAreaSystem::Around(*block, -1, 2));
        }
    }
}

void OnOpenBlockReward(const BlockObj& block, ArenaReward::Drops& drops) {
    for (const FestivalData* festival : InMatch(EventType::dig_bonus)) {
        const auto& finds = festival->Config.itemDrops;
        // An empty list has to be skipped, because the index chosen below is used on it directly.
        if (finds.empty() || !std::ranges::count(festival->Config.blockIDs, block.RoomBlockData.BlockDataID.Text())) continue;
        std::vector<double> weights;
        // The weights keep the order of the finds, so that the index drawn from them fits both.
        for (const auto& find : finds) weights.push_back(find.chance);
        // An ID without an action adds no drop. Otherwise the find is added to what the block
        // already gives, and several festivals can each add one.
        if (ActionData* action = ActionData::GetActionData(finds[CakeRandom::ChooseRandomIndex(weights)].actionID))
            drops.push_back({.itemType = ItemDrop::ItemData::ItemType::action, .action = action});
    }
}

void OnSelectMaps(PlayModeData::Maps& maps, const PlayModeData& mode) {
    if (IsLesson(&mode)) return;
    for (const FestivalData* festival : Current(EventType::selectmap)) {
        if (engine::RandomWhole(0, 100) >= festival->Config.chance) continue;
        PlayModeData::Maps festive;  // a mode without any of them keeps its own
        const auto all = mode.MapDisplayDatas();
        // The festival's IDs are looked up among the mode's own maps, so it can narrow the choice
        // but not bring in a map the mode lacks.
        for (const std::string& id : festival->Config.maps)
            if (const auto found = std::ranges::find(all, id, &MapDisplayData::ID); found != all.end()) festive.push_back(*found);
        // This replaces the list as a whole: if two festivals apply, the later one decides.
        if (!festive.empty()) maps = std::move(festive);
    }
}

}  // namespace

void FestivalManager::Start() {
    HostSetup::onMapGenerate = OnMapGenerate;
    ArenaReward::onOpenBlockReward = OnOpenBlockReward;
    PlayModeData::onSelectMaps = OnSelectMaps;
}

void FestivalManager::OnChestList(const std::vector<engine::Ref<ChestObj>>& chests) {
    // With several such festivals, the last one that names a gachaID sets the chest. The list may
    // be empty, and back() must not be called then.
    for (const FestivalData* festival : Current(EventType::environment_reward))
        if (!chests.empty() && !festival->Config.gachaID.empty()) chests.back()->Id = festival->Config.gachaID;
}
