// His heroes.
#pragma once
#include "player/OwnerTools.h"

class UtilsCharacter : public OwnerTools::ObjectUtility {};
