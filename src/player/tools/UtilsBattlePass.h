// His battle passes.
#pragma once
#include "player/OwnerTools.h"

class UtilsBattlePass : public OwnerTools::ObjectUtility {};
