// Whatever fails while a match is shown or calculated costs only that one thing, never the match.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/effects/core/Contexts.h"

namespace {

// Every so often a call fails.
int calls = 0, oneIn = 0;
// All the fakes below share one counter, so which call throws depends on the order of calls in the
// whole match. With oneIn at 37, calls 37, 74, 111 and so on throw; with oneIn at 0 nothing fails
// and the counter stands still.
void MayFail() {
    if (oneIn && ++calls % oneIn == 0) throw std::logic_error("one of many");
}

struct FailingCard : CardLook {
    void Refresh() override { MayFail(); }
    void StartTurn() override { MayFail(); }
    void EndTurn() override { MayFail(); }
    void Dead(bool) override { MayFail(); }
};
struct FailingBlock : BlockLook {
    void SetStyle(const BlockData&, std::int32_t) override { MayFail(); }
    void Break(float, bool) override { MayFail(); }
    void RedAlert(const std::string&, float) override { MayFail(); }
};
struct FailingStage : Stage {
    void Refresh() override { MayFail(); }
    void StopCombat() override { MayFail(); }
    void ShowDeath(BlockObj*) override { MayFail(); }
    void PlaySound(std::string_view) override { MayFail(); }
};
struct FailingPilot : Pilot {
    void Refresh() override { MayFail(); }
    void StartTurn() override { MayFail(); }
    void EndTurn() override { MayFail(); }
    void ShowTurnOf(PlayingData&) override { MayFail(); }
    void Said(std::string_view, const Service::Formula&) override { MayFail(); }
    void Close() override { MayFail(); }
};

template <class Moment> void LetFail(std::function<void(Moment&)>& hook) {
    // The old hook moves into the new one, so the row keeps its own effect. MayFail stands first:
    // when it throws, the wrapped hook is skipped for that event. A row without a hook gets one
    // that does nothing but fail now and then.
    hook = [hook = std::move(hook)](Moment& e) {
        MayFail();
        if (hook) hook(e);
    };
}

TEST(Failures, NeverEndAMatch) {
    MatchBench match;
    auto pilot = std::make_unique<FailingPilot>();
    // The bench's own pilot is replaced here, so the new one needs this callback again. Without it
    // the winner would stay empty and PlayToEnd would run out of time.
    pilot->onGameOver = [&](std::int32_t w) { match.winner = w; };
    MatchView::Get().console = std::move(pilot);
    MatchView::Get().stage = std::make_unique<FailingStage>();
    MatchView::Get().makeCard = [](auto&) { return std::make_unique<FailingCard>(); };
    MatchView::Get().makeBlock = [](auto&) { return std::make_unique<FailingBlock>(); };
    // The rows are wrapped once, before the cases, because a second wrapping would add another
    // MayFail to each call.
    for (EnvironmentData* row : EnvironmentData::EnvironmentDatas.All())
        for (Core* core : {&row->calculate, &row->caster}) {
            LetFail(core->Environment.OnEndturn);
            LetFail(core->Environment.OnStartturn);
            LetFail(core->Environment.OnCheckIn);
        }
    const struct {
        int often;
        std::uint64_t seed;
    } cases[] = {{37, 37}, {101, 101}, {307, 307}, {37, 15}, {37, 51}};  // the last blow and the last flag, in the last two
    for (const auto& [often, seed] : cases) {
        match.Open("mode_ffa", 4, seed);
        match.FirstTurn();
        // Opening and the first turn run while oneIn is still 0. The count starts here, so each
        // case begins at call one.
        calls = 0;
        oneIn = often;
        EXPECT_TRUE(match.PlayToEnd()) << "one in " << often << ", stops at " << MatchBench::Note();
        oneIn = 0;
        match.Leave();
    }
}

}  // namespace
