// The colours of one kind of piece, by name: what "sun" or "slate" looks like is written once, in ui/paints.json.
#pragma once
#include "engine/Asset.h"
#include "engine/Math.h"

namespace engine {

struct PaintColors {
    Color face, side, text;
    Color outline{0, 0, 0, 0};  // around texts; clear for none
    Color light;                // in the middle of a picture's ground
    FIELDS(face, side, text, outline, light);
};

class Paint : public Resource, public PaintColors {
public:
    explicit Paint(const PaintColors& c) : PaintColors(c) {}
};

// Single colours by name, as templates write them for texts: "ink", "sun.side". False when there is none of that name.
bool ReadPaintName(std::string_view, Color&);

}  // namespace engine
