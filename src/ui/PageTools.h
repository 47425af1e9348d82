// Developers' additions to a page: buttons with a function, and nodes to hide and show.
#pragma once
#include <functional>

#include "engine/Node.h"

class PageTools : public engine::Behaviour {
public:
    struct GUIDebuging {
        std::string function;  // written on the button
        std::function<void()> action;
    };
    struct Hide {
        engine::Ref<engine::Node> obj;
    };
    std::vector<GUIDebuging> GUIBtnDebuging;
    std::vector<Hide> hides, shows;
    FIELDS_AFTER(engine::Behaviour);
};
