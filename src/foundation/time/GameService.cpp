#include "foundation/time/GameService.h"

#include "engine/Scene.h"
#include "foundation/time/IEnume.h"
#include "foundation/time/Timmer.h"

namespace Service {
namespace {

engine::Ref<engine::Node> m_gameservice;

engine::Node* HostOf(engine::Node* wanted) { return wanted && wanted->IsAlive() ? wanted : Tools::gameservice(); }

}  // namespace

engine::Node* Tools::gameservice() {
    if (!m_gameservice) {
        m_gameservice = engine::CreateNode("#GameService");
        engine::Keep(m_gameservice.Get());
    }
    return m_gameservice.Get();
}

AddOn::Timmer* Tools::AddTimmer(engine::Node* addTarget) { return HostOf(addTarget)->Add<AddOn::Timmer>(); }
AddOn::IEnume* Tools::AddIEnume(engine::Node* addTarget) { return HostOf(addTarget)->Add<AddOn::IEnume>(); }

void Clear() {
    if (!m_gameservice) return;
    for (engine::Behaviour* b : std::vector(m_gameservice->GetBehaviours())) engine::Destroy(b);
}

}  // namespace Service
