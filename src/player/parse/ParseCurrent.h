// The player signed in at the object server, and the objects there. While nobody is signed in, texts are empty, numbers are 0, and
// setters have no effect. Setters change the local objects only; ParseService saves them.
#pragma once
#include "player/parse/ParseObject.h"

namespace ParseCurrent {

struct User {
    static inline ParseObject::Ref CurrentUser;
    static std::string UserID(), Username(), PlayerID();
    static ParseObject::Ref PlayerData(), Profile();
    static void SetPlayerData(ParseObject::Ref), SetProfile(ParseObject::Ref);
};

struct PlayerData {
    static ParseObject::Ref Root() { return User::PlayerData(); }
    static std::int64_t UpdateAt();  // unix milliseconds
    static std::string PlayerID(), UploadToken(), GameData();
    static core::Json MailsBox();  // mails by their ids; throws std::runtime_error when it holds something else
    static core::Json Friends();
    static void SetUploadToken(const std::string&), SetGameData(const std::string&);
    static void SetMailsBox(core::Json), SetFriends(core::Json);
};

struct Profile {
    static ParseObject::Ref Root() { return User::Profile(); }
    static std::int64_t UpdateAt();
    static std::string CurrentIdentity(), DisplayName(), ImageUrl(), FacebookID(), SteamID(), QuickID();
    static std::string Invite();  // the latest invitation; one that exists at sign-in is old
    static std::int64_t Rank(), KillCount(), WinCount(), Vote(), Report();
    static void SetCurrentIdentity(const std::string&), SetDisplayName(const std::string&), SetImageUrl(const std::string&);
    static void SetFacebookID(const std::string&), SetSteamID(const std::string&), SetQuickID(const std::string&);
    static void SetRank(std::int32_t), SetKillCount(std::int32_t), SetWinCount(std::int32_t);
};

}  // namespace ParseCurrent
