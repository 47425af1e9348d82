// The background of popups: a blurred picture of the screen, taken when this is enabled and shown by the image on its node.
// With a camera, it is the background of pages: the camera's view, without the interface.
// When one popup follows another, the first passes its picture on; otherwise the second would show the first behind it.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Image.h"

namespace engine {

class Backdrop : public Behaviour {
public:
    float blur = 12;  // in units
    OptionalRef<Camera> camera;

    void HandOn(float seconds);  // to the next backdrop that is enabled within this time

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, blur, camera);

private:
    std::shared_ptr<Texture> picture;
};

}  // namespace engine
