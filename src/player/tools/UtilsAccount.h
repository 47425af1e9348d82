// The account's fields in the record: token and status.
#pragma once
#include "player/OwnerTools.h"

class UtilsAccount : public OwnerTools::ObjectUtility {};
