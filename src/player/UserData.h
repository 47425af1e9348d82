// A player's record in use: the record itself, the views that read it, the tools that change it.
//
//     Owner::User->Resource->Coin();                          // the player who is signed in
//     const auto fox = User::UserData::Make(record, false);   // another player, for a profile page
//
// To keep one beyond the current call, hold the shared pointer: the owner's is replaced whenever the record is read anew.
#pragma once
#include <functional>
#include <memory>

#include "player/OwnerTools.h"

namespace User {

struct UserProperty;  // code that reads it directly includes player/record/UserProperty.h; screens ask the views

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
    // The owner's is assigned to Owner::User at once, before its views and tools are built.
    static std::shared_ptr<UserData> Make(std::shared_ptr<UserProperty>, bool isOwner);
    static void Clear();  // nobody is signed in any more
    ~UserData();

    bool isOwner() const;
    // The record. With `fetch`, state that is kept outside the record while it is in use is first written back into it.
    UserProperty& RawData(bool fetch);

    const std::shared_ptr<UserProperty> m_userproperty;
    std::vector<std::function<void()>> OnUpdateRaw;  // run by RawData(true), in this order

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

// The signed-in player, once the record is loaded.
struct Owner {
    static inline std::shared_ptr<::User::UserData> User;
    static OwnerTools* Tools() { return User ? User->Tools.get() : nullptr; }
};
