// His mission board.
#pragma once
#include "player/OwnerTools.h"

class UtilMission : public OwnerTools::ObjectUtility {};
