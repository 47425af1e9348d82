// A bare island on which one activity after another happens, without anybody's turn.
//
//     MatchBench match;
//     Island island(match, "crowded");            // or "whole", "shrunk", "flagless"
//     EXPECT_TRUE(island.Happen("gact_6"));       // the shells fall, and the turn goes on
#pragma once
#include "MatchBench.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/GameActivityTurns.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/WinnerObj.h"
#include "match/event/ChooseGround.h"
#include "match/event/RanderCallbackCenter.h"

struct Island {
    MatchBench& match;

    // The arena has to stand before the island can be cleared and changed, so a whole match is
    // opened and brought to its first turn. The plain BattleConsole takes the pilot's place, so
    // nobody walks or plays cards in between. A name that matches none of the cases below, such as
    // "whole", leaves the bare lawn with its flag.
    Island(MatchBench& m, const std::string& board) : match(m) {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        Clear();
        if (board == "shrunk")
            EventRenderManager::ChooseGround::NpcOpenBlock(BlockAreaSystem::GetBlockBorder(0), nullptr,
                                                           Service::Formula("system_call", true), false);
        if (board == "crowded")
            for (BlockObj* b : BlockAreaSystem::All())
                if (!b->BlockStatusData.isFlagWinner())
                    b->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_nat_1"), nullptr, nullptr);
        if (board == "flagless") {
            // Both go, the thing on the block and the room's number of the flag's block, so that
            // Now() counts no flag and reports -1.
            WinnerObj::BlockFlag()->EnvironmentInBlock.OnPlayingDes(*EnvironmentData::FlagWinner());
            PlayingRoom::BlockFlagID.Set(-1);
        }
        match.bench.Run(2);
    }

    // A bare lawn, and the flag.
    static void Clear() {
        for (BlockObj* b : BlockAreaSystem::All()) {
            // Goes through a copy, because Des takes things off the block while the loop runs.
            for (const EnvironmentData* there : std::vector(b->EnvironmentInBlock.GetEnvironmentData()))
                if (there != EnvironmentData::FlagWinner()) EnvironmentManager::Tools::Des(*b, *there);
            b->RoomBlockData.BlockDataID.Set(BlockData::GetBlockData(BlockType::Lawn)->ID);
            b->RoomBlockData.isRedZone.Set(false);
            // Comes last, when the ground and the red zone of the block already have their new
            // values.
            b->OnReturn();
        }
    }

    // It was announced long enough ago, and now a turn ends.
    bool Happen(const std::string& id) {
        // Any turn will do that is later than the longest Duration. A row with a Duration of 3
        // counts as announced in turn 17 and is due in turn 20.
        constexpr std::int32_t turn = 20;
        GameActivityData& row = *GameActivityData::GetActionData(id);
        // This row is the only one handed over, so no other activity mixes with it.
        GameActivityTurns::Init({&row});
        GameActivityManager::Tools::Set(row, turn - row.Duration);
        Service::Formula event;
        GameActivityTurns::OnSendGameActivity(turn, event);
        bool isOver = false;
        // The event is captured after OnSendGameActivity has had it, since the render callback
        // reads gameActivity_run from it.
        const auto render = [event] {
            EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event["gameActivity_run"].SubFormula(), 0);
        };
        GameActivityTurns::OnStartActiveGameActivity(event, turn, render, [&] { isOver = true; });
        match.bench.Run(8);
        // Both are needed: the turn was allowed to go on, and the activity no longer counts as
        // cooling down.
        return isOver && !GameActivityManager::isActiveCoolDown(id);
    }

    struct State {
        std::ptrdiff_t broken, grass, things;
        std::int32_t flag;
    };
    // Sums over the whole island, not block by block: a thing that moves from one block to another
    // changes nothing here.
    static State Now() {
        const Blocks& all = BlockAreaSystem::All();
        std::ptrdiff_t things = 0;
        for (const BlockObj* b : all) things += std::ssize(b->EnvironmentInBlock.GetEnvironmentData());
        return {std::ranges::count_if(all, &BlockObj::isOpenedBlock),
                std::ranges::count_if(all, [](const BlockObj* b) { return b->BlockStatusData.isGrass(); }), things,
                PlayingRoom::BlockFlagID.Int()};
    }
    // Tells what b has more than a, so a loss is negative and an unchanged count is left out. From
    // 0 to 2 broken and from 5 to 4 things reads "2 broken, -1 things".
    static std::string Changes(const State& a, const State& b) {
        std::string changes;
        const auto tell = [&](std::string_view what, std::ptrdiff_t count) {
            if (count) changes += (changes.empty() ? "" : ", ") + std::to_string(count) + ' ' + std::string(what);
        };
        tell("broken", b.broken - a.broken);
        tell("grass", b.grass - a.grass);
        tell("things", b.things - a.things);
        if (a.flag != b.flag) changes += "flag";
        return changes.empty() ? "nothing" : changes;
    }
};
