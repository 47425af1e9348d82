// The colours of one kind of piece, by name: what "sun" or "slate" looks like is written once, in ui/paints.json.
#pragma once
#include "engine/Asset.h"
#include "engine/Math.h"

namespace engine {

struct PaintColors {
    Color face, side, text, outline{0, 0, 0, 0};
    FIELDS(face, side, text, outline);
};

class Paint : public Resource, public PaintColors {
public:
    explicit Paint(const PaintColors& c) : PaintColors(c) {}
};

}  // namespace engine
