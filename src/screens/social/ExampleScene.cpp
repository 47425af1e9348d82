#include "screens/social/ExampleScene.h"

#include "engine/Template.h"
#include "engine/draw/Window.h"
#include "screens/shared/CameraPicture.h"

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
    if (eye) eye->GetNode()->GetOrAdd<CameraPicture>()->ShowIn(image);
    return eye;
}
void ExampleScene::Clear() {
    if (scene) engine::Destroy(scene.Get());
    scene = nullptr;
}

std::unique_ptr<engine::Texture> ExampleScene::TakePicture(engine::Node& scene, int width, int height) {
    auto* eye = scene.GetBelow<engine::Camera>(true);
    if (!eye || !engine::IsPictureDrawn()) return nullptr;
    engine::RenderTarget target(width, height);
    eye->SetTarget(&target);
    eye->DrawNow();
    return target.Copy();
}
