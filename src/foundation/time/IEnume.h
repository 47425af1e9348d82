// Hosts of routines: waits, counted waits and web fetches that no behaviour of their own carries.
//
//     Service::IEnume::Wait(0.5f, [] { Open(); });
//     Service::IEnume::WWW(url, [](const engine::WebAnswer& answer) { ... });
//     auto running = Service::IEnume::StartCorotine(Count(), node);
//     if (running) running->StopAndDeleteIEnumerator();
//
// A host removes itself when its routine is done; what these functions return reads none from then on.
#pragma once
#include <functional>
#include <string>

#include "engine/Node.h"
#include "engine/Web.h"

namespace Service::IEnume {
using IEnumeratorCallback = std::function<void()>;
using IEnumeratorCallbackLoop = std::function<void(std::int32_t index)>;
using IEnumeratorWWWCallback = std::function<void(const engine::WebAnswer&)>;
}  // namespace Service::IEnume

namespace AddOn {

class IEnume : public engine::Behaviour {
public:
    bool autoDestory = false;  // removes itself after its routine

    void Waitting(float waiting, Service::IEnume::IEnumeratorCallback);
    void WaittingLoop(float waiting, std::int32_t Count, Service::IEnume::IEnumeratorCallbackLoop, float plustime);
    void internetWWW(std::string url, Service::IEnume::IEnumeratorWWWCallback);
    void _StartCorotine(engine::Routine);

    void StopAndDeleteIEnumerator();  // its callback never comes
    void _Destoey();

private:
    engine::Routine Whole(engine::Routine);

    engine::Running running;
};

}  // namespace AddOn

namespace Service::IEnume {

using Host = engine::Ref<AddOn::IEnume>;

// In game time; 0 waits for the end of the frame.
Host Wait(float waiting, IEnumeratorCallback);
// Calls back Count times; each wait is longer than the one before, the first one already by plusTimePerRound.
Host WaitLoop(float waiting, std::int32_t Count, IEnumeratorCallbackLoop, float plusTimePerRound = 0);
Host WWW(std::string url, IEnumeratorWWWCallback);  // called whatever came of it
Host StartCorotine(engine::Routine corotime, engine::Node* root = nullptr);

}  // namespace Service::IEnume
