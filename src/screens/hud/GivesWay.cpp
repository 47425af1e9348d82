#include "screens/hud/GivesWay.h"

#include <algorithm>

#include "arena/Arena.h"
#include "engine/Time.h"
#include "engine/widgets/Root.h"
#include "foundation/time/Timmer.h"
#include "match/board/BlockAreaSystem.h"
#include "screens/hud/console/ConfirmTakeAction.h"

namespace {

constexpr float interval = 0.2f;  // seconds between two looks
constexpr float margin = 40;      // about half a block
constexpr float speed = 5;        // of fading, a second

}  // namespace

void GivesWay::Start() {
    Service::Timmer::WaitInfinity(interval, GetNode(), [this](auto&) { wanted = Wanted(); });
}

void GivesWay::Step() {
    const float now = covers->GetAlpha();
    if (now != wanted) covers->SetAlpha(now + std::clamp(wanted - now, -speed * engine::RealStep(), speed * engine::RealStep()));
}

float GivesWay::Wanted() const {
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    const engine::Camera* camera = engine::Camera::Main();
    if (!root || !camera || !BlockAreaSystem::Board()) return 1;
    const engine::Rect r = covers->GetRect();
    const ConfirmTakeAction* asked = ConfirmTakeAction::instance.Get();
    float least = 1;
    for (const BlockObj* block : BlockAreaSystem::All()) {
        const bool isChoice = block->BlockStatusData.isCanSelect || (asked && asked->IsAbout(*block));
        const float alpha = isChoice ? faded : block->isOpenedBlock() ? 1 : over;
        if (alpha >= least || !Arena::Place(*block)) continue;
        const engine::Vec3 at = covers->GetNode()->ToLocal(root->FromWorld(Arena::Place(*block)->GetPosition(), *camera));
        if (at.x > r.x - margin && at.x < r.x + r.width + margin && at.y > r.y - margin && at.y < r.y + r.height + margin) least = alpha;
    }
    return least;
}
