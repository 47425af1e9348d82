// A view of one thing in a player's record: an item, a costume, a hero. As cheap to copy as a pointer, and still readable after the
// thing was removed. An empty view is false:
//
//     if (const UserCostume hat = Owner::User->Inventory->FindCostume("hat_pirate")) ...
#pragma once
#include "player/UserData.h"

namespace User::Inspector {

template <class M> class Entry {
public:
    using Pointer = std::shared_ptr<M>;

    Entry() = default;
    Entry(Pointer entry, UserData& user) : entry(std::move(entry)), user(user.weak_from_this()) {}

    explicit operator bool() const { return entry != nullptr; }
    M& Raw() const { return *entry; }
    const Pointer& GetEntry() const { return entry; }
    friend bool operator==(const Entry& a, const Entry& b) { return a.entry == b.entry; }

protected:
    // The tools of the record that it belongs to, or the signed-in player's when that is no longer in use.
    OwnerTools& m_tools() const {
        const auto record = user.lock();
        return record && record->Tools ? *record->Tools : *Owner::Tools();
    }

    Pointer entry;
    std::weak_ptr<UserData> user;
};

}  // namespace User::Inspector
