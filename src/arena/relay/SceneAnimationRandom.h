// Shows something repeatedly, such as a bird or a shooting star, each time with a random wait, place, size or clip.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/motion/ClipPlayer.h"

class SceneAnimationRandom : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Node> root;  // shown while it plays
    bool isRandomAnimClip = false, isRandomPosition = false, isRandomTimeRefresh = false;
    std::vector<std::string> random_clips;
    std::vector<engine::Vec3> random_positions;  // picked between the first and the second, like the others
    engine::OptionalRef<engine::Node> isRandomScale;     // what is scaled; none: nothing
    std::vector<float> random_scales, random_times;

    void Start() override;
    void Enabled() override;
    std::string GetFault() const override;

    FIELDS_AFTER(engine::Behaviour, anim, root, isRandomAnimClip, isRandomPosition, isRandomTimeRefresh, random_clips, random_positions,
                 isRandomScale, random_scales, random_times);

private:
    engine::Routine Live();
    void Vary();
    engine::Vec3 def_scale;
    bool isStarted = false;
};
