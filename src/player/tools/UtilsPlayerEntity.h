// What he has chosen to play with.
#pragma once
#include "player/OwnerTools.h"

class UtilsPlayerEntity : public OwnerTools::ObjectUtility {};
