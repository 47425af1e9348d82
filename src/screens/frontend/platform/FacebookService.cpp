/*
 * Connects the game to the social network's library, which may be absent. Init, login and the
 * friend list then still call back, with an empty result where one is expected, so callers need no
 * case of their own. A successful login is kept in OwnerUser until Logout or the next login, and
 * friends are converted into the game's own user records.
 */
#include "screens/frontend/platform/FacebookService.h"

#include "engine/Time.h"
#include "player/record/UserProperty.h"
#include "screens/frontend/platform/sdk/SocialSdk.h"

void FacebookService::Init(const std::function<void()>& done) {
    OnHideUnity(true);  // the game may have restarted under an open window
    static bool isStarted = false;
    // The order matters: without a library the flag stays unset. After the first start, later
    // calls go straight to done.
    if (!SocialSdk::library || std::exchange(isStarted, true)) return done();
    SocialSdk::library->Init(done, OnHideUnity);
}

void FacebookService::FacebookLogin(std::function<void(std::optional<UserInfo>)> done) {
    if (!SocialSdk::library) return done({});
    SocialSdk::library->Login({"public_profile", "email", "user_friends"}, [done = std::move(done)](std::optional<UserInfo> user) {
        // The login window may have stopped the game through OnHideUnity.
        OnHideUnity(true);  // whatever the result
        // Set before done runs, so that the callback finds it up to date. An empty result also
        // clears the previous user.
        OwnerUser = user;
        done(std::move(user));
    });
}

void FacebookService::GetProfile(const std::string& userID, std::function<void(std::optional<FriendData>, std::string)> done) {
    SocialSdk::library->GetProfile(userID, std::move(done));
}

void FacebookService::GetGameFriends(std::function<void(Bucket::Friend::List)> done) {
    if (!IsReady()) return done({});
    SocialSdk::library->GetGameFriends([done = std::move(done)](const std::vector<FriendData>& friends) {
        Bucket::Friend::List list;
        for (const FriendData& each : friends) list.push_back(Convert(each));
        done(std::move(list));
    });
}

User::Inspector::UserFriend FacebookService::Convert(const FriendData& one) {
    auto record = std::make_shared<User::UserProperty>();
    // The network's id stands in for both ids, since this record does not come from the game's
    // server.
    record->UserID = record->Profile.PlayerID = one.id;
    record->Profile.DisplayName = one.defaultName;
    record->Profile.imageUrl = one.image_profile();
    const auto user = User::UserData::Make(record, false);
    // Must come before the return, which copies the profile: set later, it would be missing from
    // the copy.
    user->Profile->RawObject = one;
    return {.ID = one.id,
            .Profile = std::make_shared<User::Inspector::Profile>(*user->Profile),
            .UserData = user,
            .IsNotZarnikPlayer = true,
            .IsFacebookFriend = true};
}

void FacebookService::Logout() {
    if (SocialSdk::library) SocialSdk::library->Logout();
    OwnerUser.reset();
}

// Speed 0 halts the game while the network's window covers it; showing the game again always sets
// 1, whatever the speed was before.
void FacebookService::OnHideUnity(bool isGameShown) { engine::SetSpeed(isGameShown ? 1 : 0); }
