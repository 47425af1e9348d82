// Keeps its node where another one is, turned and scaled like it.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"

class ConstraintTransform : public engine::Behaviour {
public:
    ENUM_IN_CLASS(ScaleMode, LocalScale, HierarchyScale)

    engine::Ref<engine::Node> m_target;
    ScaleMode scaleMode{};

    void Step() override {
        if (!m_target) return;
        GetNode()->SetPosition(m_target->GetPosition());
        GetNode()->SetRotation(m_target->GetRotation());
        GetNode()->SetLocalScale(scaleMode == ScaleMode::LocalScale ? m_target->GetLocalScale() : m_target->GetScale());
    }

    FIELDS_AFTER(engine::Behaviour, m_target, scaleMode);
};
