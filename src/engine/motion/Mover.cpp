#include "engine/motion/Mover.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/files/Assets.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/StateAnimator.h"
#include "engine/motion/Tweens.h"

namespace engine {
namespace {

std::vector<Mover*> movers;  // those that stopped during the phase are none until its end
bool isMoving = false;

}  // namespace

void Mover::Enabled() { movers.push_back(this); }

void Mover::Disabled() {
    const auto at = std::ranges::find(movers, this);
    if (at == movers.end()) return;
    if (isMoving) *at = nullptr;
    else movers.erase(at);
}

void MoveAll() {
    isMoving = true;
    for (std::size_t i = 0; i < movers.size(); ++i) {
        Mover* m = movers[i];
        if (!m || !m->IsRunning() || m->lastMoved == FrameNumber()) continue;
        m->lastMoved = FrameNumber();
        Guarded(m->GetNode(), [&] { m->Move(); });
    }
    isMoving = false;
    std::erase(movers, nullptr);
}

namespace {

Clip* LoadClip(const std::string& name) {
    const auto bytes = ReadAsset(name + ".clip");
    if (!bytes) return nullptr;
    try {
        return new Clip(ClipData::Read(*bytes));
    } catch (const std::exception& e) {
        LogError("damaged clip " + name + ": " + e.what());
        return new Clip({});  // moves nothing
    }
}

StateChart* LoadChart(const std::string& name) {
    const auto text = ReadAsset(name + ".chart");
    if (!text) return nullptr;
    try {
        return new StateChart(*text);
    } catch (const std::exception& e) {
        LogError("damaged chart " + name + ": " + e.what());
        return nullptr;
    }
}

}  // namespace

void StartMotion() {
    AddLoader<Clip>(LoadClip);
    AddLoader<StateChart>(LoadChart);
    AddFrameWork(Phase::motion, MoveAll);
    AddBehaviourKinds<TweenPosition, TweenRotation, TweenScale, TweenAlpha, TweenColor, TweenSize, TweenPlace, ClipPlayer, StateAnimator>();
}

}  // namespace engine
