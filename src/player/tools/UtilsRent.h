// Heroes that he rents for a while.
#pragma once
#include "player/OwnerTools.h"

class UtilsRent : public OwnerTools::ObjectUtility {};
