// How often he has bought something, and today's offers.
#pragma once
#include "player/OwnerTools.h"

class UtilsUserPurchase : public OwnerTools::ObjectUtility {};
