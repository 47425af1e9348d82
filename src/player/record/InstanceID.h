// The ID of a thing that can exist more than once: "ITM-42-KQZB-1734900000".
#pragma once
#include <random>

#include "foundation/text/UniKey.h"

namespace User {

namespace InstancePrefix {
inline constexpr std::string_view item = "ITM", costume = "COS", character = "CH", durable = "DUR", mission = "MI", device = "I";
}
inline std::string GenarateInstanceID(std::string_view prefix) { return Service::String::IUnikey(prefix, 4); }

// Unique among all devices, and all runs of the game.
inline std::string UniqueID() {
    std::random_device random;
    std::string id;
    for (int i = 0; i < 3; ++i) id += std::to_string(random()) + (i < 2 ? "-" : "");
    return id;
}

}  // namespace User
