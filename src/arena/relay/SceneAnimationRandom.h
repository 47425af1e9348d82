// Shows something again and again, each time after another wait, in another place, size or clip: a bird, a shooting star.
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/motion/ClipPlayer.h"

class SceneAnimationRandom : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Node> root;  // shown while it plays
    bool isRandomAnimClip = false, isRandomPosition = false, isRandomTimeRefresh = false;
    std::vector<std::string> random_clips;
    std::vector<engine::Vec3> random_positions;  // between the first and the second; so are the others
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
