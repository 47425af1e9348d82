#include "services/game/GameServer.h"

#include "services/DataFolder.h"
#include "services/Front.h"
#include "services/Log.h"
#include "services/game/Procedures.h"
#include "services/game/ReadCall.h"
#include "services/game/accounts/Accounts.h"
#include "services/game/accounts/Realname.h"
#include "services/game/accounts/SendEmail.h"
#include "services/game/storage/Boards.h"
#include "services/game/storage/Objects.h"
#include "services/game/storage/Tables.h"

namespace services::game {

namespace {

constexpr std::size_t longestCall = 8 << 20;

int StatusOf(Reason reason) {
    switch (reason) {
        case Reason::badInput: return 400;
        case Reason::signedOut:
        case Reason::wrongLogin: return 401;
        case Reason::banned:
        case Reason::refused: return 403;
        case Reason::notFound: return 404;
        case Reason::taken: return 409;
        case Reason::tooBig: return 413;
        case Reason::tooFast: return 429;
        case Reason::full: return 503;
        default: return 500;
    }
}

template <class T> T ReadBody(const Request& request) { return ReadCall<T>(request.body, request.path); }

// Looking a large database through takes longer than players wait; what is wrong in it shows when it is read.
constexpr std::int64_t pagesLookedThrough = 16'000;

void PrepareTables(Database& db) {
    const auto [version] = *db.One<std::int64_t>("PRAGMA user_version");
    if (version > tablesVersion) throw std::runtime_error("the game server's data is of a newer version than this program");
    if (version == 0)
        return db.Execute(std::string("BEGIN;") + tables + "PRAGMA user_version = " + std::to_string(tablesVersion) + "; COMMIT;");
    if (std::get<0>(*db.One<std::int64_t>("PRAGMA page_count")) > pagesLookedThrough) return;
    const auto [found] = *db.One<std::string>("PRAGMA quick_check(1)");
    if (found != "ok") throw DatabaseError(found, true);
}

// What the key makes of a known text stays with the data, so that a changed key is noticed.
void CheckKey(Database& db, const Secrets& secrets) {
    const std::int64_t mark = std::stoll(secrets.DigestOf("the key of this database").substr(0, 15), nullptr, 16);
    const auto known = db.One<std::int64_t>("SELECT value FROM memory WHERE name = 'key'");
    if (!known) db.Run("INSERT INTO memory VALUES ('key', ?)", mark);
    else if (std::get<0>(*known) != mark) secrets.Refuse("this is not the key that game.db was made with");
}

}  // namespace

// ---- The calls ----

template <class In, class Out>
void GameServer::Add(std::string name, bool isChange, Out (*function)(Desk&, const In&), std::size_t maxBytes) {
    kinds[std::move(name)] = {.isChange = isChange,
                              .isReading = !isChange,
                              .maxBytes = maxBytes,
                              .answer = [function](Desk& desk, const Call& call) -> std::string {
                                  const In in = ReadBody<In>(call.request);
                                  if constexpr (std::is_void_v<Out>) return function(desk, in), "{}";
                                  else return core::ToJson(function(desk, in));
                              }};
}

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
    kinds["refresh"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
                            return Remember(desk, RefreshSession(desk, ReadBody<wire::game::Refresh>(call.request)));
                        }};
    const auto endSession = [this](Desk& desk) { return [this, &desk](std::string id) { desk.after([this, id] { EndSession(id); }); }; };
    kinds["signOut"] = {.answer = [endSession](Desk& desk, const Call&) {
        game::EndSession(desk, desk.sessionId);
        endSession(desk)(desk.sessionId);
        return "{}";
    }};
    kinds["link"] = {.isChange = true, .answer = [endSession](Desk& desk, const Call& call) {
        LinkIdentity(desk, ReadBody<wire::game::Link>(call.request), endSession(desk));
        return "{}";
    }, .begin = [this](CallPtr call) { BeginLink(call); }};

    kinds["mailCode"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
        Require(mailer.CanSend(), Reason::refused, "this server sends no mail");
        const auto wanted = ReadBody<wire::game::MailCode>(call.request);
        const SendEmail letter(office.settings.content, wanted.language);
        codes.MailCode(desk, wanted, [this, letter](const std::string& to, const std::string& code) { mailer.Send(to, letter, code); });
        return "{}";
    }};
    kinds["checkCode"] = {.isOpen = true, .answer = [this](Desk&, const Call& call) {
        codes.Check(ReadBody<wire::game::CheckCode>(call.request), clock.SteadyNow());
        return "{}";
    }};
    kinds["resetPassword"] = {.isOpen = true, .answer = [this, endSession](Desk& desk, const Call& call) {
        codes.Reset(desk, ReadBody<wire::game::ResetPassword>(call.request), endSession(desk));
        return "{}";
    }, .begin = [this](CallPtr call) { BeginReset(call); }};

    const Notify notify = [this](const std::string& userId, const wire::game::Notification& n) { realtime.Notify(userId, n); };
    for (const auto& [name, procedure] : AllProcedures())
        kinds["call/" + name] = {.isChange = !procedure.isReading,
                                 .isReading = procedure.isReading,
                                 .answer = [answer = procedure.answer, notify](Desk& desk, const Call& call) {
                                     return answer(desk, call.request.body, notify);
                                 }};
    for (const char* name : {"call/send_notification", "call/update_metadata"}) kinds[name].maxBytes = 16 << 10;
    kinds["call/claim_reward"].remembered *= 365;  // who has lost the answer gets his gift whenever he plays next
}

const GameServer::Kind* GameServer::FindKind(std::string_view name) const {
    const auto kind = kinds.find(name);
    return kind == kinds.end() ? nullptr : &kind->second;
}

// ---- Their way through the server ----

GameServer::GameServer(const DataFolder& folder, Clock& clock, const Settings& settings, Log& log, Front& front)
    : clock(clock), log(log), front(front), office{clock, settings, Secrets(folder.path), {}, {}}, realtime(office, log),
      passwords(std::size_t(settings.passwordChecks), [&front](std::function<void()> run) { front.Post(std::move(run)); }),
      mailer(settings, log), store(folder / "game.db", [&front](std::function<void()> run) { front.Post(std::move(run)); }),
      reader(folder / "game.db", [&front](std::function<void()> run) { front.Post(std::move(run)); }) {
    Database& db = store.BeforeStart();
    PrepareTables(db);
    CheckKey(db, office.secrets);
    reader.BeforeStart().Execute("PRAGMA query_only = ON");
    if (const auto shift = db.One<std::int64_t>("SELECT value FROM memory WHERE name = 'shift'"))
        clock.SetShift(std::chrono::milliseconds(std::get<0>(*shift)));
    const std::int64_t real = clock.Real().time_since_epoch().count();
    for (const KnownSession& s : SessionsThatLive(db, real))
        known[s.accessDigest] = {{s.userId, s.sessionId, s.userName}, clock.SteadyNow() + std::chrono::milliseconds(s.until - real)};

    AddCalls();
    front.AddRoute("/game", [this](Request request, Reply reply) { Take(std::move(request), std::move(reply)); },
                   [this](const std::string& token) { return FindCaller(token) ? longestCall : 0; });
    const SocketLimits limits{
        .messageBytes = 64 << 10, .waitingBytes = 1 << 20, .bytesPerSecond = 64 << 10, .requestsPerSecond = 20, .isText = true};
    front.AddRoute("/realname", [this](const Request& request, const Reply& reply) {
        const bool isCheck = request.method == "GET" && request.path == "check";
        reply(
            {.status = isCheck ? 200 : 404, .type = "text/plain", .body = isCheck ? AnswerRealname(request.query, this->clock.Now()) : ""});
    });
    front.AddSocket("/game/socket", realtime, limits);
    front.findCaller = [this](std::string_view token) { return FindCaller(token); };
    front.Every(std::chrono::milliseconds(250), [this] { realtime.Step(); });
    front.Every(std::chrono::minutes(10), [this] { CleanUp(); });
}

GameServer::~GameServer() { Stop(); }

void GameServer::Stop() {
    passwords.Stop();
    mailer.Stop();
    store.Stop();
    reader.Stop();
}

void GameServer::Take(Request request, Reply reply) {
    auto call = std::make_shared<Call>();
    call->name = request.path;
    call->request = std::move(request);
    call->reply = std::move(reply);
    const Kind* kind = FindKind(call->name);
    if (!kind || call->request.method != "POST") return Fail(call, Reason::notFound, "there is no such call");
    if (call->request.body.size() > kind->maxBytes) return Fail(call, Reason::tooBig, "the call is too long");
    if (call->request.Header("Request-Id").size() > 64) return Fail(call, Reason::badInput, "a request id has at most 64 characters");
    call->isChange = kind->isChange;
    if (!kind->isOpen) {
        const auto caller = FindCaller(call->request.token);
        if (!caller) return Fail(call, Reason::signedOut, "the token is not known");
        call->caller = *caller;
    }
    const std::string who = call->caller.userId.empty() ? "from " + call->request.address : call->caller.userId;
    const auto mayCall = [&](const std::string& caller, std::size_t times) {
        return callRates.Take(caller, times, std::chrono::minutes(1), clock.SteadyNow());
    };
    const std::size_t calls = std::size_t(office.settings.callsPerMinute);
    if (!mayCall(who, calls) || !mayCall("all from " + call->request.address, 20 * calls))
        return Fail(call, Reason::tooFast, "too many calls in a minute");
    if (realtime.isFull || store.Waiting() + reader.Waiting() > 5000) return Fail(call, Reason::full, "the server is full");
    if (faults.Take(FaultKind::refuse, call->name, call->caller.userId).kind == FaultKind::refuse)
        return Fail(call, Reason::failed, "refused by order");
    kind->begin ? kind->begin(call) : Run(call, *kind);
}

// At a desk of its own, in its turn.
void GameServer::Do(const CallPtr& call, Store& where, std::function<void(Desk&)> work, std::function<void()> done) {
    const auto atDesk = [this, call, work = std::move(work)](Database& db) {
        call->after.clear();
        Desk desk{db,
                  office,
                  call->caller.userId,
                  call->caller.sessionId,
                  call->request.address,
                  std::string(call->request.Header("Request-Id")),
                  call->salt,
                  call->passwordHash,
                  [&](std::function<void()> run) { call->after.push_back(std::move(run)); }};
        work(desk);
    };
    where.Do(atDesk, [this, call, done = std::move(done)](std::exception_ptr error) { error ? Fail(call, error) : done(); },
             {call->caller.userId, call->request.address});
}

void GameServer::Run(const CallPtr& call, const Kind& kind) {
    Do(
        call, kind.isReading ? reader : store, [this, call, &kind](Desk& desk) { call->answer = AnswerOnce(desk, *call, kind); },
        [this, call] { Succeed(call); });
}

// A repeated request gets the first answer and changes nothing.
std::string GameServer::AnswerOnce(Desk& desk, const Call& call, const Kind& kind) {
    if (!call.isChange || desk.requestId.empty()) return kind.answer(desk, call);
    if (const auto first =
            desk.db.One<std::string>("SELECT answer FROM answers WHERE account = ? AND request = ?", desk.userId, desk.requestId))
        return std::get<0>(*first);
    std::string answer = kind.answer(desk, call);
    desk.db.Run("INSERT INTO answers VALUES (?, ?, ?, ?)", desk.userId, desk.requestId, answer, desk.Real() + kind.remembered);
    return answer;
}

void GameServer::BeginSignIn(const CallPtr& call) try {
    const auto wanted = ReadBody<wire::game::SignIn>(call->request);
    if (!NeedsPassword(wanted)) return Run(call, *FindKind(call->name));
    Do(
        call, store, [call, wanted](Desk& desk) { call->salt = SaltFor(desk, wanted); },
        [this, call, wanted] { HashThenRun(call, wanted.password, call->salt); });
} catch (const std::runtime_error& e) {
    Fail(call, Reason::badInput, e.what());
}

void GameServer::BeginLink(const CallPtr& call) try {
    const auto wanted = ReadBody<wire::game::Link>(call->request);
    if (wanted.kind != wire::game::AccountLink::username) return Run(call, *FindKind(call->name));
    Do(
        call, reader, [wanted](Desk& desk) { CheckLink(desk, wanted); },
        [this, call, wanted] { HashThenRun(call, wanted.password, Secrets::NewToken()); });
} catch (const std::runtime_error& e) {
    Fail(call, Reason::badInput, e.what());
}

void GameServer::BeginReset(const CallPtr& call) try {
    const auto wanted = ReadBody<wire::game::ResetPassword>(call->request);
    codes.CheckReset(wanted, call->request.Header("Request-Id"), clock.SteadyNow());
    HashThenRun(call, wanted.password, Secrets::NewToken());
} catch (const std::exception&) {
    Fail(call, std::current_exception());
}

void GameServer::HashThenRun(const CallPtr& call, std::string password, std::string salt) {
    call->salt = salt;
    const bool isTaken = passwords.Hash(std::move(password), std::move(salt), call->request.address, [this, call](std::string hash) {
        if (hash.empty()) return Fail(call, Reason::failed, "the password cannot be checked now");
        call->passwordHash = std::move(hash);
        Run(call, *FindKind(call->name));
    });
    if (!isTaken) Fail(call, Reason::full, "too many players are signing in");
}

void GameServer::Succeed(const CallPtr& call) {
    for (const auto& run : call->after) run();
    const auto took = std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - call->start);
    log.Write("game", call->caller.userId, call->name, "done", took);

    const Fault delay = faults.Take(FaultKind::delay, call->name, call->caller.userId);
    const bool isLost = faults.Take(FaultKind::loseAnswer, call->name, call->caller.userId).kind == FaultKind::loseAnswer;
    Answer answer{.body = std::move(call->answer), .isLost = isLost};
    if (delay.kind == FaultKind::none) return call->reply(std::move(answer));
    front.After(std::chrono::milliseconds(delay.milliseconds), [call, answer] { call->reply(answer); });
}

void GameServer::Fail(const CallPtr& call, std::exception_ptr error) {
    try {
        std::rethrow_exception(error);
    } catch (const Refusal& e) {
        Fail(call, e.reason, e.what());
    } catch (const DatabaseError& e) {
        log.Write("game", {}, "database", e.what());
        Fail(call, Reason::failed, "the server could not do this");
    } catch (const std::exception& e) {
        Fail(call, Reason::badInput, e.what());
    }
}

void GameServer::Fail(const CallPtr& call, Reason reason, std::string_view text) {
    const auto took = std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - call->start);
    log.Write("game", call->caller.userId, FindKind(call->name) ? call->name : "unknown", core::NameOf(reason), took);
    call->reply({.status = StatusOf(reason), .body = core::ToJson(wire::game::Failure{reason, std::string(text)}, {.enumNames = true})});
}

// ---- Sessions ----

std::string GameServer::Remember(Desk& desk, const SignedIn& in) {
    const KnownSession& s = in.session;
    const Steady until = clock.SteadyNow() + std::chrono::milliseconds(s.until - desk.Real());
    desk.after([=, this] { known[s.accessDigest] = {{s.userId, s.sessionId, s.userName}, until}; });
    return core::ToJson(in.answer);
}

std::optional<Caller> GameServer::FindCaller(std::string_view token) {
    if (token.empty()) return {};
    const auto found = known.find(office.secrets.DigestOf(token));
    if (found == known.end() || found->second.until <= clock.SteadyNow()) return {};
    return found->second.caller;
}

void GameServer::EndSession(const std::string& sessionId) {
    EndSessions([&](const Caller& c) { return c.sessionId == sessionId; });
}

void GameServer::EndSessions(const std::function<bool(const Caller&)>& which) {
    std::set<std::string> ended;
    std::erase_if(known, [&](const auto& k) { return which(k.second.caller) && (ended.insert(k.second.caller.sessionId), true); });
    for (const std::string& id : ended) realtime.End(id);
    front.CloseSockets([&](const Socket& s) { return which(s.caller); });
}

void GameServer::CleanUp() {
    const Steady now = clock.SteadyNow();
    std::erase_if(known, [&](const auto& k) { return k.second.until <= now; });
    Work([](Desk& desk) {
        ForgetOldSessions(desk);
        desk.db.Run("DELETE FROM answers WHERE until < ?", desk.Real());
    }, [](const std::string&) {});
}

// ---- Operators ----

void GameServer::Work(std::function<void(Desk&)> work, std::function<void(std::string)> done) {
    auto after = std::make_shared<std::vector<std::function<void()>>>();
    store.Do(
        [this, work = std::move(work), after](Database& db) {
            after->clear();
            Desk desk{db, office, {}, {}, {}, {}, {}, {}, [&](std::function<void()> run) { after->push_back(std::move(run)); }};
            work(desk);
        },
        [done = std::move(done), after](std::exception_ptr error) {
            if (!error) {
                for (const auto& run : *after) run();
                return done({});
            }
            try {
                std::rethrow_exception(error);
            } catch (const std::exception& e) {
                done(e.what());
            }
        });
}

}  // namespace services::game
