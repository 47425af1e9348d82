// Turns what the game server keeps into the player's record and back. What cannot be read is left out, with a line in the log;
// only a saved game that cannot be read is an error, since nothing may take its place.
#pragma once
#include <vector>

#include "online/GameSocket.h"
#include "player/api/ApiResult.h"
#include "player/record/UserProperty.h"

namespace NakamaUtility {

namespace Collection {
inline constexpr std::string_view saves = "saves";
}
namespace KeyData {
inline constexpr std::string_view gamedata = "gamedata", uploadtoken = "uploadtoken", mailbox = "mailbox";
// Only their owner may read these: personal details, and mails being claimed.
inline constexpr std::string_view contacts = "contacts", mailclaims = "mailclaims";
}  // namespace KeyData

using Objects = std::vector<wire::game::StoredObject>;
using Mails = User::Model::List<User::Model::MailBox>;

struct UploadToken {
    std::string token;   // names device and account
    std::string upload;  // names this upload
    FIELDS(token, upload);
};

// All that one save writes; private parts are objects of their own. The server accepts it only in place of one of the uploads in `follows`.
Objects PackSave(User::Model::GameData&, const UploadToken&, const std::vector<std::string>& follows);

struct Saved {
    User::UserProperty record;
    std::string upload;  // neverUploaded while the server has no save of this player
};
inline constexpr std::string_view neverUploaded = "none";
Saved ParseToUserData(const std::string& userID, User::Model::Profile, const Objects&);  // throws std::runtime_error
Mails ParseToMailBox(std::string_view json);

// Names, pictures and addresses belong to the account, so a profile takes them from there, whatever else it holds.
void TakeFromAccount(User::Model::Profile&, const wire::game::User&);
void TakeFromAccount(User::Model::Profile&, const wire::game::Account&);

// Why a sign-in failed. Temporary problems read as ServerUnavailable, TransactionFailed or UnkownError.
GameApi::ErrorCode ErrorOf(wire::game::Reason);

User::Model::Profile ParseToProfile(const wire::game::User&);
User::Model::Profile ParseToProfile(const wire::game::Account&);

// Matched players work these out by themselves, with the same result: who handles the match, and who plays with whom.
using Users = std::vector<wire::game::Presence>;
Users GetUserHandle(Users);  // by their ids
const wire::game::Presence& ChooseUserHandle(const Users&);  // there is at least one
std::int32_t TeamIndexOrder(const Users&, std::string_view userID,
                            std::int32_t maxPlayer);  // the first half of them is team 0, the others are 1
std::string GetMyTeam(std::string_view sessionId);                                           // the last part of it names the team
bool IsOtherTeamFull(const Users&, std::int32_t maxPlayer);

}  // namespace NakamaUtility
