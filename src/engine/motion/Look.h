// Look: the alpha, colour and size of what a node shows, for tweens and clips: of its panel, widget, sprite or model,
// whichever it has. A node that shows nothing ignores all values.
#pragma once
#include "engine/Node.h"

namespace engine {

class FlatSprite;
class MeshRenderer;
class Panel;
class Widget;

class Look {
public:
    explicit Look(const Node&);

    float GetAlpha() const;
    void SetAlpha(float);
    Color GetColor() const;
    void SetColor(Color);
    Vec2 GetSize() const;
    void SetSize(Vec2);

private:
    Panel* panel;
    Widget* widget;
    FlatSprite* sprite;
    MeshRenderer* model;
};

// Below a panel: animations there use real time, so that screens stay animated while the game is paused.
bool IsOnScreen(const Node&);

}  // namespace engine
