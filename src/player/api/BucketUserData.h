// Loading and saving the player's record.
#pragma once
#include "player/api/Bucket.h"

namespace Bucket {

struct UserData {
    using User = std::shared_ptr<::User::UserData>;

    static void GetOwnerUserData(std::function<void(User)>);  // none: it could not be read
    static bool UserDataIsReady() { return Owner::User != nullptr; }
    static void GetOtherUserData(const std::string& playerID, std::function<void(User)>);

    // Unless forced, this costs nothing when nothing has changed, so call it whenever something may have.
    static void Save(bool isForce, std::function<void(bool isSaved)> done = {});
    static void PrivateSave() { Save(false); }
    static bool IsSaving();
};

}  // namespace Bucket
