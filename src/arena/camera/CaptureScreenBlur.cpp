/*
 * Spreads a capture over several frames in a routine. The interface's camera is first narrowed to
 * this node's layer, then the plain picture is taken, the cover is switched on above it, and a
 * second picture goes to the caller's image. Normal end, a missing root and a new capture all pass
 * through Finish, which restores the camera and runs the callback.
 */
#include "arena/camera/CaptureScreenBlur.h"

#include "engine/Scene.h"
#include "engine/draw/Window.h"
#include "gamedata/store/Store.h"

namespace {

constexpr int settling = 3;  // frames until a change is drawn

engine::Routine Settle() {
    for (int i = 0; i < settling; ++i) co_await engine::FrameEnd();
}

void Stretch(engine::Image& image, engine::Node* over) {
    image.aspect = engine::Widget::Aspect::free;
    image.left.Hold(over, 0, 0);
    image.right.Hold(over, 1, 0);
    image.bottom.Hold(over, 0, 0);
    image.top.Hold(over, 1, 0);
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

void CaptureScreenBlur::Capture(engine::Image& image, std::function<void()> done) {
    // Has to come before the new callback is stored, or Finish would run that one at once and lose
    // the pending one.
    Finish();
    onDone = std::move(done);
    if (!engine::Root::Get()) return Finish();
    Stretch(image, engine::Root::Get()->GetNode());
    TakeScreen();
    routine = Run(TakePictures(&image));
}

engine::Routine CaptureScreenBlur::TakePictures(engine::Ref<engine::Image> image) {
    co_await Settle();
    plain = engine::CaptureScreen();
    Bg->texture = plain.get();
    Trans->SetActive(true);
    co_await Settle();
    if (image) Show(*image);
    Trans->SetActive(false);
    co_await Settle();
    Finish();
}

void CaptureScreenBlur::Show(engine::Image& image) {
    // Frees pictures whose image is gone or shows something else by now, and the one about to be
    // replaced on this image.
    std::erase_if(blurred,
                  [&](const Picture& p) { return !p.shownBy || p.shownBy.Get() == &image || p.shownBy->texture.Get() != p.texture.get(); });
    blurred.push_back({&image, engine::CaptureScreen()});
    image.texture = blurred.back().texture.get();
}

// Meanwhile the interface's camera draws only this cover, so pages needn't be hidden.
void CaptureScreenBlur::TakeScreen() {
    screen = engine::Root::Get();
    GetNode()->SetParent(screen->GetNode(), false);
    GetNode()->SetLocalScale({1, 1, 1});
    Trans->SetActive(false);
    GetNode()->SetActive(true);
    // The mask has one bit set, that of the node's layer: layer 5 gives 32.
    layersOfScreen = std::exchange(screen->camera->layers, std::int32_t(1u << (GetNode()->GetLayer() & 31)));
}

void CaptureScreenBlur::GiveScreenBack() {
    if (screen && screen->camera) screen->camera->layers = layersOfScreen;
    screen = nullptr;
}

void CaptureScreenBlur::Finish() {
    engine::Stop(routine);
    if (screen) {
        GiveScreenBack();
        GetNode()->SetActive(false);
        // TakeScreen made the node a child of the scene's root, so it must be kept anew to survive
        // the next load.
        engine::Keep(GetNode());
    }
    plain.reset();
    // Taken out before it runs, so a callback that starts another capture isn't called twice.
    if (const auto done = std::exchange(onDone, {})) done();
}
