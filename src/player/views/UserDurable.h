// A finishing move, shovel or parachute that the player owns.
#pragma once
#include "gamedata/heroes/DurableData.h"
#include "player/record/Inventory.h"
#include "player/views/Entry.h"

namespace User::Inspector {

class UserDurable : public Entry<Model::Durable> {
public:
    using Entry::Entry;

    const std::string& ID() const { return entry->ID; }
    const ::DurableData* DurableData() const { return row ? row : row = ::DurableData::GetDurableData(ID()); }
    bool Avalible() const { return DurableData(); }

private:
    mutable const ::DurableData* row = nullptr;
};

}  // namespace User::Inspector
