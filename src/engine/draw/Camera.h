// Shows the scene from its node, looking along +z: on the screen, or into a render target.
//
//     Vec3 onScreen = engine::Camera::Main()->ToScreen(hero->GetPosition());
//
// Several may draw in one frame, lower order first; a later one clears only the depth to draw over the earlier.
#pragma once
#include <optional>

#include "engine/Scene.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Surroundings.h"

namespace engine {

class Camera : public Behaviour {
public:
    ENUM_IN_CLASS(Clear, color, depth, scenery)

    bool isMain = false;
    bool isOrthographic = false;
    float size = 5;          // orthographic: half the height it sees
    float fieldOfView = 60;  // from bottom to top, in degrees
    float leastAspect = 0;   // narrower pictures show no less from left to right, but more above and below; 0: any shape
    float near = 0.3f, far = 260;
    Clear clear = Clear::color;  // the background; scenery: the sea and the haze
    Color background{0.35f, 0.71f, 0.90f, 1};
    std::int32_t layers = ~(1 << interfaceLayer);  // bit n: nodes of layer n are drawn; -1: all
    std::int32_t order = 0;
    bool castsShadows = true;   // draws the shadows of what it sees
    Rect part{0, 0, 1, 1};      // of the picture that it fills, from the bottom left
    std::optional<Surroundings> surroundings;  // none: those of the scene

    // The running main camera of the scene; none when there is none.
    static Camera* Main();

    // Pixels from the bottom left; z is the distance along the view. It is negative for points behind the camera.
    Vec3 ToScreen(Vec3 world) const;
    Vec3 ToWorld(Vec3 screen) const;

    // Where it draws; none: the screen. Once its target is freed the camera draws nothing.
    void SetTarget(RenderTarget* t) {
        target = t;
        hasTarget = t;
    }
    RenderTarget* GetTarget() const { return target.Get(); }
    bool IsTargetLost() const { return hasTarget && !target; }
    // Draws once now, even when disabled.
    void DrawNow();

    Rect GetArea() const;  // the part of its target or the screen that it fills, in pixels
    Mat4 GetView() const;         // from the world to the camera
    Mat4 GetProjection() const;
    bool Sees(const Node& node) const { return layers >> (node.GetLayer() & 31) & 1; }

    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, isMain, isOrthographic, size, fieldOfView, leastAspect, near, far, clear, background, layers, order,
                 castsShadows, part);

private:
    Ref<RenderTarget> target;
    bool hasTarget = false;
};

}  // namespace engine
