// The grounds of which islands are made.
#pragma once
#include "core/Fields.h"

ENUM(MapTerrain, none, greenfield, dryfield, snowfield)
