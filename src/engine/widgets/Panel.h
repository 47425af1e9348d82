// Draws the widgets below it together. Panels are stacked by sorting layer and depth, and may clip.
//
//     panel->depth = 400;
//     panel->clipping = Panel::Clipping::clip;
//     panel->clipRange = {0, 0, 600, 400};       // middle x, y, width and height
//
// All fields may be written at any time and show in the same frame.
#pragma once
#include <memory>

#include "engine/Node.h"
#include "engine/draw/Texture.h"

namespace engine {

class Widget;
class PanelPainter;
class Camera;

class Panel : public Behaviour {
public:
    // bounds: nothing is cut off, but widgets can be held inside.
    ENUM_IN_CLASS(Clipping, none, clip, bounds)

    std::int32_t depth = 0;
    std::string sortingLayer;        // see SetSortingLayers; none is the first
    bool usesSortingOrder = false;   // then sortingOrder takes the place of depth among the panels
    std::int32_t sortingOrder = 0;
    float alpha = 1;                 // passes down
    Clipping clipping = Clipping::none;
    Vec4 clipRange{0, 0, 300, 200};
    Vec2 clipOffset;                 // moves the range; a scroll view writes minus the shift of its content
    Vec2 clipSoftness;               // how far its edges fade
    Asset<Texture> clipTexture;      // lies over the range; only what its alpha leaves is seen

    Panel();
    ~Panel() override;

    // What can be seen of it, in its own units: the clipped range, or the screen.
    Rect GetView() const;
    Vec2 GetViewSize() const;

    // Lays out and measures all below it now, so that sizes can be read in the same call.
    void Refresh();

    // Moves a node so that a widget lies inside the view. True when it had to move.
    bool Constrain(Node* moved, const Widget&);

    std::int32_t GetOrder() const { return usesSortingOrder ? sortingOrder : depth; }
    std::int32_t GetSortingLayerIndex() const;
    float GetFinalAlpha() const;  // with all above it
    // The cameras that see this layer draw it. A panel that was moved out of the root keeps its last layer.
    std::int32_t GetLayer() const;
    bool IsSeenBy(const Camera&) const;
    bool IsVisibleAt(Vec3 world) const;  // false where it or a panel above clips

    PanelPainter& GetPainter() { return *painter; }
    void Enabled() override;
    void Disabled() override;

    FIELDS_AFTER(Behaviour, depth, sortingLayer, usesSortingOrder, sortingOrder, alpha, clipping, clipRange, clipOffset, clipSoftness,
                 clipTexture);

private:
    mutable std::int32_t lastLayer = 0;
    std::unique_ptr<PanelPainter> painter;
};

// The names of the sorting layers, from the lowest up. Panels, flat sprites, lines and particles share them.
void SetSortingLayers(std::vector<std::string>);
std::int32_t FindSortingLayer(std::string_view name);  // 0 for an unknown one

}  // namespace engine
