/*
 * Instantiates a small scene from a template and shows what its camera sees in an image, either
 * live or as a single still. Play keeps its scene until Clear or the next Play; ShowStill destroys
 * its own.
 */
#include "screens/social/ExampleScene.h"

#include "engine/Template.h"
#include "engine/draw/Window.h"
#include "screens/shared/CameraPicture.h"

namespace {
constexpr int finer = 2;  // than it is shown, for smooth edges
}

engine::Node* ExampleScene::Make(const std::string& name) {
    const auto* source = engine::Load<engine::Template>("ui/examples/" + name);
    engine::Node* made = source ? engine::Instantiate(source) : nullptr;
    if (made) CameraPicture::KeepApart(*made);
    return made;
}

bool ExampleScene::Play(const std::string& name, engine::Image& image) {
    Clear();
    scene = Make(name);
    auto* eye = scene ? scene->GetBelow<engine::Camera>(true) : nullptr;
    // A scene without a camera makes Play return false, yet it stays in `scene` until Clear.
    if (eye) eye->GetNode()->GetOrAdd<CameraPicture>()->ShowIn(image);
    return eye;
}
void ExampleScene::Clear() {
    if (scene) engine::Destroy(scene.Get());
    scene = nullptr;
}

engine::Routine ExampleScene::ShowStill(std::string name, engine::Image& image, std::unique_ptr<engine::Texture>& kept) {
    const engine::Ref<engine::Node> made = Make(name);
    co_await engine::Seconds(0.05);  // the heroes take their pose
    auto* eye = made ? made->GetBelow<engine::Camera>(true) : nullptr;
    if (eye && engine::IsPictureDrawn()) {
        // An image of 200 by 100 is drawn at 400 by 200. The target is local, so the picture is
        // copied out before it goes.
        engine::RenderTarget target(image.GetWidth() * finer, image.GetHeight() * finer);
        eye->SetTarget(&target);
        eye->DrawNow();
        kept = target.Copy();
        image.texture = kept.get();
    }
    if (made) engine::Destroy(made.Get());
}
