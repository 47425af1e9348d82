// A little scene that explains something, played inside a picture: "act_0" is content/ui/examples/act_0.prefab, a piece of island
// with heroes, things that move, and a camera.
//
//     scene.Play("act_0", *image);       // false: there is no such scene
//     scene.Clear();                     // before the page goes
//     const auto picture = co_await ..   // a still of it: TakePicture
#pragma once
#include <memory>

#include "engine/widgets/Image.h"

class ExampleScene {
public:
    bool Play(const std::string& name, engine::Image&);
    void Clear();
    // As it looks in this moment, which is none while nothing is drawn.
    static std::unique_ptr<engine::Texture> TakePicture(engine::Node& scene, int width, int height);
    static engine::Node* Make(const std::string& name);  // far from everything else

private:
    engine::Ref<engine::Node> scene;
};
