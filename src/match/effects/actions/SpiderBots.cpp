/*
 * Sets one timer for each target block, plays a jump from the starting block when it fires, and
 * two effects where the jump ends. With isEvolved, a landing on an occupied block also triggers
 * OnHit there. Nothing is written into an event.
 */
#include "match/effects/actions/SpiderBots.h"

#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace {

void Land(BlockObj& block, bool isEvolved) {
    MatchView::Get().stage->DrawEffect("Eff_SmokeCon", block, 3);
    MatchView::Get().stage->DrawEffect("Eff_ElectricShock", block, 3);
    if (isEvolved && !block.Characters().empty()) BlockAreaSystem::Board()->OnHit(&block, BlockManager::HitType::hit, true);
}

}  // namespace

void SpiderBots::Send(const std::string& model, PlayingData& maker, BlockObj& from, const Blocks& to, bool isEvolved) {
    constexpr float apart = 0.15f;  // seconds
    float later = 0;
    // later grows before each timer is set, so three blocks start at 0.15, 0.30 and 0.45 seconds,
    // in the order of the list.
    for (BlockObj* block : to)
        ActionDataManager::After(later += apart, [model, maker = engine::Ref(&maker), from = engine::Ref(&from), to = engine::Ref(block),
                                                  isEvolved] {
            // The player or the blocks may be gone when the timer fires, so they are held as Ref
            // and tested here.
            if (!maker || !from || !to) return;
            MatchView::Get().stage->Hop(model, *maker, *from, *to, [to, isEvolved] {
                if (to) Land(*to, isEvolved);
            });
        });
}
