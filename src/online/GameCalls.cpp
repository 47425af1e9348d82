/*
 * Turns typed calls into named requests with a JSON body, which go to the server through the base
 * class, marked as reading or changing. Call does the same for procedures by their id, under
 * "call/". For claim_reward it also keeps the request ID in unanswered while the server is
 * unreachable, so that a repeated claim carries the same ID.
 */
#include "online/GameCalls.h"

namespace online {

GameCalls::GameCalls(ServerAddress address)
    : ServerCalls(std::move(address), "/game", {"signIn", "mailCode", "checkCode", "resetPassword"}) {}

void GameCalls::SignIn(const wire::game::SignIn& in, Done<Session> done) {
    // Qualified, because the function of the same name in this class hides the one of the base.
    ServerCalls::SignIn("signIn", core::ToJson(in), std::move(done));
}

void GameCalls::Account(Done<wire::game::Account> done) { Ask(Does::read, "account", "{}", std::move(done)); }
void GameCalls::UpdateAccount(const wire::game::UpdateAccount& in, Done<Nothing> done) {
    Ask(Does::change, "updateAccount", core::ToJson(in), std::move(done));
}
void GameCalls::Link(const wire::game::Link& in, Done<Nothing> done) { Ask(Does::change, "link", core::ToJson(in), std::move(done)); }
void GameCalls::MailCode(const wire::game::MailCode& in, Done<Nothing> done) {
    Ask(Does::change, "mailCode", core::ToJson(in), std::move(done));
}
void GameCalls::CheckCode(const wire::game::CheckCode& in, Done<Nothing> done) {
    Ask(Does::read, "checkCode", core::ToJson(in), std::move(done));
}
void GameCalls::ResetPassword(const wire::game::ResetPassword& in, Done<Nothing> done) {
    Ask(Does::change, "resetPassword", core::ToJson(in), std::move(done));
}
void GameCalls::Users(const wire::game::Users& in, Done<wire::game::UserList> done) {
    Ask(Does::read, "users", core::ToJson(in), std::move(done));
}
void GameCalls::Write(const std::vector<wire::game::StoredObject>& in, Done<Nothing> done) {
    Ask(Does::change, "write", core::ToJson(in), std::move(done));
}
void GameCalls::Read(const wire::game::ReadObject& in, Done<wire::game::ObjectList> done) {
    Ask(Does::read, "read", core::ToJson(in), std::move(done));
}
void GameCalls::List(const wire::game::ListObjects& in, Done<wire::game::ObjectList> done) {
    Ask(Does::read, "list", core::ToJson(in), std::move(done));
}
void GameCalls::BoardWrite(const wire::game::BoardWrite& in, Done<Nothing> done) {
    Ask(Does::change, "boardWrite", core::ToJson(in), std::move(done));
}
void GameCalls::BoardAround(const wire::game::BoardAround& in, Done<wire::game::BoardRecords> done) {
    Ask(Does::read, "boardAround", core::ToJson(in), std::move(done));
}
void GameCalls::BoardList(const wire::game::BoardList& in, Done<wire::game::BoardRecords> done) {
    Ask(Does::read, "boardList", core::ToJson(in), std::move(done));
}
void GameCalls::Friends(const wire::game::Friends& in, Done<wire::game::FriendList> done) {
    Ask(Does::read, "friends", core::ToJson(in), std::move(done));
}
void GameCalls::AddFriend(const wire::game::AddFriend& in, Done<Nothing> done) {
    Ask(Does::change, "addFriend", core::ToJson(in), std::move(done));
}

void GameCalls::Call(const std::string& procedure, const std::string& payload, Done<std::string> done, const std::string& requestId) {
    const bool isReading = procedure == "find_account" || procedure == "leaderboardRecords_list";
    // Settled before the lookup below, so that an empty payload and "{}" count as the same claim.
    const std::string body = payload.empty() ? "{}" : payload;
    if (procedure != "claim_reward")
        return Ask(isReading ? Does::read : Does::change, "call/" + procedure, body, std::move(done), requestId);
    const std::string* old = unanswered.Find(body);
    // The caller's ID comes first, then that of an unanswered claim with the same body, then a new
    // one. For example, a claim of {"day":3} that did not reach the server is sent again under its
    // first ID, while {"day":4} gets its own.
    const std::string id = !requestId.empty() ? requestId : old ? *old : NewRequestId();
    const auto note = [this, body, id, done = std::move(done)](const Outcome<std::string>& outcome) {
        // Unreachable leaves open whether the claim was counted, so its ID stays; any other
        // outcome drops it. This happens before done, which may therefore repeat the claim at
        // once.
        if (!outcome && outcome.failure.reason == Reason::unreachable) unanswered[body] = id;
        else unanswered.Remove(body);
        if (done) done(outcome);
    };
    // The result type is spelled out because it cannot be deduced from a lambda.
    Ask<std::string>(Does::change, "call/" + procedure, body, note, id);
}

}  // namespace online
