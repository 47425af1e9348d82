/*
 * Loads the player's record or somebody else's, and hands saving to the sync object of
 * operation(). Loading the owner also starts the work that waits for a record: mail claims left
 * open are asked for again and the friend list is refreshed.
 */
#include "player/api/BucketUserData.h"

#include "engine/Log.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketSocial.h"
#include "player/api/GameApiOperator.h"

namespace Bucket {

void UserData::GetOwnerUserData(std::function<void(User)> callback) {
    operation().GetOwnerUserData([callback = std::move(callback)](const auto& answer) {
        engine::LogInfo(answer.IsSuccess() ? "GetOwnerUserData : <color=green>Done</color>" : "GetOwnerUserData : <color=red>Fail</color>");
        if (!answer.IsSuccess()) return callback(nullptr);
        const auto& [record, written] = answer.result;
        const User user = ::User::UserData::Make(record, true);
        user->Tools->changes.NoteUnless(written.file, written.cloud);
        // Must run before the two calls at the end: FinishClaims returns at once while Owner::User
        // is null, and GetGameFriends would then store nothing.
        callback(user);
        EngineAnalytics::UserData::OnGetUserInfo(*user);
        UserMail::FinishClaims();
        Friend::GetGameFriends({});
    });
}

void UserData::GetOtherUserData(const std::string& playerID, std::function<void(User)> callback) {
    operation().GetOtherUserData(playerID, [callback = std::move(callback)](const auto& answer) {
        callback(answer.IsSuccess() ? ::User::UserData::Make(answer.result, false) : nullptr);
    });
}

void UserData::Save(bool isForce, std::function<void(bool)> done) {
    // Without a login, done gets false at once, so callers that go on from there aren't left
    // waiting.
    if (Authen::isLogined()) return operation().sync.Save(isForce, std::move(done));
    if (done) done(false);
}

bool UserData::IsSaving() { return operation().sync.IsSaving(); }

}  // namespace Bucket
