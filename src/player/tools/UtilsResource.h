// The balances of his currencies.
#pragma once
#include "player/OwnerTools.h"

class UtilsResource : public OwnerTools::ObjectUtility {};
