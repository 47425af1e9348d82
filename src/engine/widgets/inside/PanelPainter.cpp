/*
 * Keeps the triangles of each panel ready in batches and rebuilds them only after a change.
 * PaintPanels brings the tree up to date, redraws the widgets whose look or place changed and
 * merges their runs by depth; CollectPanels then hands the batches to a camera with matrix, clip
 * and mask. Changes are found by comparing stored numbers: versions of the tree and of places, the
 * edition of the glyphs, and a hash of each look. The batches are reused, and `used` tells how
 * many of them hold the current picture.
 */
#include "engine/widgets/inside/PanelPainter.h"

#include <numeric>

#include "engine/draw/Window.h"
#include "engine/text/Glyphs.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/inside/LookHash.h"

namespace engine {
namespace {

constexpr float worldPixelsPerUnit = 1.5f;  // of widgets in the world

// Small changes of size, like those of a button under the pointer, keep the letters as they are.
float RoundScale(float scale) {
    scale = std::abs(scale);
    if (scale > 0.6f && scale < 1.3f) return 1;
    // Other scales go to the nearest half power of two, so 2.2 becomes 2 and 3 becomes 2.83. The
    // clamp keeps the logarithm away from zero.
    return std::exp2(std::round(std::log2(std::clamp(scale, 0.05f, 20.f)) * 2) / 2);
}

float GetPixelsPerUnit(const Panel& panel) {
    const Root* root = Root::Get();
    if (!root || !root->camera || !panel.IsSeenBy(*root->camera)) return worldPixelsPerUnit;
    // The panel's scale is taken relative to the root's, so scaling the whole interface isn't
    // counted twice.
    return 1 / root->GetUnitsPerPixel() * RoundScale(panel.GetNode()->GetScale().x / std::max(root->GetNode()->GetScale().x, 1e-9f));
}

Mat4 GetPlaceIn(const Node* node, const Node* panel) {
    Mat4 place;
    // Each parent is multiplied from the left, so the node's own placing is applied first. The
    // panel's is left out, since Collect adds it as the matrix of the batch.
    for (; node && node != panel; node = node->GetParent())
        place = Mat4::Place(node->GetLocalPosition(), node->GetLocalRotation(), node->GetLocalScale()) * place;
    return place;
}

// Letters are only sharp when they are placed on whole pixels.
Mat4 SnapToScreen(Mat4 place) {
    const Root* root = Root::Get();
    const float pixel = 2 / float(std::max(GetScreenHeight(), 1));
    if (!root || place.m[1] != 0 || place.m[4] != 0) return place;
    const Vec3 middle = root->GetNode()->GetPosition();
    const auto snap = [pixel](float& at, float from, int pixels) {
        // With an odd number of pixels the middle of the screen lies inside a pixel, so the
        // borders are half a pixel off: 1.2 pixels from the middle becomes 1.5.
        const float half = pixels % 2 ? 0.5f : 0;
        at = from + (std::round((at - from) / pixel - half) + half) * pixel;
    };
    snap(place.m[12], middle.x, GetScreenWidth());
    snap(place.m[13], middle.y, GetScreenHeight());
    return place;
}

Rect Intersect(Rect a, Rect b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    // Rectangles that don't meet get a size of zero, never a negative one; Collect relies on this
    // to skip the panel.
    return {x, y, std::max(std::min(a.x + a.width, b.x + b.width) - x, 0.f), std::max(std::min(a.y + a.height, b.y + b.height) - y, 0.f)};
}

Rect Transform(const Mat4& m, Rect r) {
    const Vec3 a = m.Point({r.x, r.y, 0}), b = m.Point({r.x + r.width, r.y + r.height, 0});
    // A mirrored matrix swaps the corners, so the smaller coordinate and the absolute size are
    // taken.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

// The part that this panel and those above leave visible, in its own units.
std::optional<Rect> GetClip(const Panel& panel) {
    std::optional<Rect> clip;
    const Mat4 back = panel.GetNode()->GetMatrix().Inverse();
    for (const Node* n = panel.GetNode(); n; n = n->GetParent())
        for (const Behaviour* b : n->GetBehaviours()) {
            const auto* p = dynamic_cast<const Panel*>(b);
            if (!p || p->clipping != Panel::Clipping::clip) continue;
            // Views of panels further up go through the world into this panel's units; its own
            // view is in them already.
            const Rect view = p == &panel ? p->GetView() : Transform(back * n->GetMatrix(), p->GetView());
            clip = clip ? Intersect(*clip, view) : view;
        }
    return clip;
}

// The soft edges and the picture of the nearest clipping panel, in the units of this one.
std::optional<FlatMask> GetMask(const Panel& panel) {
    for (const Node* n = panel.GetNode(); n; n = n->GetParent())
        for (const Behaviour* b : n->GetBehaviours()) {
            const auto* p = dynamic_cast<const Panel*>(b);
            if (!p || p->clipping != Panel::Clipping::clip) continue;
            // The nearest clipping panel decides alone: if it has neither softness nor picture,
            // one further up isn't asked.
            if (p->clipSoftness == Vec2{} && !p->clipTexture) return {};
            const Rect view = p->GetView(),
                       area = p == &panel ? view : Transform(panel.GetNode()->GetMatrix().Inverse() * n->GetMatrix(), view);
            // The softness is in units of the clipping panel and is scaled like its width.
            const float scale = area.width / std::max(view.width, 1e-3f);
            return FlatMask{area, p->clipSoftness * scale, p->clipTexture.Get()};
        }
    return {};
}

}  // namespace

void PanelPainter::Paint(Panel& panel, const std::vector<std::uint32_t>& mine) {
    const auto& items = WidgetTree::Get().GetItems();
    bool isChanged = edition != GetGlyphEdition();
    // The depths are compared with copies from the last sorting, so a change of depth is noticed
    // without a new version of the tree.
    for (std::size_t i = 0; i < mine.size() && !isChanged && i < depths.size(); ++i) isChanged = items[mine[i]].widget->depth != depths[i];
    if (tree != WidgetTree::Get().GetVersion() || isChanged) {
        std::vector<Widget*> sorted;
        depths.clear();
        for (const std::uint32_t i : mine) {
            sorted.push_back(items[i].widget);
            depths.push_back(items[i].widget->depth);
        }
        // Stable, so widgets of equal depth keep the order in which the tree lists them.
        std::stable_sort(sorted.begin(), sorted.end(), [](const Widget* a, const Widget* b) { return a->depth < b->depth; });
        isChanged = isChanged || sorted != order;
        order = std::move(sorted);
        tree = WidgetTree::Get().GetVersion();
        // Has to be stored before Refresh, which hashes it: that way a new edition redraws all
        // widgets of the panel.
        edition = GetGlyphEdition();
    }
    const float pixels = GetPixelsPerUnit(panel);
    // Every widget is refreshed, even once a change is known, because |= doesn't stop early.
    for (const std::uint32_t i : mine) isChanged |= Refresh(panel, *items[i].widget, items[i].alpha, pixels);
    if (!isChanged) return;

    used = 0;
    for (Widget* w : order)
        if (w->picture->alpha * w->color.a > 0)
            for (const Drawing::Run& run : w->picture->drawing.GetRuns()) Add(run, w->picture->alpha);
}

// Redraws a widget if its look or place has changed.
bool PanelPainter::Refresh(Panel& panel, Widget& w, float alpha, float pixels) {
    if (!w.picture) w.picture = std::make_unique<WidgetPicture>();
    WidgetPicture& p = *w.picture;
    // Alpha stays out of the hash: a fade only rebuilds the batches, where Add applies it, and
    // spares the widget's Draw.
    bool isChanged = p.alpha != alpha;
    p.alpha = alpha;
    const bool hasPlace = p.panel == &panel && p.place == w.GetNode()->GetPlaceVersion();
    if (!hasPlace) {
        const Mat4 toPanel = GetPlaceIn(w.GetNode(), panel.GetNode());
        // Zero forces a redraw, because a stored look always has its lowest bit set. If the
        // version is new but the matrix is the same, the drawing is kept.
        if (p.panel != &panel || toPanel != p.toPanel) p.look = 0;
        p.toPanel = toPanel;
        p.panel = &panel;
        p.place = w.GetNode()->GetPlaceVersion();
    }
    const std::uint64_t look = LookHash::Of(w.size, w.color, w.pivot, w.GetLook(), pixels, edition) | 1;
    if (look == p.look) return isChanged;
    p.look = look;
    // The length of the first column is the scale along x, also when the widget is turned.
    const Vec3 scale{Vec3{p.toPanel.m[0], p.toPanel.m[1], p.toPanel.m[2]}.Length(), 0, 0};
    p.drawing.Start(p.toPanel, pixels * RoundScale(scale.x));
    w.Draw(p.drawing);
    return true;
}

FlatBatch& PanelPainter::BatchFor(const Drawing::Run& run) {
    if (used > 0) {
        // Only the last batch can be joined; going further back would change what is painted over
        // what.
        FlatBatch& last = *batches[used - 1];
        const bool sameMaterial = last.material == run.material;
        if (sameMaterial && last.texture == run.texture && hadPicture[used - 1] == !run.isPlain) return last;
        // Plain triangles use the white corner of a page of letters.
        if (sameMaterial && !run.material && run.isPlain && HasWhiteCorner(last.texture.Get())) return last;
        // A batch that is plain so far can take on the texture of the next run, because its
        // vertices already point at the white corner.
        if (sameMaterial && !run.material && !hadPicture[used - 1] && HasWhiteCorner(run.texture.Get())) {
            last.texture = run.texture;
            hadPicture[used - 1] = true;
            return last;
        }
    }
    // The two lists grow together, so that an index fits both.
    if (used == batches.size()) {
        batches.push_back(std::make_unique<FlatBatch>());
        hadPicture.push_back(false);
    }
    FlatBatch& batch = *batches[used];
    hadPicture[used++] = !run.isPlain;
    batch.texture = run.texture;
    batch.material = run.material;
    batch.vertices.clear();
    batch.indices.clear();
    return batch;
}

void PanelPainter::Add(const Drawing::Run& run, float alpha) {
    if (run.indices.empty()) return;
    FlatBatch& batch = BatchFor(run);
    const auto first = std::uint32_t(batch.vertices.size());
    batch.vertices.insert(batch.vertices.end(), run.vertices.begin(), run.vertices.end());
    // Indices count within their run: 0, 1, 2 added to a batch of 8 vertices become 8, 9, 10.
    for (const std::uint32_t i : run.indices) batch.indices.push_back(first + i);
    if (alpha >= 1) return;
    // Alpha is the top byte: 200 at an alpha of 0.5 becomes 100, and the colour below is kept.
    // Only the copies change, so the widget's drawing can be used again with another alpha.
    for (auto v = batch.vertices.begin() + first; v != batch.vertices.end(); ++v)
        v->color = (v->color & 0xFFFFFF) | std::uint32_t(float(v->color >> 24) * alpha + 0.5f) << 24;
}

void PanelPainter::Collect(const Panel& panel, const Camera& camera, std::vector<FlatItem>& out) {
    if (!used || !panel.IsSeenBy(camera)) return;
    const Root* root = Root::Get();
    const Mat4& place = panel.GetNode()->GetMatrix();
    // Only the interface's own camera has this raster; for others the panel keeps its exact place.
    const Mat4 matrix = root && root->camera.Get() == &camera ? SnapToScreen(place) : place;
    const auto clip = GetClip(panel);
    if (clip && (clip->width <= 0 || clip->height <= 0)) return;
    const auto mask = GetMask(panel);
    for (std::size_t i = 0; i < used; ++i) {
        FlatBatch& b = *batches[i];
        // A batch that was drawn with a picture is left out while its texture is missing, instead
        // of showing as plain colour.
        if (hadPicture[i] && !b.texture) continue;
        b.matrix = matrix;
        b.clip = clip;
        b.mask = mask;
        // The items point to the painter's own batches, whose content the next Paint may replace.
        out.push_back({&b, panel.GetSortingLayerIndex(), panel.GetOrder()});
    }
}

void PaintPanels() {
    WidgetTree& tree = WidgetTree::Get();
    tree.Update();
    // Has to come before painting, where the alpha of each item is read.
    tree.PassAlphaDown();
    for (const auto& entry : tree.GetPanels()) entry.panel->GetPainter().Paint(*entry.panel, entry.items);
}

void CollectPanels(const Camera& camera, std::vector<FlatItem>& out) {
    WidgetTree::Get().Update();  // a camera may draw before the next layout
    for (const auto& entry : WidgetTree::Get().GetPanels())
        if (entry.panel->alpha > 0) entry.panel->GetPainter().Collect(*entry.panel, camera, out);
}

}  // namespace engine
