#include "services/game/Procedures.h"

#include <algorithm>

#include "core/NumberText.h"
#include "services/game/ReadCall.h"
#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Names.h"
#include "services/game/storage/Boards.h"
#include "services/game/storage/Objects.h"

namespace services::game {

namespace {

constexpr const char* nothing = "{}";
constexpr std::size_t maxPayloadBytes = 4 << 10;

// ---- Notifications ----

struct SendNotification {
    std::string userId, subject;
    std::int32_t code = 0;
    core::Json content;
    bool persistent = false;
    FIELDS(userId, subject, code, content, persistent);
};

std::string Send(Desk& desk, SendNotification n, const Notify& notify) {
    const bool isToSelf = n.userId == desk.userId;
    const bool isKnown =
        (n.code == 101 && n.subject == "duplicatelogin" && isToSelf) || (n.code == 102 && n.subject == "invite" && !isToSelf);
    Require(isKnown, Reason::refused, "players do not send such notifications to each other");
    Require(n.content.IsObject() || n.content.IsNull(), Reason::badInput, "the content is an object");
    Require(core::ToJson(n.content).size() <= maxPayloadBytes, Reason::tooBig, "a notification has at most 4 KB");
    Require(HasAccount(desk, n.userId), Reason::notFound, "there is no such player");
    Require(desk.Take("notify " + desk.userId + n.userId, 10, std::chrono::minutes(1)), Reason::tooFast,
            "too many notifications to one player");
    if (n.code == 102) n.content.Set("name", DisplayNameOf(desk, desk.userId));
    desk.after([=, sender = desk.userId, created = desk.Now() / 1000] {
        notify(n.userId, {n.code, n.subject, core::ToJson(n.content), sender, created});
    });
    return nothing;
}

// ---- Profiles ----

struct UpdateMetadata {
    std::string userId;
    core::Json metadata;
    FIELDS(userId, metadata);
};

std::string SetMetadata(Desk& desk, const UpdateMetadata& wanted) {
    Require(wanted.metadata.IsObject(), Reason::badInput, "a profile is an object");
    core::Json open = core::Json::Object();
    for (std::size_t i = 0; i < wanted.metadata.Size(); ++i) {
        const std::string& key = wanted.metadata.keys[i];
        if (key == "CustomId" || key == "Email" || key == "CurrentIdentity") continue;
        open.keys.push_back(key);
        open.items.push_back(wanted.metadata.items[i]);
    }
    const std::string text = core::ToJson(open);
    Require(text.size() <= maxPayloadBytes, Reason::tooBig, "a profile has at most 4 KB");
    desk.db.Run("UPDATE accounts SET metadata = ? WHERE id = ?", text, desk.userId);
    return nothing;
}

struct FindAccount {
    std::string displayName, operation;
    FIELDS(displayName, operation);
};
struct FoundUser {
    std::string displayName, avatarUrl, userId, username;
    bool online = false;
    std::string customId;  // always empty
    core::JsonText metadata;
    FIELDS(displayName, avatarUrl, userId, username, online, customId, metadata);
};
struct Found {
    FoundUser user;
    core::JsonText wallet{"{}"};
    FIELDS(user, wallet);
};
struct FoundAccounts {
    bool success = true;
    std::vector<Found> userIds;
    FIELDS(success, userIds);
};

std::string Find(Desk& desk, const FindAccount& wanted) {
    Require(wanted.operation == "equal", Reason::refused, "accounts are found by their whole name only");
    FoundAccounts found;
    const std::string key = NameKey(wanted.displayName);
    const auto row = desk.db.One<std::string>("SELECT id FROM accounts WHERE displayNameKey = ? AND displayNameKey <> ''", key);
    if (row)
        for (wire::game::User& u : FindUsers(desk, {std::get<0>(*row)}))
            found.userIds.push_back({{u.displayName, u.avatarUrl, u.id, u.userName, u.online, {}, u.metadata}});
    return core::ToJson(found);
}

// ---- Boards ----

struct WriteLeaderboard {
    std::string leaderboardId, tragetId;
    std::int64_t score = 0, subscore = 0;
    FIELDS(leaderboardId, tragetId, score, subscore);
};

std::string Judge(Desk& desk, const WriteLeaderboard& wanted) {
    Require(wanted.leaderboardId == "vote" || wanted.leaderboardId == "report", Reason::refused,
            "nobody writes others' scores on this board");
    Require(wanted.tragetId != desk.userId, Reason::refused, "nobody judges himself");
    Require(wanted.score == 1 && wanted.subscore == 0, Reason::refused, "every voice counts once");
    Require(HasAccount(desk, wanted.tragetId), Reason::notFound, "there is no such player");
    Require(desk.Take("judge " + desk.userId, 30, std::chrono::hours(1)), Reason::tooFast, "too many votes in an hour");
    AddToBoard(desk, wanted.leaderboardId, wanted.tragetId, 1, 0);
    return nothing;
}

struct ListRecords {
    std::string leaderboardId;
    std::int32_t limit = 100;
    FIELDS(leaderboardId, limit);
};
struct ListedRecord {
    std::string leaderboard_id, owner_id, display_name, avatar_url, username;
    std::int64_t score = 0, subscore = 0;
    FIELDS(leaderboard_id, owner_id, display_name, avatar_url, username, score, subscore);
};
struct ListedRecords {
    bool success = true;
    std::vector<ListedRecord> records;
    FIELDS(success, records);
};

std::string List(Desk& desk, const ListRecords& wanted) {
    RuleOf(desk, wanted.leaderboardId);
    ListedRecords list;
    for (const auto& [owner, displayName, avatarUrl, userName, score, subscore] :
         desk.db.All<std::string, std::string, std::string, std::string, std::int64_t, std::int64_t>(
             "SELECT owner, displayName, avatarUrl, userName, score, subscore FROM records JOIN accounts ON id = owner WHERE board = ? "
             "ORDER BY score DESC, reached, owner LIMIT ?",
             wanted.leaderboardId, std::int64_t(std::clamp(wanted.limit, 0, 100))))
        list.records.push_back({wanted.leaderboardId, owner, displayName, avatarUrl, ShownUserName(userName), score, subscore});
    return core::ToJson(list);
}

struct CreateLeaderboard {
    std::string name, sort, opt, reset;
    bool authoritative = false;
    FIELDS(name, sort, opt, reset, authoritative);
};

std::string Create(Desk& desk, const CreateLeaderboard& wanted) {
    Require(!wanted.name.empty() && IsSoundText(wanted.name, 64), Reason::badInput, "a board needs a name");
    Require(wanted.sort == "desc", Reason::refused, "all boards are descending");
    Require(wanted.opt == "best" || wanted.opt == "incr" || wanted.opt == "set", Reason::badInput,
            "a board keeps the best score, the last (set) or the sum (incr)");
    desk.db.Run("INSERT OR IGNORE INTO boards VALUES (?, ?, ?)", wanted.name, wanted.opt, std::int64_t(!wanted.authoritative));
    return nothing;
}

// ---- Mail ----

struct ClaimReward {
    std::string userId, collection, key;
    std::vector<std::string> mailKeys;
    FIELDS(userId, collection, key, mailKeys);
};

struct AddEmail {
    std::string userId, collection, key;
    core::Dict<wire::game::Mail> values;
    FIELDS(userId, collection, key, values);
};

std::string Add(Desk& desk, const AddEmail& wanted) {
    Require(HasAccount(desk, wanted.userId), Reason::notFound, "there is no such player");
    std::vector<wire::game::Mail> mails;
    for (const auto& [key, mail] : wanted.values) {
        mails.push_back(mail);
        mails.back().InstantID = key;
    }
    SendMail(desk, wanted.userId, mails);
    return nothing;
}

bool IsOperator(const Desk& desk) {
    std::string_view rest = desk.office.settings.operators;
    while (!rest.empty()) {
        const std::string_view one = rest.substr(0, rest.find(','));
        if (core::Trimmed(one) == desk.userId) return true;
        rest.remove_prefix(std::min(rest.size(), one.size() + 1));
    }
    return false;
}

}  // namespace

std::string CallProcedure(Desk& desk, const std::string& id, std::string_view payload, const Notify& notify) {
    if (id == "send_notification") return Send(desk, ReadCall<SendNotification>(payload, id), notify);
    if (id == "update_metadata") return SetMetadata(desk, ReadCall<UpdateMetadata>(payload, id));
    if (id == "write_leaderboard") return Judge(desk, ReadCall<WriteLeaderboard>(payload, id));
    if (id == "leaderboardRecords_list") return List(desk, ReadCall<ListRecords>(payload, id));
    if (id == "find_account") return Find(desk, ReadCall<FindAccount>(payload, id));
    if (id == "claim_reward") {
        const auto claim = ReadCall<ClaimReward>(payload, id);
        Require(claim.collection == "saves" && claim.key == "mailbox", Reason::refused, "rewards are in the mailbox only");
        ClaimMails(desk, claim.mailKeys);
        return nothing;
    }
    if (id == "create_leaderboard" || id == "add_email") {
        Require(IsOperator(desk), Reason::refused, "only operators do this");
        return id == "add_email" ? Add(desk, ReadCall<AddEmail>(payload, id)) : Create(desk, ReadCall<CreateLeaderboard>(payload, id));
    }
    throw Refusal(Reason::refused, "nobody does this");
}

}  // namespace services::game
