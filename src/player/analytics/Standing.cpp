#include "player/analytics/Standing.h"

Standing::Standing(const User::UserData&) {}
