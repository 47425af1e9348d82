/*
 * Passes the game's questions about other players to the server through operation() and writes the
 * answers into the signed-in player's record. Answers come later, so callbacks look at Owner::User
 * again before they touch the record. Mails with a server copy take the longest path: ClaimMail
 * puts an open claim into the record and saves it, AskFor sends it, Take adds the rewards and Tell
 * answers whoever waits in asked. FinishClaims starts that path again for claims still in the
 * record.
 */
#include "player/api/BucketSocial.h"

#include <algorithm>

#include "engine/Log.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/record/InstanceID.h"
#include "player/save/LocalMails.h"
#include "player/tools/UtilsBlackList.h"
#include "player/tools/UtilsFriend.h"
#include "player/tools/UtilsMail.h"
#include "player/tools/UtilsProfile.h"
#include "player/views/Account.h"
#include "player/views/Stat.h"

namespace Bucket {

namespace {

using FriendView = User::Inspector::UserFriend;

FriendView FriendOf(User::Model::Profile profile) {
    // Initialisers in braces run in order, so PlayerID is copied before the profile is moved into
    // the view.
    return {.ID = profile.PlayerID, .Profile = std::make_shared<Profile::View>(std::move(profile))};
}

}  // namespace

// ---- The player's own profile. The server decides; the record follows.

void Profile::ChangeDisplayName(Text name, std::function<void(bool, GameApi::ErrorCode)> callback) {
    operation().ChangeDisplayName(name, [name, callback = std::move(callback)](const auto& answer) {
        if (answer.IsSuccess() && Owner::User) {
            Owner::Tools()->Profile->ChangeDisplayName(name);
            UserData::PrivateSave();
        }
        if (callback) callback(answer.IsSuccess(), answer.error.errorCode);
    });
}
void Profile::ChangeAvatar(Text avatar, Flag callback) {
    operation().ChangeImagaeUrl(avatar, [avatar, callback = std::move(callback)](const auto& answer) {
        if (answer.IsSuccess() && Owner::User) {
            Owner::Tools()->Profile->ChangeAvatar(avatar);
            UserData::PrivateSave();
        }
        if (callback) callback(answer.IsSuccess());
    });
}
void Profile::GetProfile(Text keywords, Found<std::vector<View>> callback) {
    operation().GetUserProfile(keywords, [callback = std::move(callback)](const auto& answer) {
        if (!answer.IsSuccess()) return callback({});
        std::vector<View> found;
        for (const auto& profile : answer.result) found.emplace_back(profile);
        callback(std::move(found));
    });
}
void Profile::UploadProfile(std::function<void()> done) {
    // Without a login nothing is sent, yet done still runs, so a caller waiting for it goes on.
    // Update comes before the request because the record's own profile is what gets sent.
    if (!Authen::isLogined()) return done ? done() : void();
    Owner::Tools()->Profile->Update();
    operation().UpdateProfile(Owner::User->m_userproperty->Profile, [done = std::move(done)](const auto&) {
        if (done) done();
    });
}

// ---- Friends and boards

void Friend::AddFriend(Text userID, std::function<void(UserFriend)> callback) {
    operation().AddFriends(userID, [userID, callback = std::move(callback)](const auto& answer) {
        UserFriend added;
        if (answer.IsSuccess() && Owner::User) {
            added = Owner::Tools()->Friend->AddFriends(userID);
            if (added) AnalyticsTools::Save("meta/social/addfriend", 1);
            UserData::PrivateSave();
        }
        if (callback) callback(added);
    });
}
void Friend::GetGameFriends(Found<List> callback) {
    operation().GetFriendsList([callback = std::move(callback)](const auto& answer) {
        std::optional<List> friends;
        if (answer.IsSuccess()) {
            friends.emplace();
            for (const auto& profile : answer.result) friends->push_back(FriendOf(profile));
            // The record is updated before the callback, which takes the list by move. The
            // callback may be empty: GetOwnerUserData passes none and wants only this update.
            if (Owner::User) Owner::Tools()->Friend->UpdateFriends(*friends);
        }
        if (callback) callback(std::move(friends));
    });
}
void Friend::GetPlatformFriends(FriendPlatform platform, std::function<void(FriendPlatform, std::optional<List>)> callback) {
    const Found<List> answer = [platform, callback = std::move(callback)](std::optional<List> friends) {
        callback(platform, std::move(friends));
    };
    // Blocked players come from the record and game friends from the server; other platforms go to
    // friendsOfPlatform, whose default answers none. Unlike GetGameFriends, this needs a callback
    // that isn't empty.
    if (platform == FriendPlatform::unban) return answer(Owner::User ? Owner::Tools()->BlackList->GetFriendsBlackList() : List());
    platform == FriendPlatform::game ? GetGameFriends(answer) : friendsOfPlatform(platform, answer);
}
void Friend::FindFriend(Text keywords, Found<List> callback) {
    Profile::GetProfile(keywords, [callback = std::move(callback)](const std::optional<std::vector<Profile::View>>& found) {
        if (!found) return callback({});
        List friends;
        for (const Profile::View& profile : *found) friends.push_back(FriendOf(profile.Raw()));
        callback(std::move(friends));
    });
}

void Friend::GetLeaderBoard(Text board, Found<std::vector<LeaderBoardData>> callback) {
    operation().GetLeaderBoard(board, 50, [callback = std::move(callback)](const auto& answer) {
        if (!answer.IsSuccess()) return callback({});
        std::vector<LeaderBoardData> rows;
        for (const auto& [order, score, profile] : answer.result) rows.push_back({order, score, Profile::View(profile)});
        callback(std::move(rows));
    });
}
void Friend::GetLeaderBoard(Text board, Text playerID, std::function<void(std::int32_t)> callback) {
    operation().GetLeaderBoard(board, playerID, [callback = std::move(callback)](const auto& answer) { callback(answer.result); });
}

void Leaderboard::Updateleadboard() {
    if (!Authen::isLogined()) return;
    const auto& stat = *Owner::User->Stat;
    operation().UpdateLeaderboard(stat.RankExp(), stat.WinCount(), stat.KillCount());
}

// ---- Mails

void UserMail::GetMail(std::function<void(const List&)> callback) {
    operation().GetMails([callback = std::move(callback)](const auto& answer) {
        if (!Owner::User) return callback({});
        // A failed request leaves the mailbox as it was, and the caller gets the mails known so
        // far.
        if (answer.IsSuccess()) Owner::Tools()->Mail->Init(answer.result);
        callback(Owner::User->Account->MailsBox);
    });
}

namespace {

using User::Model::MailClaim;

// Refers into the record itself, so open claims are saved with it. Needs a loaded Owner::User.
std::vector<MailClaim>& OpenClaims() { return Owner::User->m_userproperty->GameData.Record.MailClaims; }

Given Take(const UserMail::List& mails) {
    GameReward::RewardData::List rewards;
    for (const auto& mail : mails)
        if (const auto reward = mail.Reward()) rewards.push_back(*reward);
    // If adding the rewards yields none, Claim doesn't run this mark, so the mails stay and no
    // event is sent.
    return Claim(rewards, GameReward::GetMethod::Mail_Reward, [&] {
        Owner::Tools()->Mail->Remove(mails);
        for (const auto& mail : mails)
            EngineAnalytics::Mail::OnUpdateMail(mail.InstantID(), {}, EngineAnalytics::Mail::MailChangeType::ClaimAttachments);
    });
}

using Person = std::shared_ptr<User::UserData>;

void Tell(const Person& owner, const MailClaim& claim, const Given& given) {
    // extract takes the callers out of the map first, so each is answered once and a callback can
    // start another claim without disturbing the loop. It goes through owner, not Owner::User, so
    // that callers of a former user are answered too.
    const auto waiting = owner->Tools->Mail->asked.extract(claim.RequestID);
    if (waiting.empty()) return;
    for (const UserMail::Taken& callback : waiting.mapped())
        if (callback) callback(given);
}

// The open claim is erased in the same save that adds the reward, so neither is ever saved without the other. A device that no longer
// uploads leaves the gift to the one in use.
void AskFor(const Person& owner, const MailClaim& claim, const UserMail::List& mails) {
    // The user may have changed while the save ran. Callers then get none, but the claim stays
    // open in that user's record for FinishClaims.
    if (Owner::User != owner || operation().sync.IsElsewhere()) return Tell(owner, claim, {});
    std::vector<std::string> ids;
    for (const User::Model::MailBox& mail : claim.Mails) ids.push_back(mail.InstantID);
    operation().ClaimMail(ids, claim.RequestID, [claim, mails, owner](const auto& answer) {
        const bool isGranted = answer.IsSuccess() && Owner::User == owner;
        // Three outcomes: a grant closes the claim and takes the mails; a refusal closes it with
        // nothing; ServerUnavailable leaves it open, since the server may have handled it before
        // the connection broke, and FinishClaims repeats it under the same RequestID.
        if (Owner::User == owner && (isGranted || answer.error.errorCode != GameApi::ErrorCode::ServerUnavailable)) {
            std::erase_if(OpenClaims(), [&](const MailClaim& open) { return open.RequestID == claim.RequestID; });
            // A refusal brings no reward, so this note is what tells a later unforced save that
            // the record has changed.
            owner->Tools->changes.Note();
        }
        Tell(owner, claim, isGranted ? Take(mails) : Given());
    });
}

// Callers who already wait for this claim get the same answer.
void Finish(const MailClaim& claim, UserMail::Taken callback) {
    auto& waiting = Owner::Tools()->Mail->asked[claim.RequestID];
    waiting.push_back(std::move(callback));
    // Size 1 means that nobody was waiting, as after a restart with a claim left in the record, so
    // the request must be sent. From 2 on, the one under way answers them all. An empty callback
    // counts too.
    if (waiting.size() > 1) return;
    UserMail::List mails;
    for (const User::Model::MailBox& mail : claim.Mails) mails.emplace_back(std::make_shared<User::Model::MailBox>(mail), *Owner::User);
    AskFor(Owner::User, claim, mails);
}

bool Holds(const MailClaim& claim, const User::Inspector::UserMailBox& mail) {
    return std::ranges::count(claim.Mails, mail.InstantID(), &User::Model::MailBox::InstantID) > 0;
}

}  // namespace

void UserMail::ClaimMail(const List& mails, Taken callback) {
    if (!Owner::User) return callback ? callback({}) : void();
    // One shared mail is enough to join an open claim. With A and B open, a call for B and C is
    // answered with what A and B held, and C is left for a later call. The claim is copied because
    // its answer erases it from this vector.
    for (const MailClaim& open : OpenClaims())
        if (std::ranges::any_of(mails, [&](const auto& mail) { return Holds(open, mail); }))
            return Finish(MailClaim(open), std::move(callback));
    MailClaim claim{.RequestID = "mail-" + User::UniqueID()};
    // Local mails stay out of the claim, but AskFor below gets the full list, so a grant takes
    // them as well. A claim rebuilt by Finish covers its server mails alone.
    for (const auto& mail : mails)
        if (!mail.isLocal()) claim.Mails.push_back(mail.Raw());
    if (claim.Mails.empty()) {
        const Given given = Take(mails);
        return callback ? callback(given) : void();
    }
    OpenClaims().push_back(claim);
    // Registered before the save, so that a second call in the meantime finds somebody waiting and
    // sends no request of its own.
    Owner::Tools()->Mail->asked[claim.RequestID] = {std::move(callback)};
    Owner::Tools()->changes.Note();
    // The claim must be saved before the server is asked. If the game ends between the grant and
    // the reward, the record still holds the request to repeat.
    UserData::Save(true, [claim, mails, owner = Owner::User](bool) { AskFor(owner, claim, mails); });
}

void UserMail::FinishClaims(const Taken& callback) {
    if (!Owner::User) return;
    // Loops over a copy, as an answer erases its claim from the record's vector.
    for (const MailClaim& claim : std::vector(OpenClaims())) Finish(claim, callback);
}
bool UserMail::isAsked(const User::Inspector::UserMailBox& mail) {
    return std::ranges::any_of(OpenClaims(), [&](const MailClaim& open) { return Holds(open, mail); });
}

// ---- Blocked players

void UserPlayerEntity::SetBlackList(Text userID, Text displayName) {
    if (!Owner::User || userID.empty()) return;
    Owner::Tools()->BlackList->AddBlackList(userID, displayName);
    UserData::PrivateSave();
}
void UserPlayerEntity::RemoveBlackList(Text userID) {
    if (!Owner::User || userID.empty()) return;
    Owner::Tools()->BlackList->RemovedBlackList(userID);
    UserData::PrivateSave();
}

}  // namespace Bucket
