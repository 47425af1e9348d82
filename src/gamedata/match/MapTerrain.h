// The kinds of terrain that islands are made of.
#pragma once
#include "core/Fields.h"

ENUM(MapTerrain, none, greenfield, dryfield, snowfield)
