/*
 * Registers what the engine needs for motion: loaders for clips and charts, MoveAll() in the
 * motion phase, and the kinds of behaviours. Both loaders return null for a file that is not there
 * and log one that cannot be read.
 */
#include "engine/motion/Motion.h"

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/files/Assets.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/StateAnimator.h"
#include "engine/motion/Tweens.h"

namespace engine {
namespace {

Clip* LoadClip(const std::string& name) {
    const auto bytes = ReadAsset(name + ".clip");
    if (!bytes) return nullptr;
    try {
        return new Clip(ClipData::Read(*bytes));
    } catch (const std::exception& e) {
        LogError("damaged clip " + name + ": " + e.what());
        // Unlike a damaged chart, which counts as missing, a damaged clip is replaced by an empty
        // one.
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
