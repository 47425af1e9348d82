// Air strikes, shells, quakes, rain, gifts from the sky, a flag that moves on.
//
// The host decides inside the event that ends the turn, and writes the results into "gameActivity_run" there. Every client
// shows a warning on the blocks, then what happens.
#include <algorithm>

#include "engine/Random.h"
#include "match/activity/GameActivityManager.h"
#include "match/activity/StartActivities.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/WinnerObj.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/EventService.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

using ActionDataManager::After;
using namespace GameActivityManager;
using Activity = Core::CoreGameActivity;

namespace {

using namespace EventService::CreateEvent;

constexpr float alert = 2.5f;  // seconds of warning

// OnSendGameActivity adds this record before it raises the calculate event, so the hooks can count
// on it. They add to the returned formula without writing it back, which relies on it sharing its
// contents with the event.
Service::Formula Run(const Service::Formula& event) { return event[EventKey::GameActivity::gameActivity_run].SubFormula(); }

// All IDs go under the same key, so the list holds one entry per block and has to be read with
// GetFormulas, as BlocksOf does. The list is passed by value and still filled for the caller,
// again because copies share their contents.
void Name(Service::Formula list, const Blocks& blocks) {
    for (const BlockObj* block : blocks) list.AddFormula(EventKey::blockID, block->ID);
}
// An ID for which this client finds no block is skipped, so the result can be shorter than the
// list.
Blocks BlocksOf(const Service::Formula& list) {
    Blocks blocks;
    for (const auto& entry : list.GetFormulas(EventKey::blockID))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) blocks.push_back(block);
    return blocks;
}

// Picks at random by shuffling its own copy and cutting it off. The count comes from a table as a
// double: 2.7 gives 2 blocks, a negative count gives none, and 8 out of 5 blocks gives all 5.
Blocks Some(Blocks blocks, double count) {
    BlockAreaSystem::Shuffle(blocks);
    blocks.resize(std::min(blocks.size(), std::size_t(std::max(count, 0.))));
    return blocks;
}

// The blocks blink red, with one sound for all of them. Without blocks, `then` runs at once.
void Warn(const GameActivityData& row, const Blocks& blocks, std::function<void()> then) {
    for (BlockObj* block : blocks) block->look->RedAlert(block == blocks.front() ? row.Type : std::string(), alert);
    if (blocks.empty()) then();
    else After(alert, std::move(then));
}

// Blocks that developers can set for the next time.
void Name4Blocks(GameActivityData& row) {
    for (const char* name : {"block1", "block2", "block3", "block4"}) row.debug.Formula.AddFormula(name, -1);
}
Blocks DebugBlocks(GameActivityData& row) {
    Blocks blocks;
    // Reading the flag also clears it, so the blocks that were set serve for one activity. An
    // empty result tells the hooks to choose at random.
    if (std::exchange(row.debug.isDebug, false))
        for (const auto& entry : row.debug.Formula.GetFormulaDatas())
            if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) blocks.push_back(block);
    return blocks;
}

// ---- planes strike the rim, after the turn has moved on

void Strike(const std::string& model, BlockObj& block) {
    // Runs when the plane's action reports its landing. The host alone opens the block, and asks
    // isCanOpen again because the block may have changed since it was chosen. The block is held by
    // reference and must still exist then.
    const auto open = [&block] {
        if (PlayingSetting::IsHost() && block.BlockStatusData.isCanOpen())
            EventRenderManager::ChooseGround::NpcOpenBlock({&block}, nullptr, {}, true);
    };
    MatchView::Get().stage->ShowAction({.model = model, .under = &block, .landed = open}, [] {});
}

void deadarea(GameActivityData& row) {
    Name4Blocks(row);
    // The choice is stored under a key of its own, and just when there is something to strike.
    // That is why the caster hook tests isHave before it reads the list.
    row.calculate.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        Blocks struck = DebugBlocks(*row);
        if (struck.empty())
            struck = Some(BlockAreaSystem::Filter_NotRepeatBlock(BlockAreaSystem::Filter_CanOpen(BlockAreaSystem::GetBlockBorder())),
                          row->Formula()["maxCount"].Value);
        Service::Formula list;
        Name(list, struck);
        if (!struck.empty()) e.formula.AddFormula("deadarea", list);
    };
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        const Blocks struck = e.formula["deadarea"].isHave ? BlocksOf(e.formula["deadarea"].SubFormula()) : Blocks();
        Warn(*row, struck, [row, struck, done = e.Hold()] {
            constexpr float apart = 0.3f;  // seconds between planes
            // The hold is released before the first plane starts, so the turn does not wait for
            // the strikes. Three blocks are struck by planes starting 0, 0.3 and 0.6 seconds
            // later.
            done();
            for (std::size_t i = 0; i < struck.size(); ++i)
                After(apart * float(i), [row, block = struck[i]] { Strike(row->Formula()["model"].Text, *block); });
        });
    };
}

// ---- a cannon shells blocks where nobody stands

// The results of a shell are applied when it lands.
void Land(const Service::Formula& run, const BlockObj& block) {
    // The event carries the results for all shelled blocks, so those of this block are picked out
    // and applied alone. Records without a block argument are left out, whatever number reading it
    // would give.
    Service::Formula left;
    for (const auto& record : run.GetTag(EventKey::eventData))
        if (record->GetArg(EventKey::blockID).Int() == block.ID && record->isHaveArg(EventKey::blockID)) left.AddFormula(record);
    EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, left, -1);
}

void canonbomb(GameActivityData& row) {
    Name4Blocks(row);
    row.calculate.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        Blocks shelled = DebugBlocks(*row);
        if (shelled.empty())
            shelled = Some(BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::GetBlockAvalible()), row->Formula()["maxCount"].Value);
        // If the table names no known environment this is null, and the shells leave nothing
        // behind.
        EnvironmentData* left = EnvironmentData::GetEnvironmentData(row->Formula()["genEnvironment"].Text);
        Service::Formula run = Run(e.formula);
        Name(run, shelled);
        for (BlockObj* block : shelled) {
            // Blocks drawn at random have no characters on them, so hits arise here just for
            // blocks set by a developer.
            for (PlayingData* hit : BlockAreaSystem::PlayersOn({block})) run.AddFormula(Hit(nullptr, *hit, row->GActID(), 1));
            if (left && block->BlockStatusData.isCanOpen()) run.AddFormula(EnvironmentsAdd(nullptr, *left, *block));
        }
    };
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        const Service::Formula run = Run(e.formula);
        Warn(*row, BlocksOf(run), [row, run, done = e.Hold()] {
            const Blocks shelled = BlocksOf(run);
            if (shelled.empty()) return done();
            // The hold is handed on to the barrage, which has to call it when it is over. With no
            // blocks there is no barrage to do so, hence the direct call above.
            MatchView::Get().stage->Barrage(row->Formula()["model"].Text, shelled, [run](BlockObj& block) { Land(run, block); }, done);
        });
    };
}

// ---- the ground shakes

void earthquake(GameActivityData& row) {
    // Shakes a ring around one random block; min and max are distances in block widths, as in
    // BlockAreaSystem::Around. Red zone blocks are dropped, and players on what remains are hit.
    // Without a free block nothing is written, and the clients then play no quake.
    row.calculate.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        const Blocks centre = Some(BlockAreaSystem::GetBlockAvalible(), 1);
        if (centre.empty()) return;
        const Blocks area = BlockAreaSystem::Filter_IgnoreRedZone(
            BlockAreaSystem::Around(*centre.front(), row->Formula()["min"].ValueInt(), row->Formula()["max"].ValueInt()));
        Service::Formula run = Run(e.formula);
        Name(run, area);
        for (PlayingData* hit : BlockAreaSystem::PlayersOn(area)) run.AddFormula(Hit(nullptr, *hit, row->GActID(), 0));
    };
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        const Blocks area = BlocksOf(Run(e.formula));
        // The hold is released as soon as the shaking has been started, not when it has ended.
        Warn(*row, area, [area, done = e.Hold()] {
            if (!area.empty()) MatchView::Get().stage->PlaySound("sfx_earthquake");
            for (BlockObj* block : area) block->look->Sheck(0.5f);
            done();
        });
    };
}

// ---- it rains while it counts down; then the grass comes back

void rain(GameActivityData& row) {
    // Rain can end in two ways, and both share this function: "over" is called by
    // GameActivityTurns once the announcement is gone from the room, and the game-over listener
    // covers a match that ends during the countdown, when no further turn would call "over".
    const auto stop = [] { MatchView::Get().stage->StopRain(); };
    row.caster.GameActivity.OnStartCoolDown = [row = &row, stop](Activity::StartCoolDown&) {
        MatchView::Get().stage->StartRain(row->Formula()["model"].Text);
        TurnBaseManager::customEvent.GameOver.Add("stoprain", true, stop);
    };
    row.addfunc("over", [stop](const std::any&) {
        stop();
        return std::any();
    });
    // Draws from lawn blocks outside the red zone. The rain itself began with the countdown, so
    // this hook just settles where grass returns.
    row.calculate.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        Name(Run(e.formula),
             Some(BlockAreaSystem::OfType(BlockAreaSystem::GetBlockAvalible(), BlockType::Lawn), row->Formula()["maxCount"].Value));
    };
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        const Blocks growing = BlocksOf(Run(e.formula));
        Warn(*row, growing, EventOrder::Until([growing] {
                 for (BlockObj* block : growing) block->onCutGrass(BlockObj::CutType::RegenToGrass);
             }));
    };
}

// ---- something comes down on to a free block: boxes, flowers

void Drop(GameActivityData& row) {
    // Serves several effects, which differ by the environmentID in their rows. The block must
    // allow movement and have no environment yet; if there is none, or the environment is unknown,
    // no record is added.
    row.calculate.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        EnvironmentData* dropped = EnvironmentData::GetEnvironmentData(row->Formula()["environmentID"].Text);
        BlockObj* block = BlockAreaSystem::FindRandomOnceBlockAvalible(true, true);
        if (dropped && block) Run(e.formula).AddFormula(EnvironmentsAdd(PlayingData::player.get(), *dropped, *block));
    };
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        // The block is read back from the environment record itself. If the host added none, the
        // block stays null and Warn releases the hold at once.
        const auto record = Run(e.formula).GetFormula(EventKey::Header::environment);
        BlockObj* block = record->isHaveArg(EventKey::blockID) ? BlockObj::GetBlock(record->GetArg(EventKey::blockID).Int()) : nullptr;
        Warn(*row, block ? Blocks{block} : Blocks(), e.Hold());
    };
}

// Needs no calculate hook, since nothing is decided in advance. Clients warn on the block that has
// the flag now, and after the warning the host alone moves it; without a flag the hold is released
// straight away.
void changeflag(GameActivityData& row) {
    row.caster.GameActivity.OnCreating = [row = &row](Activity::Creating& e) {
        BlockObj* flag = WinnerObj::BlockFlag();
        Warn(*row, flag ? Blocks{flag} : Blocks(), [flag, done = e.Hold()] {
            if (flag && PlayingSetting::IsHost()) WinnerObj::ChangeFlag();
            done();
        });
    };
}

}  // namespace

void StartActivities() {
    AddBinder(GActEffect::deadarea, deadarea);
    AddBinder(GActEffect::canonbomb, canonbomb);
    AddBinder(GActEffect::earthquake, earthquake);
    AddBinder(GActEffect::rainy, rain);
    for (const GActEffect effect : {GActEffect::airdrop, GActEffect::sunflower, GActEffect::moonflower}) AddBinder(effect, Drop);
    AddBinder(GActEffect::changeflag, changeflag);
}
