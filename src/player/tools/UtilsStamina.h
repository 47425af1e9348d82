// How often each hero may still play blessed today.
#pragma once
#include "player/OwnerTools.h"

class UtilsStamina : public OwnerTools::ObjectUtility {};
