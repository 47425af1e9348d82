// His friends, as the game server told them last. They are not saved.
#pragma once
#include "player/OwnerTools.h"

class UtilsFriend : public OwnerTools::ObjectUtility {};
