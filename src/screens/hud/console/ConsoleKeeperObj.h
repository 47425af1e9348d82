// One gain on its way to the console: pops up, sways in its bubble, bursts out of it and flies in an arc.
#pragma once
#include "engine/widgets/Image.h"

class ConsoleKeeperObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Node> bub;
    std::vector<engine::Vec2> randomposition{{-90, 30}, {90, 120}};  // how far it drifts: the least and the most
    float popSeconds = 0.45f, waitmove = 0.35f, flightSeconds = 0.45f, height = 160;

    bool isQuiet = false;  // one of several alike: only its landing is heard

    void Take(engine::Texture*, std::function<engine::Vec3()> born, engine::Node* target, float delay,
              std::function<void()> onfinish);  // born: where it appears
    void OnDown() { isRush = true; }  // no more waiting
    bool IsRush() const { return isRush; }

    void Disabled() override;
    FIELDS_AFTER(engine::Behaviour, icon, bub, randomposition, popSeconds, waitmove, flightSeconds, height);

private:
    engine::Routine Fly(std::function<engine::Vec3()> born, float delay);

    engine::Ref<engine::Node> m_target;
    std::function<void()> m_onfinish;
    bool isRush = false;
};
