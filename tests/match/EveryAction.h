// Plays every action once for the local player and once for a bot, each time on another kind of ground: whatever it
// shows, it ends in time, most of it soon, and everybody stands where the rules have them.
#pragma once
#include <gmock/gmock.h>

#include <cstdio>
#include <cstdlib>

#include "engine/Time.h"
#include "match/MatchBench.h"
#include "match/bots/BotSystem.h"
#include "match/event/TakeAction.h"

// Stops the running turn and the bots first, so that only the actions it starts itself are under
// way. The MatchBench is held by reference and must outlive it.
class EveryAction {
public:
    explicit EveryAction(MatchBench& m) : match(m) {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        match.Turn().OnStopTurn();
        BotSystem::OnGameOverStopBot();
    }

    void Play(double longest) {
        std::size_t number = 0, slow = 0;
        for (ActionData* action : ActionData::ActionDatas.All())
            for (PlayingData* player : {PlayingData::player.get(), PlayingData::Ready().back()}) {
                SCOPED_TRACE(action->ID + (player->isBot() ? " by a bot" : ""));
                // The ground moves on with each play, even one skipped for lack of a target. With
                // two players to an action, the first action gets lawn and grass, the second pond
                // and sand.
                BlockObj* target = Prepare(*action, *player, grounds[number++ % std::size(grounds)]);
                if (!target) continue;
                const Service::Formula event = EventRenderManager::TakeAction::Calculate(*player, *action, *target);
                const double begin = engine::GameTime();
                EventRenderManager::TakeAction::Callback(player, event, -1);
                // Looks every 0.05 s whether the action is over and gives up after `longest`, so
                // one that hangs fails here instead of stopping the run.
                EXPECT_TRUE(match.bench.RunUntil([] { return !EventRenderManager::TakeAction::IsPlaying(); }, longest, 0.05))
                    << "it doesn't end";
                const double seconds = engine::GameTime() - begin;
                if (std::getenv("TIMES")) std::printf("%5.2f s  %s\n", seconds, action->ID.c_str());
                slow += seconds > 3;
                match.bench.Run(1.5);  // players who are still walking arrive
                EXPECT_FALSE(player->character()->IsTakeActioning() || player->character()->IsWalking());
                ExpectEverybodyInPlace();
            }
        // Fewer than a quarter may take over 3 s: of 200 plays, at most 49. Skipped plays count in
        // `number` too.
        EXPECT_LT(slow * 4, number) << "too many make everybody wait; TIMES=1 tells which";
    }

private:
    static constexpr const char* grounds[] = {"block_lawn", "block_grass", "block_pond", "block_sand", "block_quicksand", "block_smoke"};

    // Resets everybody, so damage and buffs from earlier actions don't pile up, then picks a block
    // in reach. Returns null if the action reaches none.
    BlockObj* Prepare(ActionData& action, PlayingData& player, const std::string& ground) {
        for (PlayingData* each : PlayingData::Ready()) {
            each->stateData->ResetState();
            each->buffs()->OnUpdate();
        }
        const Blocks reach =
            BlockAreaSystem::GetBlockTakeActionArea(action, *player.block(), *player.block(), ActionAreaType::ActionAreaTarget, player);
        const auto taken = std::ranges::find_if(reach, [&](const BlockObj* b) { return !b->Characters().empty(); });
        // A block with somebody on it comes first, so that the action has a player to affect;
        // otherwise the first in reach will do.
        BlockObj* target = taken != reach.end() ? *taken : reach.empty() ? nullptr : reach.front();
        if (!target) return nullptr;
        target->RoomBlockData.BlockDataID.Set(ground);
        target->OnUpdate();
        return target;
    }

    // Searches all blocks for each player, not just the player's own, so a character left behind
    // on a second block fails as surely as one that is missing.
    static void ExpectEverybodyInPlace() {
        for (const PlayingData* player : PlayingData::Ready()) {
            std::vector<std::int32_t> places;
            for (const BlockObj* block : BlockAreaSystem::All())
                if (block->FindCharacter(*player)) places.push_back(block->ID);
            EXPECT_THAT(places, testing::ElementsAre(player->block()->ID)) << player->userName();
        }
    }

    MatchBench& match;
};
