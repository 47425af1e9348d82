// Procedures of the game server, boards and notifications.
#include <algorithm>

#include "engine/Log.h"
#include "player/UserData.h"
#include "player/server/NakamaService.h"
#include "player/tools/UtilsBlackList.h"
#include "wire/Procedures.h"

namespace {

// Gives nothing both for a missing reply and for one that can't be read. Only the second is logged
// here, as OnCallRPC has already logged the first.
template <class T> std::optional<T> ReadReply(const std::optional<std::string>& reply, std::string_view what) {
    T value;
    try {
        if (!reply) return {};
        core::FromJson(*reply, value, {.file = what});
        return value;
    } catch (const std::runtime_error& e) {
        engine::LogError(e.what());
        return {};
    }
}

// Makes a callback that tells only whether a reply came, not what it says. An empty done is
// allowed.
auto WhetherReplied(NakamaService::Done done) {
    return [done = std::move(done)](const std::optional<std::string>& reply) {
        if (done) done(reply.has_value());
    };
}

}  // namespace

// Most procedures here go through this. It logs a failure with the procedure's name, so callers
// needn't, and then passes on the reply's value. An empty done is allowed, for calls whose outcome
// nobody waits for.
void NakamaService::OnCallRPC(const std::string& api, const std::string& json, Found<std::string> done) {
    Calls().Call(api, json, [api, done = std::move(done)](const online::Outcome<std::string>& reply) {
        if (!reply) engine::LogError("Exception : " + api + "  " + reply.failure.text);
        if (done) done(reply.value);
    });
}

// ---- Notifications

void NakamaService::SendNotification(const std::string& touserID, std::int32_t code, const std::string& subject,
                                     const std::string& content) {
    // Codes below 1 are refused with a log entry and nothing is sent.
    if (code < 1) return engine::LogError(" 'Pls code > 0 '  ==> [ " + std::to_string(code) + " ]");
    // The content has to be JSON text, because it is parsed and sent as a value inside the
    // message, not as a quoted string.
    OnCallRPC("send_notification", core::ToJson(wire::game::SendNotification{touserID, subject, code, core::Json::Parse(content)}), {});
}

void NakamaService::HandOutNotifications() {
    // The list is taken out before the loop, so notifications that arrive while a listener runs go
    // into a new one and wait for the next call.
    for (const wire::game::Notification& n : std::exchange(notifications, {})) {
        engine::LogInfo("Notification Received:  " + n.subject);
        // Without a user there is no black list to ask, so nobody is blocked.
        const bool isBlocked = Owner::User && Owner::Tools()->BlackList->IsBlackList(n.sender);
        // A notification from a blocked sender, or one that comes while there is no listener, is
        // dropped and not kept for later.
        if (EventListener && !isBlocked) EventListener(n.code, n.subject, n.content);
    }
}

// ---- What the server does for the player

void NakamaService::UpdateAccountMetadata(const User::Model::Profile& profile, Done done) {
    const wire::game::UpdateMetadata update{UserID(), core::Json::Parse(core::ToJson(profile))};
    OnCallRPC("update_metadata", core::ToJson(update), WhetherReplied(std::move(done)));
}

void NakamaService::CliamMailBox(const std::vector<std::string>& instanceIDs, const std::string& requestId, SignedIn done) {
    const wire::game::ClaimReward claim{UserID(), std::string(NakamaUtility::Collection::saves),
                                        std::string(NakamaUtility::KeyData::mailbox), instanceIDs};
    // Calls the server directly and not through OnCallRPC, which passes on only the value: the
    // reason for a failure is needed here to choose the code, and the request id has to go along.
    const auto tell = [done = std::move(done)](const online::Outcome<std::string>& reply) {
        if (!reply) engine::LogError("the mails were not claimed: " + reply.failure.text);
        // Only an unreachable server gives ServerUnavailable. Every other failure, whatever its
        // reason, gives ItemNotFound.
        done(bool(reply), reply                                                     ? ErrorCode::None
                          : reply.failure.reason == wire::game::Reason::unreachable ? ErrorCode::ServerUnavailable
                                                                                    : ErrorCode::ItemNotFound);
    };
    Calls().Call("claim_reward", core::ToJson(claim), tell, requestId);
}

void NakamaService::SearchAccountByDisplayName(const std::string& displayname, Found<Profiles> done) {
    OnCallRPC("find_account", core::ToJson(wire::game::FindAccount{displayname}),
              [done = std::move(done)](const std::optional<std::string>& reply) {
                  const auto found = ReadReply<wire::game::FoundAccounts>(reply, "find_account");
                  // No value means that the search failed; a search without a match gives an empty
                  // list.
                  if (!found) return done({});
                  Profiles profiles;
                  // Each account found is put into a wire User first, so that ParseToProfile makes
                  // these profiles the same way as those of friends.
                  for (const auto& [user, wallet] : found->userIds)
                      profiles.push_back(NakamaUtility::ParseToProfile(wire::game::User{.id = user.userId,
                                                                                        .displayName = user.displayName,
                                                                                        .avatarUrl = user.avatarUrl,
                                                                                        .metadata = user.metadata,
                                                                                        .online = user.online}));
                  done(profiles);
              });
}

// ---- Boards

void NakamaService::OnWriteLeaderboard(std::vector<std::pair<std::string, std::int64_t>> scores) {
    // Ends the chain. Each written score calls this method again with the rest, so the boards are
    // written one after the other, in the order given: {A 5, B 7} writes A, then comes back with
    // {B 7}, then with nothing.
    if (scores.empty()) return;
    // Copies of the first pair, not references, since the next line erases it.
    const auto [board, score] = scores.front();
    scores.erase(scores.begin());
    Calls().BoardWrite({board, score},
                       engine::Bound(this, [this, board, scores = std::move(scores)](const online::Outcome<online::Nothing>& written) {
                           if (written) return OnWriteLeaderboard(scores);
                           // A failure stops the chain: the scores after this one are not sent.
                           engine::LogWarning("no new record on the board " + board + ": " + written.failure.text);
                       }));
}

void NakamaService::WriteLeaderboardByOtherUser(const std::string& board, const std::string& targetID, std::int64_t score) {
    OnCallRPC("write_leaderboard", core::ToJson(wire::game::WriteLeaderboard{board, targetID, score}), {});
}

void NakamaService::GetLeaderBoard(const std::string& board, const std::string& playerID, Answer<std::int32_t> count) {
    Calls().BoardAround({board, playerID}, [count = std::move(count)](const online::Outcome<wire::game::BoardRecords>& found) {
        // Gives -1 if the call failed and 0 if there is no record, so that callers can tell the
        // two apart. Otherwise it is the number of submissions in the first record.
        count(!found ? -1 : found->records.empty() ? 0 : std::int32_t(found->records.front().submissions));
    });
}

void NakamaService::GetLeaderBoards(const std::string& board, std::int32_t limit, Found<std::vector<Ranked>> done) {
    OnCallRPC("leaderboardRecords_list", core::ToJson(wire::game::ListLeaderboard{board, limit}),
              [done = std::move(done)](const std::optional<std::string>& reply) {
                  auto table = ReadReply<wire::game::ListedRecords>(reply, "leaderboardRecords_list");
                  if (!table) return done({});
                  // Highest score first. The stable sort leaves equal scores in the order in which
                  // the server sent them.
                  std::ranges::stable_sort(table->records, std::greater{}, &wire::game::ListedRecord::score);
                  std::vector<Ranked> ranked;
                  // The rank is the list's size before the entry is added, so it starts at 0 and
                  // equal scores still get different ranks: 50, 80, 80 become 80 with rank 0, 80
                  // with rank 1 and 50 with rank 2.
                  for (const wire::game::ListedRecord& r : table->records)
                      ranked.push_back({std::int32_t(ranked.size()),
                                        r.score,
                                        {.PlayerID = r.owner_id, .DisplayName = r.display_name, .imageUrl = r.avatar_url}});
                  done(ranked);
              });
}
