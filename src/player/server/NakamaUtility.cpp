#include "player/server/NakamaUtility.h"

#include <algorithm>
#include <map>

#include "engine/Log.h"


namespace {

// Reads what may be missing or odd; what is wrong goes into the log, never the data itself.
template <class T> bool ReadOrSkip(std::string_view json, T& value, std::string_view what) {
    try {
        core::FromJson(json, value, {.file = what});
        return true;
    } catch (const std::runtime_error& e) {
        engine::LogWarning(std::string(e.what()) + "; left out");
        return false;
    }
}

struct MailClaims {  // an object, as the server wants it
    std::vector<User::Model::MailClaim> claims;
    FIELDS(claims);
};

}  // namespace

GameApi::ErrorCode NakamaUtility::ErrorOf(wire::game::Reason reason) {
    using enum wire::game::Reason;
    using GameApi::ErrorCode;
    switch (reason) {
        case signedOut: return ErrorCode::InvalidSession;
        case wrongLogin: return ErrorCode::InvalidUsernameOrPassword;
        case banned: return ErrorCode::AccountBanned;
        case notFound: return ErrorCode::AccountNotFound;
        case taken: return ErrorCode::UsernameNotAvailable;
        case badInput:
        case refused:
        case tooBig: return ErrorCode::InvalidParams;
        case tooFast: return ErrorCode::TransactionFailed;
        case failed: return ErrorCode::UnkownError;
        case full:  // no more players for the moment
        case unreachable: return ErrorCode::ServerUnavailable;
    }
    return ErrorCode::UnkownError;
}

NakamaUtility::Objects NakamaUtility::PackSave(User::Model::GameData& data, const UploadToken& token,
                                              const std::vector<std::string>& follows) {
    const auto contacts = std::exchange(data.Record.Contacts, {});
    const MailClaims claims{std::exchange(data.Record.MailClaims, {})};
    std::string game = core::ToJson(data);
    data.Record.Contacts = contacts;
    data.Record.MailClaims = claims.claims;
    const auto pack = [](std::string_view key, std::string json, std::int32_t readableBy) {
        return wire::game::StoredObject{.collection = std::string(Collection::saves),
                                        .key = std::string(key),
                                        .value = {std::move(json)},
                                        .read = readableBy,
                                        .write = 1};
    };
    constexpr std::int32_t everybody = 2, owner = 1;
    Objects all{pack(KeyData::uploadtoken, core::ToJson(token), everybody), pack(KeyData::gamedata, std::move(game), everybody),
                pack(KeyData::contacts, core::ToJson(contacts), owner), pack(KeyData::mailclaims, core::ToJson(claims), owner)};
    all.front().follows = follows;
    return all;
}

NakamaUtility::Saved NakamaUtility::ParseToUserData(const std::string& userID, User::Model::Profile profile, const Objects& objects) {
    Saved saved{.record = User::UserProperty::Fresh(userID), .upload = std::string(neverUploaded)};
    User::UserProperty& record = saved.record;
    record.Profile = std::move(profile);
    record.Enable = true;
    UploadToken token;
    core::Dict<std::string> contacts;
    MailClaims claims;
    bool isSaved = false;
    for (const wire::game::StoredObject& object : objects) {
        const std::string& json = object.value.text;
        if (object.key == KeyData::gamedata) {
            record.GameData = User::Model::GameData::Deserialize(json);
            isSaved = true;
        }
        if (object.key == KeyData::uploadtoken) ReadOrSkip(json, token, object.key);
        if (object.key == KeyData::mailbox) record.MailsBox = ParseToMailBox(json);
        if (object.key == KeyData::contacts) ReadOrSkip(json, contacts, object.key);
        if (object.key == KeyData::mailclaims) ReadOrSkip(json, claims, object.key);
    }
    record.Token = token.token;
    if (isSaved) saved.upload = token.upload;
    for (auto& [key, detail] : contacts) record.GameData.Record.Contacts[key] = std::move(detail);
    std::ranges::move(claims.claims, std::back_inserter(record.GameData.Record.MailClaims));
    return saved;
}

NakamaUtility::Mails NakamaUtility::ParseToMailBox(std::string_view json) {
    core::Dict<core::JsonText> entries;
    ReadOrSkip(json, entries, KeyData::mailbox);
    Mails mails;
    for (const auto& [key, entry] : entries) {
        User::Model::MailBox mail;
        if (ReadOrSkip(entry.text, mail, "mail") && !mail.InstantID.empty()) mails.Add(std::move(mail));
    }
    return mails;
}

void NakamaUtility::TakeFromAccount(User::Model::Profile& profile, const wire::game::User& user) {
    profile.Online = user.online;
    profile.Username = user.userName;
    profile.PlayerID = user.id;
    profile.DisplayName = user.displayName;
    profile.imageUrl = user.avatarUrl;
    profile.FacebookId = user.facebookId;
    profile.SteamId = user.steamId;
}
void NakamaUtility::TakeFromAccount(User::Model::Profile& profile, const wire::game::Account& account) {
    TakeFromAccount(profile, account.user);
    profile.Email = account.email;
    profile.CustomId = account.customId;
}

User::Model::Profile NakamaUtility::ParseToProfile(const wire::game::User& user) {
    User::Model::Profile profile;
    if (user.metadata.IsObject() && !ReadOrSkip(user.metadata.text, profile, "profile")) profile = {};
    TakeFromAccount(profile, user);
    return profile;
}
User::Model::Profile NakamaUtility::ParseToProfile(const wire::game::Account& account) {
    User::Model::Profile profile = ParseToProfile(account.user);
    TakeFromAccount(profile, account);
    return profile;
}

// ---- handle and teams

NakamaUtility::Users NakamaUtility::GetUserHandle(Users users) {
    std::ranges::stable_sort(users, {}, &wire::game::Presence::userId);
    return users;
}
const wire::game::Presence& NakamaUtility::ChooseUserHandle(const Users& users) {
    return *std::ranges::min_element(users, {}, &wire::game::Presence::userId);
}
std::int32_t NakamaUtility::TeamIndexOrder(const Users& users, std::string_view userID, std::int32_t maxPlayer) {
    const bool isThere = std::ranges::count(users, userID, &wire::game::Presence::userId) > 0;
    return isThere && std::ranges::count_if(users, [&](const auto& other) { return other.userId < userID; }) >= maxPlayer / 2;
}
std::string NakamaUtility::GetMyTeam(std::string_view sessionId) { return std::string(sessionId.substr(sessionId.rfind('-') + 1)); }
bool NakamaUtility::IsOtherTeamFull(const Users& users, std::int32_t maxPlayer) {
    std::map<std::string, std::int32_t> teams;
    return std::ranges::any_of(users, [&](const auto& user) { return ++teams[GetMyTeam(user.sessionId)] >= maxPlayer / 2; });
}
