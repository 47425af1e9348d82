// Players whom he blocks.
#pragma once
#include "player/OwnerTools.h"

class UtilsBlackList : public OwnerTools::ObjectUtility {};
