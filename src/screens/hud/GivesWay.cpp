/*
 * Fades a widget according to the blocks that lie under it on the screen. Start sets up a repeated
 * check that stores the target alpha in wanted, and Step moves the widget's alpha towards it.
 * Wanted brings block places into the widget's own coordinates, keeps the lowest alpha it finds
 * and notes whether one of those blocks is up for choice.
 */
#include "screens/hud/GivesWay.h"

#include <algorithm>

#include "arena/Arena.h"
#include "engine/Time.h"
#include "engine/widgets/Root.h"
#include "foundation/time/Timmer.h"
#include "match/board/BlockAreaSystem.h"
#include "match/player/CharacterObj.h"
#include "screens/hud/console/ConfirmTakeAction.h"

namespace {

constexpr float interval = 0.2f;  // seconds between two checks
constexpr float margin = 40;      // about half a block
constexpr float speed = 5;        // of fading, per second
constexpr engine::Vec3 overHeads{0, 2.2f, 0};  // where the heroes' names are

bool IsSomebodySeen(const BlockObj& block) {
    return std::ranges::any_of(block.Characters(), [](const auto& hero) { return hero->isVisiblePhysicalBody(); });
}

}  // namespace

void GivesWay::Start() {
    Service::Timmer::WaitInfinity(interval, GetNode(), [this](auto&) { wanted = Wanted(); });
}

void GivesWay::Step() {
    const float now = covers->GetAlpha();
    // The clamp lands exactly on the target. At 0.02 seconds a frame the step is at most 0.1, so
    // fading from 1 to 0.3 takes seven frames.
    if (now != wanted) covers->SetAlpha(now + std::clamp(wanted - now, -speed * engine::RealStep(), speed * engine::RealStep()));
}

float GivesWay::Wanted() {
    isGiving = false;
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    const engine::Camera* camera = engine::Camera::Main();
    if (!root || !camera || !BlockAreaSystem::Board()) return 1;
    const engine::Rect r = covers->GetRect();
    const auto isBelow = [&](engine::Vec3 place) {
        const engine::Vec3 at = covers->GetNode()->ToLocal(root->FromWorld(place, *camera));
        return at.x > r.x - margin && at.x < r.x + r.width + margin && at.y > r.y - margin && at.y < r.y + r.height + margin;
    };
    const ConfirmTakeAction* asked = ConfirmTakeAction::instance.Get();
    float least = 1;
    for (const BlockObj* block : BlockAreaSystem::All()) {
        const bool isChoice = block->BlockStatusData.isCanSelect || (asked && asked->IsAbout(*block)), isTaken = IsSomebodySeen(*block);
        const float alpha = isChoice || isTaken ? faded : block->isOpenedBlock() ? 1 : over;
        // A block that can't lower the result is skipped, except a possible choice, which must
        // still set isGiving.
        if ((alpha >= least && !isChoice) || !Arena::Place(*block)) continue;
        const engine::Vec3 place = Arena::Place(*block)->GetPosition();
        if (!isBelow(place) && !(isTaken && isBelow(place + overHeads))) continue;
        least = std::min(least, alpha);
        isGiving |= isChoice;
    }
    return least;
}
