// Heads: players on the target are hit, and with luck those beside them, too. Tails: a hit without damage.
#include <algorithm>

#include "engine/Random.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// Starts from 0, so a result other than 0 can come only from the passive.
bool IsLucky(PassiveAbility passive, const PlayingData& player) { return PassiveManager::Calculate(passive, 0, player) != 0; }

// The target first.
Blocks Struck(BlockObj& target, bool isSpread) {
    Blocks blocks{&target};
    if (!isSpread) return blocks;
    // Shuffled and then cut, which leaves a random choice of neighbours. The smaller of the two
    // numbers is taken because resize would otherwise fill up with null blocks: with 4 neighbours,
    // a draw of 5 keeps 4 and a draw of 2 keeps 2.
    Blocks near = BlockAreaSystem::Around(target, 0, 1);
    BlockAreaSystem::Shuffle(near);
    near.resize(std::min(near.size(), std::size_t(engine::RandomWhole(0, 6))));
    blocks.insert(blocks.end(), near.begin(), near.end());
    return blocks;
}

// Settles the whole flip in the event, which ShowSide later plays back without drawing again.
void Flip(const ActionData& row, Core::CoreAction::Creating& e) {
    const std::string_view tag = core::NameOf(row.ActionType);
    // A draw of 51 wins and 50 loses. Spread is asked only after a win, while Sunshine is asked,
    // and recorded, either way.
    const bool isWon = engine::RandomWhole(0, 100) > 50, isSunshine = IsLucky(PassiveAbility::Sunshine, *e.playing),
               isSpread = isWon && IsLucky(PassiveAbility::Spread, *e.playing);
    e.formula.AddFormula("iswon", isWon).SetTag(tag);
    e.formula.AddFormula("issunshine", isSunshine).SetTag(tag);
    const Blocks blocks = Struck(*e.target, isSpread);
    if (isWon) {
        e.formula.AddFormula("isspread", isSpread).SetTag(tag);
        // Stores the struck blocks with the target in front, the order in which ShowSide goes
        // through them.
        NameBlocks(e.formula, EventKey::blockIDs, blocks);
    }
    for (PlayingData* hit : BlockAreaSystem::PlayersOn(blocks)) {
        // Struck blocks may hold players whom this action can't be used on; they get neither hit
        // nor buff.
        if (!EventService::isCanAction(e.playing, *hit, &row)) continue;
        // Tails still adds a hit, with a value of 0.
        e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, row.ID, isWon ? row.Value : 0));
        if (isWon && isSunshine) GiveBuff(e.formula, e.playing, *hit, BuffOf(PassiveAbility::Sunshine));
    }
}

// Only shown once the coin has landed.
void ShowSide(const ActionData& row, BlockObj& target, const Service::Formula& event) {
    constexpr float apart = 0.25f;  // seconds
    // Tails shows one effect on the target and ends here, as no blocks were stored for it.
    if (!event["iswon"].Status) return MatchView::Get().stage->DrawEffect(row.Model + "/fake", target, 3.2f);
    float later = 0;
    // The target is struck at once, the next block after 0.25 seconds, the third after 0.5.
    for (BlockObj* block : BlocksOf(event[EventKey::blockIDs])) {
        // Keeps a reference that can be tested, since the block may be gone when the delay is
        // over.
        After(later, [model = row.Model, at = engine::Ref(block)] {
            if (!at) return;
            MatchView::Get().stage->DrawEffect(model + "/hit", *at, 3.2f);
            MatchView::Get().stage->SheckCamera();
        });
        later += apart;
    }
}

void coinflipping(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { Flip(*row, e); };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Copies the event and tests the target on landing, because the coin comes down after this
        // handler has returned.
        const auto landed = [row, target = engine::Ref(e.target), event = e.formula] {
            if (target) ShowSide(*row, *target, event);
        };
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target, .landed = landed}, e.Hold());
    };
}

}  // namespace

void StartCoinAction() { AddBinder(ActionEffect::CoinFlipping, coinflipping); }
