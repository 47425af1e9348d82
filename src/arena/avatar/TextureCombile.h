// Mixes the palette of a costume with the colour of a seat. Seats are handled one after the other, a moment after the request,
// so that a match doesn't start with all of that work at once. Results are kept until the program ends.
//
//     TextureCombile::Instant()->Capture(blue, avatar, [](engine::Texture* palette) { ... }, team);
#pragma once
#include <functional>

#include "engine/Node.h"
#include "engine/draw/Texture.h"

class AvatarObj;

class TextureCombile : public engine::Behaviour {
public:
    using CaptureCallback = std::function<void(engine::Texture*)>;

    static TextureCombile* Instant();                                                   // creates a new one, good for one capture
    void Capture(engine::Color, const AvatarObj&, CaptureCallback, std::int32_t seat);  // seat -1: at once, and not kept
    void Des();

    FIELDS_AFTER(engine::Behaviour);

private:
    engine::Routine Bake(engine::Color, engine::Ref<AvatarObj>, CaptureCallback, std::int32_t seat, std::string key);
};
