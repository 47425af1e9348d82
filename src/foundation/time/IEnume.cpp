#include "foundation/time/IEnume.h"

#include "engine/Scene.h"
#include "foundation/time/GameService.h"

namespace AddOn {
namespace {

using namespace Service::IEnume;

engine::Routine WaitFor(float waiting) {
    if (waiting <= 0) co_await engine::FrameEnd();
    else co_await engine::Seconds(waiting);
}

engine::Routine WaitOnce(float waiting, IEnumeratorCallback callback) {
    co_await WaitFor(waiting);
    if (callback) callback();
}

engine::Routine WaitRounds(float waiting, std::int32_t count, IEnumeratorCallbackLoop callback, float plustime) {
    for (std::int32_t index = 0; index < count; ++index) {
        waiting += plustime;
        co_await WaitFor(waiting);
        if (callback) callback(index);
    }
}

engine::Routine Fetch(std::string url, IEnumeratorWWWCallback callback) {
    const engine::WebCall call = engine::SendWeb({.address = std::move(url)});
    co_await engine::Answered(call);
    if (callback) callback(call.GetAnswer());
}

}  // namespace

void IEnume::Waitting(float waiting, IEnumeratorCallback callback) { _StartCorotine(WaitOnce(waiting, std::move(callback))); }
void IEnume::WaittingLoop(float waiting, std::int32_t Count, IEnumeratorCallbackLoop callback, float plustime) {
    _StartCorotine(WaitRounds(waiting, Count, std::move(callback), plustime));
}
void IEnume::internetWWW(std::string url, IEnumeratorWWWCallback callback) { _StartCorotine(Fetch(std::move(url), std::move(callback))); }
void IEnume::_StartCorotine(engine::Routine coro) { running = Run(Whole(std::move(coro))); }

engine::Routine IEnume::Whole(engine::Routine routine) {
    try {
        co_await routine;
    } catch (...) {
        if (autoDestory) _Destoey();
        throw;
    }
    if (autoDestory) _Destoey();
}

void IEnume::StopAndDeleteIEnumerator() {
    engine::Stop(running);
    if (autoDestory) _Destoey();
}
void IEnume::_Destoey() { engine::Destroy(this); }

}  // namespace AddOn

namespace Service::IEnume {
namespace {

AddOn::IEnume* Make(engine::Node* root = nullptr) {
    AddOn::IEnume* host = Tools::AddIEnume(root);
    host->autoDestory = true;
    return host;
}

}  // namespace

Host Wait(float waiting, IEnumeratorCallback callback) {
    AddOn::IEnume* host = Make();
    host->Waitting(waiting, std::move(callback));
    return host;
}
Host WaitLoop(float waiting, std::int32_t Count, IEnumeratorCallbackLoop callback, float plusTimePerRound) {
    AddOn::IEnume* host = Make();
    host->WaittingLoop(waiting, Count, std::move(callback), plusTimePerRound);
    return host;
}
Host WWW(std::string url, IEnumeratorWWWCallback callback) {
    AddOn::IEnume* host = Make();
    host->internetWWW(std::move(url), std::move(callback));
    return host;
}
Host StartCorotine(engine::Routine corotime, engine::Node* root) {
    AddOn::IEnume* host = Make(root);
    host->_StartCorotine(std::move(corotime));
    return host;
}

}  // namespace Service::IEnume
