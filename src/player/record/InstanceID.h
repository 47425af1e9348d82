// The ID of a thing that can exist more than once: "ITM-42-KQZB-1734900000".
#pragma once
#include "foundation/text/UniKey.h"

namespace User {

namespace InstancePrefix {
inline constexpr std::string_view item = "ITM", costume = "COS", character = "CH", durable = "DUR", mission = "MI", device = "I";
}
inline std::string GenarateInstanceID(std::string_view prefix) { return Service::String::IUnikey(prefix, 4); }

}  // namespace User
