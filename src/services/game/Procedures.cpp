/*
 * Answers the named procedures that games call with a JSON payload. AllProcedures maps each name
 * to a function; Change, Question and ForOperators wrap those that take a typed record, so that
 * the payload is read into it first, and add the reading mark or the operator check. The functions
 * refuse by throwing through Require, which undoes the call's changes. Notifications wait in
 * desk.after until the changes are safe.
 */
#include "services/game/Procedures.h"

#include <algorithm>

#include "core/NumberText.h"
#include "services/game/ReadCall.h"
#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Names.h"
#include "services/game/storage/Boards.h"
#include "services/game/storage/Objects.h"
#include "wire/Procedures.h"

namespace services::game {

using namespace wire::game;

namespace {

constexpr const char* nothing = "{}";
constexpr std::size_t maxPayloadBytes = 4 << 10;

// ---- Notifications ----

std::string Send(Desk& desk, SendNotification n, const Notify& notify) {
    const bool isToSelf = n.userId == desk.userId;
    // Two kinds pass: 101 "duplicatelogin" to the caller's own account, and 102 "invite" to
    // somebody else.
    const bool isKnown =
        (n.code == 101 && n.subject == "duplicatelogin" && isToSelf) || (n.code == 102 && n.subject == "invite" && !isToSelf);
    Require(isKnown, Reason::refused, "players do not send such notifications to each other");
    Require(n.content.IsObject() || n.content.IsNull(), Reason::badInput, "the content is an object");
    Require(core::ToJson(n.content).size() <= maxPayloadBytes, Reason::tooBig, "a notification has at most 4 KB");
    Require(HasAccount(desk, n.userId), Reason::notFound, "there is no such player");
    // Taken last, so that refused calls do not use up the allowance. It counts per sender and
    // receiver: 10 a minute to one player leave the 10 to the next untouched.
    Require(desk.Take("notify " + desk.userId + n.userId, 10, std::chrono::minutes(1)), Reason::tooFast,
            "too many notifications to one player");
    // The name is filled in from the sender's account, not taken from the call.
    if (n.code == 102) n.content.Set("name", DisplayNameOf(desk, desk.userId));
    // Copies what it needs, since it runs after the transaction, when the Desk and `notify` may be
    // gone. `created` is in seconds: 1700000000123 ms become 1700000000.
    desk.after([=, sender = desk.userId, created = desk.Now() / 1000] {
        notify(n.userId, {n.code, n.subject, core::ToJson(n.content), sender, created});
    });
    return nothing;
}

// ---- Profiles ----

std::string SetMetadata(Desk& desk, const UpdateMetadata& wanted) {
    Require(wanted.metadata.IsObject(), Reason::badInput, "a profile is an object");
    // The new profile replaces the old one whole, so keys that the call leaves out are lost. Three
    // keys are dropped without a refusal and do not count towards the size; Find hands the rest to
    // other players.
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

std::string Find(Desk& desk, const FindAccount& wanted) {
    Require(wanted.operation == "equal", Reason::refused, "accounts are found by their whole name only");
    FoundAccounts found;
    const std::string key = NameKey(wanted.displayName);
    // The second condition keeps a name whose key is empty from matching accounts with an empty
    // key. No match gives an empty list, not a refusal.
    const auto row = desk.db.One<std::string>("SELECT id FROM accounts WHERE displayNameKey = ? AND displayNameKey <> ''", key);
    if (row)
        for (wire::game::User& u : FindUsers(desk, {std::get<0>(*row)}))
            found.userIds.push_back({{u.displayName, u.avatarUrl, u.id, u.userName, u.online, {}, u.metadata}});
    return core::ToJson(found);
}

// ---- Boards ----

std::string Judge(Desk& desk, const WriteLeaderboard& wanted) {
    Require(wanted.leaderboardId == "vote" || wanted.leaderboardId == "report", Reason::refused,
            "players can't write others' scores on this board");
    Require(wanted.tragetId != desk.userId, Reason::refused, "players can't vote for or report themselves");
    Require(wanted.score == 1 && wanted.subscore == 0, Reason::refused, "every vote counts once");
    Require(HasAccount(desk, wanted.tragetId), Reason::notFound, "there is no such player");
    // One allowance for both boards and all targets: 20 votes and 10 reports fill the hour.
    Require(desk.Take("judge " + desk.userId, 30, std::chrono::hours(1)), Reason::tooFast, "too many votes in an hour");
    AddToBoard(desk, wanted.leaderboardId, wanted.tragetId, 1, 0);
    return nothing;
}

std::string List(Desk& desk, const ListLeaderboard& wanted) {
    // Called for its refusal alone: without it an unknown board would look like an empty one.
    RuleOf(desk, wanted.leaderboardId);
    ListedRecords list;
    // The clamp turns 500 into 100 and -5 into 0; SQLite would read a negative LIMIT as no limit.
    // Equal scores go by the earlier `reached`, then by owner, which keeps the order fixed.
    for (const auto& [owner, displayName, avatarUrl, userName, score, subscore] :
         desk.db.All<std::string, std::string, std::string, std::string, std::int64_t, std::int64_t>(
             "SELECT owner, displayName, avatarUrl, userName, score, subscore FROM records JOIN accounts ON id = owner WHERE board = ? "
             "AND banned = 0 ORDER BY score DESC, reached, owner LIMIT ?",
             wanted.leaderboardId, std::int64_t(std::clamp(wanted.limit, 0, 100))))
        list.records.push_back({wanted.leaderboardId, owner, displayName, avatarUrl, ShownUserName(userName), score, subscore});
    return core::ToJson(list);
}

std::string Create(Desk& desk, const CreateLeaderboard& wanted) {
    Require(!wanted.name.empty() && IsSoundText(wanted.name, 64), Reason::badInput, "a board needs a name");
    Require(wanted.sort == "desc", Reason::refused, "all boards are descending");
    Require(wanted.opt == "best" || wanted.opt == "incr" || wanted.opt == "set", Reason::badInput,
            "a board keeps the best score, the last (set) or the sum (incr)");
    // Creating a board twice is no error: the row that is there stays, with its old rule. The
    // third column holds the opposite of `authoritative`, so true is stored as 0.
    desk.db.Run("INSERT OR IGNORE INTO boards VALUES (?, ?, ?)", wanted.name, wanted.opt, std::int64_t(!wanted.authoritative));
    return nothing;
}

// ---- Mail ----

std::string Add(Desk& desk, const AddEmail& wanted) {
    Require(HasAccount(desk, wanted.userId), Reason::notFound, "there is no such player");
    std::vector<wire::game::Mail> mails;
    for (const auto& [key, mail] : wanted.values) {
        const bool isGift = mail.Reward.IsObject();
        // A Reward that is not an object passes as mail without a gift. One unreadable reward
        // refuses all the mails, since nothing is sent before the loop ends.
        Require(!isGift || IsReward(core::Json::Parse(mail.Reward.text)), Reason::badInput, "a reward that nobody can read");
        mails.push_back(mail);
        // The map's key replaces any InstantID sent inside the mail.
        mails.back().InstantID = key;
    }
    SendMail(desk, wanted.userId, mails);
    return nothing;
}

std::string Claim(Desk& desk, const ClaimReward& wanted) {
    Require(wanted.collection == "saves" && wanted.key == "mailbox", Reason::refused, "rewards are in the mailbox only");
    ClaimMails(desk, wanted.mailKeys);
    return nothing;
}

// ---- Who may call what ----

bool IsOperator(const Desk& desk) {
    std::string_view rest = desk.office.settings.operators;
    while (!rest.empty()) {
        const std::string_view one = rest.substr(0, rest.find(','));
        if (core::Trimmed(one) == desk.userId) return true;
        // With "u1,u2" the first step cuts 3 characters and leaves "u2"; the minimum then cuts 2,
        // as no comma follows the last entry.
        rest.remove_prefix(std::min(rest.size(), one.size() + 1));
    }
    return false;
}

// A procedure reads the record that its function takes.
template <class Sent> Procedure Change(std::string (*answer)(Desk&, const Sent&)) {
    return {.answer = [answer](Desk& desk, std::string_view payload, const Notify&) {
        return answer(desk, ReadCall<Sent>(payload, core::TypeName<Sent>()));
    }};
}
template <class Sent> Procedure Question(std::string (*answer)(Desk&, const Sent&)) {
    Procedure procedure = Change(answer);
    // GameServer.cpp derives both isReading and its opposite, isChange, from this.
    procedure.isReading = true;
    return procedure;
}
template <class Sent> Procedure ForOperators(std::string (*answer)(Desk&, const Sent&)) {
    // The check comes before the payload is read, so other callers are refused whatever they sent.
    return {.answer = [all = Change(answer).answer](Desk& desk, std::string_view payload, const Notify& notify) {
        Require(IsOperator(desk), Reason::refused, "only operators do this");
        return all(desk, payload, notify);
    }};
}

}  // namespace

std::map<std::string, Procedure> AllProcedures() {
    std::map<std::string, Procedure> all{
        {"update_metadata", Change(SetMetadata)},
        {"write_leaderboard", Change(Judge)},
        {"claim_reward", Change(Claim)},
        {"find_account", Question(Find)},
        {"leaderboardRecords_list", Question(List)},
        {"create_leaderboard", ForOperators(Create)},
        {"add_email", ForOperators(Add)},
    };
    // Set apart from the list above, since it needs `notify`, which Change does not pass on.
    all["send_notification"].answer = [](Desk& desk, std::string_view payload, const Notify& notify) {
        return Send(desk, ReadCall<SendNotification>(payload, "send_notification"), notify);
    };
    // Listed so that callers get this refusal; the payload is not looked at.
    all["sql_query"].answer = [](auto&&...) -> std::string { throw Refusal(Reason::refused, "this procedure is not available"); };
    return all;
}

}  // namespace services::game
