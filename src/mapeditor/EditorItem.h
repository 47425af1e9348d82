// An entry of the editor's lists: a map, a kind of block, a thing to put on it, a seat.
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class EditorItem : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Image> picture;
    engine::OptionalRef<engine::Label> caption;
    std::function<void()> pick;

    void Pick() {
        if (const auto run = pick) run();  // a copy, since the call may refill the list
    }
    FIELDS_AFTER(engine::Behaviour, picture, caption);
    CALLS(Pick);
};
