// What belongs to this run of the game and is not saved.
#pragma once
#include "player/OwnerTools.h"

class UtilsLocal : public OwnerTools::ObjectUtility {};
