// One of the faces that can be sent in place of words.
#pragma once
#include "engine/widgets/Image.h"

class MessageFace : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    std::int32_t index = 0;  // in Store::GUI().EmoSprites

    void Send();
    FIELDS_AFTER(engine::Behaviour, picture);
    CALLS(Send);
};
