/*
 * Puts a record together with its views and tools, and switches who is signed in. Make() is the
 * only way to get one: it names the owner, builds the parts and then opens the record to the
 * tables.
 */
#include "player/UserData.h"

#include "player/SignedInRecord.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Profile.h"
#include "player/views/Progression.h"
#include "player/views/Record.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace User {

UserData::UserData(std::shared_ptr<UserProperty> record) : m_userproperty(std::move(record)) {}
UserData::~UserData() = default;

std::shared_ptr<UserData> UserData::Make(std::shared_ptr<UserProperty> record, bool isOwner) {
    static SignedInRecord signedIn;
    // The constructor is private, which rules out make_shared.
    const std::shared_ptr<UserData> user(new UserData(std::move(record)));
    if (isOwner) Owner::User = user;
    user->Build();
    if (isOwner) SignedInPlayer::Set(&signedIn);
    return user;
}

void UserData::Build() {
    Account = std::make_unique<Inspector::Account>(*this);
    Profile = std::make_unique<Inspector::Profile>(*this);
    PlayerEntity = std::make_unique<Inspector::PlayerEntity>(*this);
    Resource = std::make_unique<Inspector::Resource>(*this);
    Progression = std::make_unique<Inspector::Progression>(*this);
    Stat = std::make_unique<Inspector::Stat>(*this);
    Record = std::make_unique<Inspector::Record>(*this);
    Inventory = std::make_unique<Inspector::Inventory>(*this);
    // Comes last, so that the tools find all the views in place while they are initialized.
    Tools = std::make_unique<OwnerTools>(*this);
}

void UserData::Clear() {
    // Goes first, because the object it removes dereferences Owner::User.
    SignedInPlayer::Set(nullptr);
    Owner::User.reset();
}
bool UserData::isOwner() const { return Owner::User.get() == this; }

UserProperty& UserData::RawData(bool fetch) {
    if (fetch)
        for (const auto& update : OnUpdateRaw)
            if (update) update();
    return *m_userproperty;
}

}  // namespace User
