// The layers that a probe checks: a single one, or all but one.
#pragma once
#include "engine/Scene.h"

namespace probe {

ENUM(TypeIgnoreMask, only_check_for_collisions_with_layerX, ignore_collisions_with_layerX)

inline std::int32_t MaskOf(TypeIgnoreMask type, std::string_view layer) {
    const auto bit = std::int32_t(1u << (std::uint32_t(engine::FindLayer(layer)) % 32));
    return type == TypeIgnoreMask::only_check_for_collisions_with_layerX ? bit : ~bit;
}

}  // namespace probe
