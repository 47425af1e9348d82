// Moves a node straight from one place to another.
//
//     Move::MoveTo::LetGo(spark, hand, target, 2, [] { ... });      // in half a second
#pragma once
#include <functional>

#include "engine/Node.h"

namespace Move {

class MoveTo : public engine::Behaviour {
public:
    static MoveTo* LetGo(engine::Node*, engine::Vec3 origin, engine::Vec3 target, float speed, std::function<void()> arrived);

    void Init(engine::Vec3 origin, engine::Vec3 target, float speed, std::function<void()> arrived);
    void Stop();
    void Step() override;

    FIELDS_AFTER(engine::Behaviour);

private:
    engine::Vec3 m_origin_position, m_target_position;
    float m_speed = 0, m_progress = 0;
    bool isRuning = false;
    std::function<void()> m_callback;
};

}  // namespace Move
