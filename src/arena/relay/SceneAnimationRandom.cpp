/*
 * Repeats an endless cycle: hide the node, wait, vary its place and size, show it and play one
 * clip to its end. Start launches the cycle, and Enabled launches it again when the object comes
 * back. GetFault reports ranges with fewer than two values, because Live and Vary read entries 0
 * and 1 unchecked.
 */
#include "arena/relay/SceneAnimationRandom.h"

#include "engine/Random.h"
#include "foundation/scene/Vector.h"

std::string SceneAnimationRandom::GetFault() const {
    const bool isShort = (isRandomPosition && random_positions.size() < 2) || (isRandomScale && random_scales.size() < 2) ||
                         (isRandomTimeRefresh && random_times.size() < 2);
    return isShort ? "random values need a minimum and a maximum" : "";
}

void SceneAnimationRandom::Start() {
    isStarted = true;
    Run(Live());
}
void SceneAnimationRandom::Enabled() {
    if (isStarted) Run(Live());  // restarts after it was hidden
}

engine::Routine SceneAnimationRandom::Live() {
    for (;;) {
        root->SetActive(false);
        anim->Stop();
        co_await engine::Seconds(isRandomTimeRefresh ? engine::RandomReal(random_times[0], random_times[1]) : 0);
        Vary();
        root->SetActive(true);
        std::string clip;
        if (isRandomAnimClip && !random_clips.empty())
            clip = engine::AnyOf(random_clips);
        anim->Stop();
        anim->Play(clip);
        // The minimum keeps a clip without length from turning the loop into one that hardly
        // waits.
        co_await engine::Seconds(std::max(anim->GetLength(clip), 0.02f));
    }
}

void SceneAnimationRandom::Vary() {
    if (isRandomPosition) root->SetLocalPosition(Service::Vector::BetweenRandomVector(random_positions[0], random_positions[1]));
    if (!isRandomScale) return;
    // The zero vector means "not remembered yet". Factors apply to this first scale, so they don't
    // build up: scale 2 with factor 1.5 twice gives 3 both times, not 4.5.
    if (def_scale == engine::Vec3()) def_scale = isRandomScale->GetLocalScale();
    isRandomScale->SetLocalScale(def_scale * engine::RandomReal(random_scales[0], random_scales[1]));
}
