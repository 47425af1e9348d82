// What the rules of a match cost, with six players on the largest island.
// Wanted: under 0.3 ms to decide an action, under 1 ms for the widest volley, under 50 µs to give somebody a buff, and half
// a microsecond for an event to which no buff reacts. A bot chooses in under 2 ms; an event is applied, with everything
// refreshed, in under 1 ms, the blocks alone in 0.2 ms; an area takes under 20 µs.
#include <benchmark/benchmark.h>

#include <ctime>

#include "app/Game.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/Window.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/bots/BotAction.h"
#include "match/bots/BotData.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/core/Contexts.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/TakeAction.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"
#include "preview/MatchPage.h"

namespace {

// Times the rules of a match and then its drawing, all on one played match that Open sets up once
// and every benchmark shares. What a benchmark changes therefore stays for those after it. The
// rule benchmarks call one piece of match logic in a loop; the drawing ones open a picture through
// OpenView and collect frame times in Frames. Open has to come first in each, as the players and
// blocks don't exist before it.
PlayingData& Open() {
    static const bool isOpen = [] {
        Game::StartModules(PROJECT_FOLDER "/build/content");
        engine::AddScene("match", [] { preview::OpenPlayedMatch("snow_2", 6); });
        engine::LoadScene("match");
        // Gives the match at most 4000 frames, or 200 seconds of game time, to show its players.
        for (int i = 0; i < 4000 && !PlayerDisplayObj::displayActive; ++i) engine::RunFrame(0.05);
        const Blocks middle = BlockAreaSystem::Around(*BlockAreaSystem::All()[BlockAreaSystem::All().size() / 2], -1, 1);
        for (PlayingData* player : PlayingData::Ready()) {  // all of them close together
            // The seat serves as an index, so there must be more blocks around the middle than the
            // highest seat number.
            player->stateData->BlockPosition.Set(middle[std::size_t(player->userSeat())]->ID);
            player->character()->OnReturn();
        }
        return true;
    }();
    (void)isOpen;
    return *PlayingData::player;
}

void Decide(benchmark::State& state, const char* id) {
    PlayingData& me = Open();
    ActionData& action = *ActionData::GetActionData(id);
    BlockObj& target = *BlockAreaSystem::Around(*me.block(), 0, 1).front();
    // The result is dropped here; DrawVolley hands the same kind of result to Callback to play it.
    for (auto _ : state) benchmark::DoNotOptimize(EventRenderManager::TakeAction::Calculate(me, action, target));
    // One more calculation after the timing, for the size of the result.
    state.counters["results"] = double(EventRenderManager::TakeAction::Calculate(me, action, target).Count());
}
BENCHMARK_CAPTURE(Decide, grenade, "act_1")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Decide, cluster_bomb, "act_2")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Decide, volley, "act_100")->Unit(benchmark::kMicrosecond);

void GiveBuff(benchmark::State& state) {
    PlayingData& me = Open();
    BuffData& buff = *BuffData::Find(BuffEffect::hunt);
    // The same player gets the same buff each round, so nearly all rounds measure giving it to
    // somebody who was given it before.
    for (auto _ : state) me.buffs()->AddBuff(buff, nullptr);
}
BENCHMARK(GiveBuff)->Unit(benchmark::kMicrosecond);

void AskNobody(benchmark::State& state) {
    PlayingData& me = Open();
    for (auto _ : state) {
        // Made inside the loop, so its construction is part of the time.
        Core::CoreBuff::Endturn e(&me);
        e.CallEvent(Core::Call::calculate);
    }
}
BENCHMARK(AskNobody)->Unit(benchmark::kNanosecond);

void BotChoice(benchmark::State& state) {
    Open();
    // The loop doesn't stop at a match, so this ends up as the last living bot, or null if there
    // is none.
    PlayingData* bot = nullptr;
    for (PlayingData* player : PlayingData::Ready())
        if (player->isBot() && player->isAlive()) bot = player;
    if (!bot) return state.SkipWithError("no bot is left");
    bot->stateData->CountOfTurnRound.Set(3);  // in the first rounds they only walk
    for (auto _ : state) benchmark::DoNotOptimize(BotAction::OnTakeAction(*bot->localdata.botData));
}
BENCHMARK(BotChoice)->Unit(benchmark::kMicrosecond);

void ApplyEvent(benchmark::State& state) {
    Open();
    for (auto _ : state) {
        // A new event each round, so building it counts along with applying it.
        Service::Formula event("blockID", 3);
        event.AddFormula("update", true).SetTag("eventData");
        EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, event, -1);
    }
}
BENCHMARK(ApplyEvent)->Unit(benchmark::kMicrosecond);

void RefreshBoard(benchmark::State& state) {
    Open();
    for (auto _ : state)
        for (BlockObj* block : BlockAreaSystem::All()) block->OnUpdate();
}
BENCHMARK(RefreshBoard)->Unit(benchmark::kMicrosecond);

void Area(benchmark::State& state, std::string_view shape) {
    Open();
    // The shape is read from its text once, before the timing, so that the search for blocks is
    // measured alone.
    const AreaData area(Service::Formula::TextSetup(shape));
    // Needs a board of at least six blocks, with a neighbour for the sixth.
    BlockObj &middle = *BlockAreaSystem::All()[5], &beside = *BlockAreaSystem::Around(middle, 0, 1).front();
    for (auto _ : state) benchmark::DoNotOptimize(BlockAreaSystem::GetBlockTakeActionArea(area, middle, beside, PlayingData::player.get()));
}
BENCHMARK_CAPTURE(Area, around, "area:'around',min:-1,max:3")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Area, forward, "area:'forward',length:4")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Area, cross, "area:'cross',min:0,max:3")->Unit(benchmark::kMicrosecond);

void ReadRoomFormula(benchmark::State& state) {
    const PlayingData& me = Open();
    for (auto _ : state) benchmark::DoNotOptimize(me.stateData->Hp.CountPoint());
}
BENCHMARK(ReadRoomFormula)->Unit(benchmark::kNanosecond);

// Milliseconds of the average and the longest frame, as on eight free cores: other work on the machine doesn't count.
struct Frames {
    double worst = 0, sum = 0;
    int count = 0;

    void Run() {
        // Reads both clocks before the frame: the thread's own time, and that of all threads in
        // the process together.
        const double own = Spent(CLOCK_THREAD_CPUTIME_ID), all = Spent(CLOCK_PROCESS_CPUTIME_ID);
        engine::RunFrame(0.033);
        // The process clock includes this thread, so its share is taken off to leave the work of
        // the others.
        const double mine = Spent(CLOCK_THREAD_CPUTIME_ID) - own, drawing = Spent(CLOCK_PROCESS_CPUTIME_ID) - all - mine;
        // Treats the other threads' work as spread evenly over eight cores: 10 ms here and 80 ms
        // elsewhere count as 10 + 80 / 8 = 20 ms.
        const double spent = mine + drawing / 8;
        worst = std::max(worst, spent);
        sum += spent;
        ++count;
    }
    // Divides by the number of frames, so at least one Run has to come before it.
    void Tell(benchmark::State& state) const {
        state.counters["usual ms"] = sum / count;
        state.counters["worst ms"] = worst;
    }
    static double Spent(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    }
};

// Call after Open. On false there is no picture, and the callers skip their benchmark.
bool OpenView() {
    if (!engine::OpenPicture(1280, 720)) return false;
    engine::SetQuality(1);
    for (int i = 0; i < 3; ++i) engine::RunFrame(0.033);  // a new picture compiles its shaders first
    return true;
}

// The same volley, drawn again and again. Wanted: at most 33 ms at normal quality on the software renderer.
void DrawVolley(benchmark::State& state) {
    PlayingData& me = Open();
    if (!OpenView()) return state.SkipWithError("nothing can be drawn here");
    ActionData& action = *ActionData::GetActionData("act_2");
    BlockObj& target = *BlockAreaSystem::Around(*me.block(), 0, 2).front();
    Frames frames;
    for (auto _ : state) {
        // One iteration is one frame, not one volley: a new volley starts when the last has
        // finished playing.
        if (!EventRenderManager::TakeAction::IsPlaying()) {
            // Resets the players first, so that the effects of earlier volleys on their state
            // don't add up.
            for (PlayingData* player : PlayingData::Ready()) player->stateData->ResetState();
            // Deciding and starting a volley lies outside frames.Run, so it shows in the
            // benchmark's own time but not in the usual and worst frame.
            EventRenderManager::TakeAction::Callback(&me, EventRenderManager::TakeAction::Calculate(me, action, target), -1);
        }
        frames.Run();
    }
    frames.Tell(state);
}
BENCHMARK(DrawVolley)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

// The same among four statues and two fires.
void DrawTricks(benchmark::State& state) {
    const PlayingData& me = Open();
    // Keeps the blocks near the player that hold neither a character nor an environment.
    Blocks free = BlockAreaSystem::Filter_NotEnvironment(BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::Around(*me.block(), 1, 4)));
    // Each call uses up the last free block, so the six calls below need six of them.
    const auto lay = [&](const char* id, std::size_t maker) {
        free.back()->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData(id), PlayingData::Ready()[maker], nullptr);
        free.pop_back();
    };
    for (std::size_t maker = 0; maker < 4; ++maker) lay("env_act_11", maker);
    for (std::size_t maker = 0; maker < 2; ++maker) lay("env_act_1", maker);
    // The things laid stay on the board while the volley is drawn.
    DrawVolley(state);
}
BENCHMARK(DrawTricks)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(2);

// Rain, six air strikes and smoke at once. Wanted: the same.
void DrawStorm(benchmark::State& state) {
    Open();
    if (!OpenView()) return state.SkipWithError("nothing can be drawn here");
    Stage& stage = *MatchView::Get().stage;
    stage.StartRain("rain");
    const Blocks blocks = BlockAreaSystem::GetBlockAvalible();
    // Steps of seven spread the choice over the board. With 91 blocks, i from 0 to 5 gives 3, 10,
    // 17, 24, 31 and 38, and 6 to 11 gives 45 to 80, so smoke and strikes don't share a block.
    const auto nth = [&](std::size_t i) { return blocks[(i * 7 + 3) % blocks.size()]; };
    for (std::size_t i = 0; i < 6; ++i)
        nth(i)->EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_act_7"), nullptr, nullptr);
    Frames frames;
    for (auto _ : state) {
        // Strikes start on the first frame and again every 60 frames, about two seconds of game
        // time.
        if (frames.count % 60 == 0)
            for (std::size_t i = 6; i < 12; ++i) stage.ShowAction({.model = "plane", .under = nth(i)}, [] {});
        frames.Run();
    }
    frames.Tell(state);
    // The match is shared, so the rain has to end here or it would go on in later frames.
    stage.StopRain();
}
// Twice the time of the other drawings: at 33 ms a frame, about 120 frames, enough for more than
// one round of strikes.
BENCHMARK(DrawStorm)->Unit(benchmark::kMillisecond)->UseRealTime()->MinTime(4);

}  // namespace

BENCHMARK_MAIN();
