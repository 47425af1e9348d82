/*
 * Moves a node along a line by a progress that Step raises from 0; past 1 it stops and calls back.
 */
#include "arena/visual/MoveTo.h"

#include "engine/Time.h"

namespace Move {

MoveTo* MoveTo::LetGo(engine::Node* node, engine::Vec3 origin, engine::Vec3 target, float speed, std::function<void()> arrived) {
    if (!node) return nullptr;
    // A node has one mover, so a new journey replaces the one under way, callback included.
    auto* way = node->GetOrAdd<MoveTo>();
    way->Init(origin, target, speed, std::move(arrived));
    return way;
}

void MoveTo::Init(engine::Vec3 origin, engine::Vec3 target, float speed, std::function<void()> arrived) {
    m_origin_position = origin;
    m_target_position = target;
    m_speed = speed;
    m_callback = std::move(arrived);
    m_progress = 0;
    isRuning = true;
}

void MoveTo::Stop() {
    isRuning = false;
    m_progress = 0;
}

void MoveTo::Step() {
    if (!isRuning) return;
    if (m_progress <= 1) {
        GetNode()->SetPosition(m_origin_position + (m_target_position - m_origin_position) * m_progress);
        m_progress += m_speed * engine::GameStep();
        return;
    }
    // Stops before calling back, so that a callback may start the next journey with Init.
    Stop();
    if (const auto arrived = std::exchange(m_callback, {})) arrived();
}

}  // namespace Move
