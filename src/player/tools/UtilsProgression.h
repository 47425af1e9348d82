// His experience, and the levels whose rewards he has taken.
#pragma once
#include "player/OwnerTools.h"

class UtilsProgression : public OwnerTools::ObjectUtility {};
