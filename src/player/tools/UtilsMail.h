// His mails, from the server and of this device.
#pragma once
#include "player/OwnerTools.h"

class UtilsMail : public OwnerTools::ObjectUtility {};
