#include "engine/motion/Look.h"

#include "engine/draw/FlatSprite.h"

namespace engine {

Look::Look(const Node& node) : panel(nullptr), widget(nullptr), sprite(node.Get<FlatSprite>()) {}

float Look::GetAlpha() const { return sprite ? sprite->color.a : 1; }
void Look::SetAlpha(float alpha) {
    if (sprite) sprite->color.a = alpha;
}

Color Look::GetColor() const { return sprite ? sprite->color : Color{}; }
void Look::SetColor(Color color) {
    if (sprite) sprite->color = color;
}

Vec2 Look::GetSize() const { return sprite ? sprite->size : Vec2{}; }
void Look::SetSize(Vec2 size) {
    if (sprite) sprite->size = size;
}

bool IsOnScreen(const Node&) { return false; }

}  // namespace engine
