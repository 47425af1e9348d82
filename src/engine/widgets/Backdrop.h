// Shows the screen as it was when this was switched on, blurred: behind popups. The image on its node is filled with it.
// With a camera it shows what that one sees, without the interface: behind pages.
// When one popup follows another, the first hands its picture on, or it would be seen itself behind the second.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Image.h"

namespace engine {

class Backdrop : public Behaviour {
public:
    float blur = 12;  // in units
    OptionalRef<Camera> camera;

    void HandOn(float seconds);  // to the next one that is switched on within this time

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, blur, camera);

private:
    std::shared_ptr<Texture> picture;
};

}  // namespace engine
