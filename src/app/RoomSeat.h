// A seat of the room, and who has taken it.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class RoomSeat : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> title, note;  // his name and that of his hero

    FIELDS_AFTER(engine::Behaviour, picture, title, note);
};
