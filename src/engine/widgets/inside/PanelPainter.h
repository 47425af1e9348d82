// Turns the widgets of one panel into flat triangles. Only changed widgets are redrawn.
#pragma once
#include <memory>

#include "engine/widgets/inside/Drawing.h"
#include "engine/widgets/inside/WidgetTree.h"

namespace engine {

struct WidgetPicture {
    Drawing drawing;
    std::uint64_t look = 0;
    std::uint32_t place = 0;
    const Panel* panel = nullptr;
    Mat4 toPanel;
    float alpha = -1;  // of all above, as it was last drawn
};

class PanelPainter {
public:
    void Paint(Panel&, const std::vector<std::uint32_t>& items);
    void Collect(const Panel&, const Camera&, std::vector<FlatItem>&);

private:
    bool Refresh(Panel&, Widget&, float alpha, float pixelsPerUnit);
    void Add(const Drawing::Run&, float alpha);
    FlatBatch& BatchFor(const Drawing::Run&);

    std::vector<std::unique_ptr<FlatBatch>> batches;
    std::vector<bool> hadPicture;  // so that a picture that was destroyed draws nothing
    std::size_t used = 0;
    std::vector<Widget*> order;    // by depth, then as in the tree
    std::vector<std::int32_t> depths;
    std::uint32_t tree = ~0u, edition = 0;
};

// The pictures of all panels, once in each layout.
void PaintPanels();
void CollectPanels(const Camera&, std::vector<FlatItem>&);

}  // namespace engine
