// Hosts for routines that don't belong to a behaviour: waits, repeated waits and web requests.
//
//     Service::IEnume::Wait(0.5f, [] { Open(); });
//     Service::IEnume::WWW(url, [](const engine::WebAnswer& answer) { ... });
//     auto running = Service::IEnume::StartCorotine(Count(), node);
//     if (running) running->StopAndDeleteIEnumerator();
//
// A host removes itself when its routine is done; the returned references read none from then on.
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

    void StopAndDeleteIEnumerator();  // its callback won't run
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
// Calls back Count times. plusTimePerRound is added before each wait, including the first.
Host WaitLoop(float waiting, std::int32_t Count, IEnumeratorCallbackLoop, float plusTimePerRound = 0);
Host WWW(std::string url, IEnumeratorWWWCallback);  // the callback also runs after errors
Host StartCorotine(engine::Routine corotime, engine::Node* root = nullptr);

}  // namespace Service::IEnume
