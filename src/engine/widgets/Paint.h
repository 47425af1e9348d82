// The colours of one kind of piece, by name: what "sun" or "slate" looks like is written once, in content/ui/paints.json.
#pragma once
#include "engine/Asset.h"
#include "engine/Math.h"

namespace engine {

class Paint : public Resource {
public:
    Color face, side, text, outline{0, 0, 0, 0};
    FIELDS(face, side, text, outline);
};

}  // namespace engine
