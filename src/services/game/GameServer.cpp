/*
 * Puts together the table of calls that the game server answers, and starts and stops the server
 * around it. Each entry of `kinds` has an `answer` that runs at a Desk; where there is a `begin`,
 * it goes first, so that password work is done before the answer takes its turn in a transaction.
 * The constructor restores the clock, fills the table, opens the reception and then hooks routes
 * and sockets to the front.
 */
#include "services/game/GameServer.h"

#include "services/Front.h"
#include "services/game/Procedures.h"
#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Realname.h"
#include "services/game/accounts/SendEmail.h"
#include "services/game/storage/Boards.h"
#include "services/game/storage/Objects.h"
#include "services/game/storage/Tables.h"

namespace services::game {

// ---- The calls ----

void GameServer::AddCalls() {
    Add("updateAccount", true, UpdateAccount);
    Add("users", false, ListUsers);
    Add("write", true, WriteObjects, longestCall);
    Add("read", false, ReadObject);
    Add("list", false, ListObjects);
    Add("boardWrite", true, WriteBoard);
    Add("boardAround", false, ReadBoardAround);
    Add("boardList", false, ListBoard);
    Add("friends", false, ListFriends);
    Add("addFriend", true, AddFriend);
    kinds["account"] = {.isReading = true, .answer = [](Desk& desk, const Call&) { return core::ToJson(ReadAccount(desk)); }};

    kinds["signIn"] = {
        .isOpen = true,
        .answer = [this](Desk& desk, const Call& call) { return Remember(desk, SignIn(desk, ReadBody<wire::game::SignIn>(call.request))); },
        .begin = [this](CallPtr call) { BeginSignIn(call); }};
    kinds["link"] = {.isChange = true, .answer = [this](Desk& desk, const Call& call) {
        LinkIdentity(desk, ReadBody<wire::game::Link>(call.request), EndsSessions(desk));
        return "{}";
    }, .begin = [this](CallPtr call) { BeginLink(call); }};

    kinds["mailCode"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
        // Checked first, so that no code is made that could not be delivered.
        Require(mailer.CanSend(), Reason::refused, "this server sends no mail");
        const auto wanted = ReadBody<wire::game::MailCode>(call.request);
        const SendEmail letter(office.settings.content, wanted.language);
        office.codes.MailCode(desk, wanted,
                              [this, letter](const std::string& to, const std::string& code) { mailer.Send(to, letter, code); });
        return "{}";
    }};
    kinds["checkCode"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
        office.codes.Check(desk, ReadBody<wire::game::CheckCode>(call.request));
        return "{}";
    }};
    kinds["resetPassword"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
        office.codes.Reset(desk, ReadBody<wire::game::ResetPassword>(call.request), EndsSessions(desk));
        return "{}";
    }, .begin = [this](CallPtr call) { BeginReset(call); }};

    const Notify notify = [this](const std::string& userId, const wire::game::Notification& n) { realtime.Notify(userId, n); };
    // `answer` and `notify` are copied into each entry, because the map from AllProcedures() is
    // gone after the loop.
    for (const auto& [name, procedure] : AllProcedures())
        kinds["call/" + name] = {.isChange = !procedure.isReading,
                                 .isReading = procedure.isReading,
                                 .answer = [answer = procedure.answer, notify](Desk& desk, const Call& call) {
                                     return answer(desk, call.request.body, notify);
                                 }};
    // Has to follow the loop, which replaces whole entries. The 16384 bytes are for the request as
    // sent; Procedures.cpp holds the content inside to 4096, measured after it is written out
    // again.
    for (const char* name : {"call/send_notification", "call/update_metadata"}) kinds[name].maxBytes = 16 << 10;
    kinds["call/claim_reward"].remembered *= 365;  // a player who missed the answer gets the gift at the next visit
}

// ---- The server ----

GameServer::GameServer(const DataFolder& folder, Clock& clock, const Settings& settings, Log& log, Front& front)
    : Reception({"game", "/game", "game.db", std::string(accountTables) + gameTables}, folder, clock, settings, log, front),
      realtime(office, log), mailer(settings, log) {
    // The saved shift of the date, in milliseconds, is applied before Open(), so that calls do not
    // see the date jump. Without a row the clock stays as it is.
    if (const auto shift = store.BeforeStart().One<std::int64_t>("SELECT value FROM memory WHERE name = 'shift'"))
        clock.SetShift(std::chrono::milliseconds(std::get<0>(*shift)));

    AddCalls();
    Open();
    const SocketLimits limits{
        .messageBytes = 64 << 10, .waitingBytes = 1 << 20, .bytesPerSecond = 64 << 10, .requestsPerSecond = 20, .isText = true};
    front.AddRoute("/realname", [this](const Request& request, const Reply& reply) {
        const bool isCheck = request.method == "GET" && request.path == "check";
        // `this->clock` is the member; the constructor's parameter of that name is gone when a
        // request comes. Anything but GET "check" gets 404 and an empty body.
        reply(
            {.status = isCheck ? 200 : 404, .type = "text/plain", .body = isCheck ? AnswerRealname(request.query, this->clock.Now()) : ""});
    });
    front.AddSocket("/game/socket", realtime, limits);
    front.findCaller = [this](std::string_view token) { return FindCaller(token); };
    front.Every(std::chrono::milliseconds(250), [this] { realtime.Step(); });
}

// The calls hold `this` and use `realtime` and `mailer`, which are destroyed before the base
// class, so stopping can't be left to Reception's destructor. Stop() has to bear a second call, as
// the owner may have made one already.
GameServer::~GameServer() { Stop(); }

void GameServer::Stop() {
    mailer.Stop();
    Reception::Stop();
}

void GameServer::BeginSignIn(const CallPtr& call) {
    const auto wanted = ReadBody<wire::game::SignIn>(call->request);
    if (!NeedsPassword(wanted)) return Run(call);
    CheckPasswordThenRun(call, wanted);
}

void GameServer::BeginLink(const CallPtr& call) {
    const auto wanted = ReadBody<wire::game::Link>(call->request);
    if (wanted.kind != wire::game::AccountLink::username) return Run(call);
    // Asks first whether the link can be made, so that a refused one costs no hash. The answer
    // runs later, and what CheckLink saw may have changed by then.
    Do(
        call, reader, [wanted](Desk& desk) { CheckLink(desk, wanted); },
        [this, call, wanted] { HashThenRun(call, wanted.password, Secrets::NewToken()); });
}

void GameServer::BeginReset(const CallPtr& call) {
    const auto wanted = ReadBody<wire::game::ResetPassword>(call->request);
    // A refusal thrown here ends the call before the hash is made. Steady time goes in, which a
    // shift of the date does not move.
    office.codes.CheckReset(wanted, call->request.address, call->request.Header("Request-Id"), clock.SteadyNow());
    HashThenRun(call, wanted.password, Secrets::NewToken());
}

}  // namespace services::game
