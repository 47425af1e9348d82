// A player's record in use: the record itself, the views that read it, the tools that change it.
//
//     Owner::User->Resource->Coin();                          // the player who is signed in
//     const auto fox = User::UserData::Make(record, false);   // somebody else, as his profile shows him
//
// Whoever keeps one beyond the present call holds the shared pointer: the owner's is replaced whenever his record is read
// anew.
#pragma once
#include <functional>
#include <memory>

#include "player/OwnerTools.h"

namespace User {

struct UserProperty;  // what reads it itself includes player/record/UserProperty.h; screens ask the views

namespace Inspector {
class Account;
class Inventory;
class PlayerEntity;
class Profile;
class Progression;
class Record;
class Resource;
class Stat;
}  // namespace Inspector

class UserData : public std::enable_shared_from_this<UserData> {
public:
    // The owner's takes the place in Owner::User at once, before its views and tools are built.
    static std::shared_ptr<UserData> Make(std::shared_ptr<UserProperty>, bool isOwner);
    static void Clear();  // he has signed out
    ~UserData();

    bool isOwner() const;
    // The record. Fetched, everything that lives beside it while it is in use is first written back into it.
    UserProperty& RawData(bool fetch);

    const std::shared_ptr<UserProperty> m_userproperty;
    std::vector<std::function<void()>> OnUpdateRaw;  // what fetching does, in this order

    std::unique_ptr<Inspector::Account> Account;
    std::unique_ptr<Inspector::Profile> Profile;
    std::unique_ptr<Inspector::PlayerEntity> PlayerEntity;
    std::unique_ptr<Inspector::Resource> Resource;
    std::unique_ptr<Inspector::Progression> Progression;
    std::unique_ptr<Inspector::Stat> Stat;
    std::unique_ptr<Inspector::Record> Record;
    std::unique_ptr<Inspector::Inventory> Inventory;
    std::unique_ptr<OwnerTools> Tools;  // none while it is built

private:
    explicit UserData(std::shared_ptr<UserProperty>);
    void Build();
};

}  // namespace User

// The player who is signed in and whose record is there.
struct Owner {
    static inline std::shared_ptr<::User::UserData> User;
    static OwnerTools* Tools() { return User ? User->Tools.get() : nullptr; }
};
