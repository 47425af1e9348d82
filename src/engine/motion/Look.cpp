/*
 * Finds the components of a node that show something and passes alpha, colour and size to the
 * first that has such a value. The order is panel, widget, sprite, model, but panels take part in
 * alpha only and models have no size. The components are looked up once, in the constructor, so a
 * Look does not notice later changes.
 */
#include "engine/motion/Look.h"

#include "engine/draw/FlatSprite.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace engine {

Look::Look(const Node& node)
    : panel(node.Get<Panel>()), widget(node.Get<Widget>()), sprite(node.Get<FlatSprite>()), model(node.Get<MeshRenderer>()) {}

float Look::GetAlpha() const {
    return panel ? panel->alpha : widget ? widget->color.a : sprite ? sprite->color.a : model ? model->color.a : 1;
}
void Look::SetAlpha(float alpha) {
    if (panel) panel->alpha = alpha;
    else if (widget) widget->color.a = alpha;
    else if (sprite) sprite->color.a = alpha;
    else if (model) model->color.a = alpha;
}

Color Look::GetColor() const { return widget ? widget->color : sprite ? sprite->color : model ? model->color : Color{}; }
// Replaces the alpha of the component too, as it is part of the colour.
void Look::SetColor(Color color) {
    if (widget) widget->color = color;
    else if (sprite) sprite->color = color;
    else if (model) model->color = color;
}

Vec2 Look::GetSize() const { return widget ? Vec2{float(widget->GetWidth()), float(widget->GetHeight())} : sprite ? sprite->size : Vec2{}; }
void Look::SetSize(Vec2 size) {
    // Widgets have whole pixels: 99.6 becomes 100.
    if (widget) widget->SetSize(int(std::lround(size.x)), int(std::lround(size.y)));
    else if (sprite) sprite->size = size;
}

bool IsOnScreen(const Node& node) { return node.GetAbove<Panel>(); }

}  // namespace engine
