// Owned finishing moves, shovels and parachutes: one of each, for good.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/UserDurable.h"

class UtilsDurable : public OwnerTools::ObjectUtility {
public:
    using UserDurable = User::Inspector::UserDurable;

    UserDurable Find(const DurableData&) const;
    bool IsHave(const DurableData& row) const { return bool(Find(row)); }
    UserDurable AddDurable(const DurableData&);
};
