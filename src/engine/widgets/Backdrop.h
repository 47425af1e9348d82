// Shows the screen as it was when this was switched on, blurred: behind popups. The image on its node is filled with it.
#pragma once
#include "engine/widgets/Image.h"

namespace engine {

class Backdrop : public Behaviour {
public:
    float blur = 12;  // in units

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, blur);

private:
    std::unique_ptr<Texture> picture;
};

}  // namespace engine
