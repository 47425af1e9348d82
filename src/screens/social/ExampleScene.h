// A little scene that explains something, played inside a picture: "act_0" is content/ui/examples/act_0.prefab, a piece of island
// with heroes, things that move, and a camera.
//
//     scene.Play("act_0", *image);       // false: there is no such scene
//     scene.Clear();                     // before the page closes
//     Run(ExampleScene::ShowStill("act_0", *image, kept));   // only a still of it, which `kept` holds
#pragma once
#include <memory>

#include "engine/Routine.h"
#include "engine/widgets/Image.h"

class ExampleScene {
public:
    bool Play(const std::string& name, engine::Image&);
    void Clear();
    // To be run by the behaviour that owns the image and `kept`. While nothing is drawn, `kept` doesn't change.
    static engine::Routine ShowStill(std::string name, engine::Image&, std::unique_ptr<engine::Texture>& kept);

private:
    static engine::Node* Make(const std::string& name);  // far from everything else
    engine::Ref<engine::Node> scene;
};
