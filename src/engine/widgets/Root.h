// The node above the whole interface: a fixed height in units however large the screen is, with y up and 0 in the middle.
// On a screen that is narrower than the screens were drawn for, the width is kept instead and there is more height.
//
// It has a camera of its own, of orthographic size 1, and scales its node to it. Panels outside of it (a curtain that is kept over
// a scene load) are drawn as if they were below the current root.
#pragma once
#include "engine/draw/Camera.h"

namespace engine {

class Root : public Behaviour {
public:
    std::int32_t height = 1080;       // of the screen in units; its width follows from the shape of the screen
    float leastAspect = 16.f / 9;     // width by height; 0: the height never changes
    OptionalRef<Camera> camera;          // one is made when none is set

    static Root* Get();  // the running one, or none

    Vec2 GetSize() const;  // of the screen, in units
    float GetUnitsPerPixel() const;

    // The place on the interface that covers what another camera shows there, in the world of the interface.
    Vec3 FromWorld(Vec3 world, const Camera& seenBy) const;
    // The place on the interface below a pixel of the screen.
    Vec3 FromScreen(Vec2 pixel) const;

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    void Fit();  // to the screen; done in every layout

    FIELDS_AFTER(Behaviour, height, leastAspect, camera);

private:
    void FitKept(float scale);
};

}  // namespace engine
