// The tree of counters that missions and achievements measure.
#pragma once
#include "player/OwnerTools.h"

class UtilsMemo : public OwnerTools::ObjectUtility {
public:
    ObjectUtility* Initialize(User::UserData&) override;
};
