// The titles that he has won.
#pragma once
#include "player/OwnerTools.h"

class UtilsMvp : public OwnerTools::ObjectUtility {};
