// A copy that a pool keeps: shown while in use, hidden below its group otherwise.
#pragma once
#include <functional>

#include "engine/Node.h"

class PoolGroup;

class PoolObj : public engine::Behaviour {
public:
    std::uint32_t refID = 0;  // of the template that it was copied from
    std::uint32_t ID = 0;
    bool isActive = false;
    std::function<void()> onActive, onDeactive;  // for its current user

    void init(PoolGroup&);
    void Active(float seconds);  // 0: until Deactive() is called
    void Deactive();
    void ReturnToOrigin();
    void Refresh();  // restarts it by hiding it for a moment

    void Step() override;

    FIELDS_AFTER(engine::Behaviour);
    CALLS(Deactive, Refresh);

private:
    engine::Ref<PoolGroup> m_group;
    engine::Quat authoredRotation;
    float m_runtime = 0, m_destime = 0;
};
