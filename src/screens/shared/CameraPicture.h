// What a camera sees, inside a picture of a screen: drawn as large as it is shown there, and only while it is shown.
//
//     cam->GetNode()->GetOrAdd<CameraPicture>()->ShowIn(*image);
//
// The picture is destroyed with the camera's node.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Image.h"

class CameraPicture : public engine::Behaviour {
public:
    CameraPicture() { all.push_back(this); }
    ~CameraPicture() { std::erase(all, this); }

    void ShowIn(engine::Image&);  // reuses the existing picture: a new one of a page's size costs more than drawing the hero
    static void KeepApart(engine::Node&);  // to where no other such camera looks
    void Step() override;

private:
    void Fit();
    static inline std::vector<CameraPicture*> all;

    engine::Ref<engine::Image> image;
    std::unique_ptr<engine::RenderTarget> picture;
};
