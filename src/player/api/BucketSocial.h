// Other players: profiles, friends, boards, mails, blocked players.
#pragma once
#include "core/Above.h"
#include "player/api/Claim.h"
#include "player/views/UserFriend.h"
#include "player/views/UserMailBox.h"

ENUM(FriendPlatform, none, game, facebook, steam, unban = 99)  // unban: blocked players

namespace Bucket {

using Text = const std::string&;
using Flag = std::function<void(bool)>;
template <class T> using Found = std::function<void(std::optional<T>)>;  // none: the server did not answer

struct Profile {
    using View = User::Inspector::Profile;

    static void ChangeDisplayName(Text name, std::function<void(bool isChanged, GameApi::ErrorCode)>);  // NameNotAvailable: somebody has it
    static void ChangeAvatar(Text avatar, Flag);
    static void GetProfile(Text keywords, Found<std::vector<View>>);
    static void UploadProfile(std::function<void()> done = {});  // so that others see this player's progress
};

struct Friend {
    using UserFriend = User::Inspector::UserFriend;
    using List = std::vector<UserFriend>;

    struct LeaderBoardData {
        std::int32_t Order = 0;  // from 0 on
        std::int64_t Score = 0;
        Bucket::Profile::View Profile;
    };

    static void AddFriend(Text userID, std::function<void(UserFriend)>);  // none: it failed
    static void GetGameFriends(Found<List>);
    static void GetPlatformFriends(FriendPlatform, std::function<void(FriendPlatform, std::optional<List>)>);
    static void FindFriend(Text keywords, Found<List>);
    static void GetLeaderBoard(Text board, Found<std::vector<LeaderBoardData>>);  // the first fifty
    static void GetLeaderBoard(Text board, Text playerID, std::function<void(std::int32_t)>);  // -1: the server did not answer

    static inline core::Above<void(FriendPlatform, Found<List>)> friendsOfPlatform = [](FriendPlatform, const Found<List>& found) {
        found({});
    };
};

struct Leaderboard {
    static void Updateleadboard();  // the player's rank points, wins and kills
};

struct UserMail {
    using List = std::vector<User::Inspector::UserMailBox>;

    static void GetMail(std::function<void(const List&)>);
    // Takes what is in the mails, and removes them.
    using Taken = std::function<void(const Given&)>;  // what was in them; none: the server refused
    static void ClaimMail(const List&, Taken);
    // Repeats claims that got no answer, because the connection or the game ended. Called with each answer.
    static void FinishClaims(const Taken& = {});
    static bool isAsked(const User::Inspector::UserMailBox&);  // claimed, but not answered yet
};

struct UserPlayerEntity {
    static void SetBlackList(Text userID, Text displayName);
    static void RemoveBlackList(Text userID);
};

}  // namespace Bucket
