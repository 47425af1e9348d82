// A rectangle of the interface. All that is drawn there derives from it: Image, Label, Piece; a plain one shows nothing
// but has its place, its alpha and its colliders.
//
//     auto* image = node->Add<Image>();
//     image->SetSize(200, 60);
//     image->color = {1, 0, 0, 1};      // plain fields may be written at any time and show in the same frame
//
// Sizes are whole numbers. Everything below a widget inherits its alpha; higher depth is drawn later, then the order in the
// tree decides. A widget that was made without a node accepts writes and shows nothing.
#pragma once
#include <memory>

#include "engine/Node.h"
#include "engine/widgets/Edge.h"
#include "engine/widgets/Side.h"
#include "engine/widgets/Size.h"

namespace engine {

class Drawing;
class Panel;
struct WidgetPicture;

class Widget : public Behaviour {
public:
    // Which side follows the other one when a size is set.
    ENUM_IN_CLASS(Aspect, free, byWidth, byHeight)

    std::int32_t depth = 0;
    Color color;  // its alpha is the widget's
    Aspect aspect = Aspect::free;
    Edge left, right, bottom, top;
    OptionalRef<Node> anchorTarget;    // of edges that name none; none here: the next rectangle above, or the screen
    bool isAnchoredOnce = false;  // anchored when it is enabled, then free

    Widget();
    ~Widget() override;

    // Setting one side moves the other when the aspect is kept.
    std::int32_t GetWidth() const { return size.width; }
    std::int32_t GetHeight() const { return size.height; }
    Size GetSize() const { return size; }
    void SetWidth(std::int32_t);
    void SetHeight(std::int32_t);
    void SetSize(std::int32_t width, std::int32_t height);  // both, whatever the aspect

    // The side of the rectangle at which the node is. Changing it doesn't move the rectangle.
    Side GetPivot() const { return pivot; }
    void SetPivot(Side);

    float GetAlpha() const { return color.a; }
    void SetAlpha(float a) { color.a = a; }
    float GetFinalAlpha() const;  // with all above it

    Rect GetRect() const;  // in the units of its node
    Vec3 GetPoint(Side) const;  // in the world
    Panel* GetPanel() const;  // the one that draws it

    // Moves the edges to those of the targets now; true when something moved.
    bool UpdateAnchors();
    // After a layout, when all targets have found their places: frees edges that are held only once.
    void EndAnchoring() { isAnchored = isAnchoredOnce; }

    // Overridden by derived classes to draw themselves; only called when something has changed.
    virtual void Draw(Drawing&) {}
    // Mixes everything that Draw depends on, besides size, colour and pivot, into one number.
    virtual std::uint64_t GetLook() const { return 0; }
    // Works out sizes that follow from the content, before anchors and grids.
    virtual void Measure() {}

    void Enabled() override;

    FIELDS_AFTER(Behaviour, size, depth, color, pivot, aspect, left, right, bottom, top, anchorTarget, isAnchoredOnce);

protected:
    virtual float GetNaturalAspect() const { return float(size.width) / float(std::max(size.height, 1)); }
    Size size;

private:
    friend class PanelPainter;
    Side pivot = Side::Center;
    bool isAnchored = false;  // permanently
    std::unique_ptr<WidgetPicture> picture;
};

}  // namespace engine
