// What called an operation by name: the node that was pressed, or what an animation event carries.
#pragma once
#include <string>

#include "engine/Ref.h"

namespace engine {
class Node;
}

namespace core {
struct Cause {
    engine::Ref<engine::Node> node;
    std::string text;
    double number = 0;
    bool flag = false;
};
}  // namespace core

namespace engine {
using core::Cause;
}
