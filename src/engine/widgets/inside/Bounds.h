// Rectangles of the interface: what lies around a node, and what lies in it.
#pragma once
#include "engine/Node.h"

namespace engine {

// The nearest node above that has a rectangle: a widget or a clipping panel; none for the screen.
Node* FindContainer(const Node*);

// The rectangle of a container in the units of a node: widget, clipped panel, or the screen for none.
Rect GetContainerRect(const Node* container, const Node* in);

// The rectangle around all widgets at and below a node, in the units of another node.
Rect GetBounds(const Node* content, const Node* in);

}  // namespace engine
