// His items.
#pragma once
#include "player/OwnerTools.h"

class UtilsItemBag : public OwnerTools::ObjectUtility {};
