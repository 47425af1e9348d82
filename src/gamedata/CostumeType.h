// What a critter wears: a whole costume, or a piece over it.
#pragma once
#include "core/Fields.h"

namespace Costume {

ENUM(CostumeType, none, Skin, Accessorie)

}  // namespace Costume
