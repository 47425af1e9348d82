/*
 * Switches a copy between shown and hidden, and hides it by itself once its seconds are over.
 * isActive, which PoolGroup::FindAvalible reads, marks it as taken. init stores the group and the
 * rotation first, because the Deactive it ends with uses both.
 */
#include "arena/pool/PoolObj.h"

#include "arena/pool/PoolGroup.h"
#include "arena/pool/PoolManager.h"
#include "engine/Time.h"
#include "foundation/time/Timmer.h"

void PoolObj::init(PoolGroup& group) {
    ID = GetNode()->Id();
    refID = group.ID;
    m_group = &group;
    authoredRotation = GetNode()->GetLocalRotation();
    Deactive();
}

void PoolObj::Active(float seconds) {
    isActive = true;
    m_destime = seconds;
    m_runtime = 0;
    GetNode()->SetActive(true);
    if (onActive) onActive();
}

void PoolObj::Deactive() {
    isActive = false;
    GetNode()->SetActive(false);
    if (m_group && GetNode()->GetParent() != m_group->GetNode()) ReturnToOrigin();
    GetNode()->SetLocalRotation(authoredRotation);  // undoes rotations by the last user
    // Comes last, so a callback that spawns the same template can already get this copy, fully
    // reset.
    if (onDeactive) onDeactive();
}

void PoolObj::ReturnToOrigin() {
    if (!m_group) return;
    GetNode()->layer = m_group->GetNode()->layer;
    GetNode()->SetParent(m_group->GetNode());
}

void PoolObj::Refresh() {
    const std::string id = std::to_string(ID);
    // A second call within 0.05 seconds replaces the waiting timer. isActive stays as it is, so a
    // copy in use isn't given away while hidden.
    Service::Timmer::StopAndDelete(id);
    GetNode()->SetActive(false);
    auto timer = Service::Timmer::Wait(0.05f, PoolManager::getTransform(), engine::Bound(this, [this] { GetNode()->SetActive(true); }));
    if (timer) timer->ID = id;
}

void PoolObj::Step() {
    if (!isActive || m_destime == 0) return;
    m_runtime += engine::GameStep();
    if (m_runtime >= m_destime) Deactive();
}
