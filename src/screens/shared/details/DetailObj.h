// The entries of ActionItemDetail's lists: what lies on a block, which a tap explains, and what something can do.
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class DetailObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::OptionalRef<engine::Label> word;
    std::function<void()> tell;

    void Tell() { tell(); }
    FIELDS_AFTER(engine::Behaviour, picture, word);
    CALLS(Tell);
};
