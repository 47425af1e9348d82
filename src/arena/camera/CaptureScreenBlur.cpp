#include "arena/camera/CaptureScreenBlur.h"

#include "engine/Scene.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Root.h"
#include "gamedata/store/Store.h"

namespace {

constexpr int settling = 3;  // frames until a change has been drawn

engine::Routine Settle() {
    for (int i = 0; i < settling; ++i) co_await engine::FrameEnd();
}

}  // namespace

CaptureScreenBlur* CaptureScreenBlur::Instant() {
    static engine::Ref<CaptureScreenBlur> m_Instant;
    if (m_Instant) return m_Instant.Get();
    engine::Node* made = Store::GUI().pCaptureBlur.CreatedAt(nullptr);
    if (!made) return nullptr;
    engine::Keep(made);
    m_Instant = made->Get<CaptureScreenBlur>();
    return m_Instant.Get();
}

void CaptureScreenBlur::Capture(engine::Image& image, std::function<void()> done) { Behaviour::Run(Run(&image, std::move(done))); }

engine::Routine CaptureScreenBlur::Run(engine::Ref<engine::Image> image, std::function<void()> done) {
    const engine::Ref<engine::Node> screen = engine::Root::Get() ? engine::Root::Get()->GetNode() : nullptr;
    if (screen) screen->SetActive(false);
    Trans->SetActive(false);
    co_await Settle();
    plain = engine::CaptureScreen();
    Bg->texture = plain.get();
    Trans->SetActive(true);
    co_await Settle();
    blurred = engine::CaptureScreen();
    if (image) image->texture = blurred.get();
    Trans->SetActive(false);
    if (screen) screen->SetActive(true);
    if (done) done();
}
