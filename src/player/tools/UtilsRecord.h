// Contact details, and how far he is in the lessons.
#pragma once
#include "player/OwnerTools.h"

class UtilsRecord : public OwnerTools::ObjectUtility {};
