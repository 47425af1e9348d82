/*
 * Takes calls from the network thread, runs each as a database job and replies from the network
 * thread again. Take first refuses what can be refused without the database. Do then queues the
 * work at a Desk, and Succeed or Fail sends the reply. What a job wants changed in memory, such as
 * the table of known tokens, waits in `after` until the job has succeeded, so memory doesn't run
 * ahead of the data. Calls that need a password go through the store for a salt and through the
 * hashing before Run.
 */
#include "services/game/Reception.h"

#include "services/DamagedFile.h"
#include "services/Front.h"
#include "services/Log.h"

namespace services::game {

namespace {

// Several reasons share a status, as banned and refused share 403. Fail therefore puts the exact
// reason in the body too.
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

// Checking a large database takes longer than players wait; any damage shows when it is read.
constexpr std::int64_t pagesLookedThrough = 16'000;
// SQLite gives a new database the user_version 0, so the numbers here have to start at 1.
constexpr int tablesVersion = 1;

void PrepareTables(Database& db, const std::string& tables) {
    const auto [version] = *db.One<std::int64_t>("PRAGMA user_version");
    if (version > tablesVersion) throw std::runtime_error("the server's data is of a newer version than this program");
    // Tables and version are written in one transaction. If the program stops halfway, the version
    // is still 0 and the next start creates them afresh.
    if (version == 0) return db.Execute("BEGIN;" + tables + "PRAGMA user_version = " + std::to_string(tablesVersion) + "; COMMIT;");
    if (std::get<0>(*db.One<std::int64_t>("PRAGMA page_count")) > pagesLookedThrough) return;
    // With the argument 1, SQLite stops at the first problem, so a single row holds either "ok" or
    // that problem.
    const auto [found] = *db.One<std::string>("PRAGMA quick_check(1)");
    if (found != "ok") throw DatabaseError(found, true);
}

// A digest of a known text is stored with the data, so that a changed key is noticed.
void CheckKey(Database& db, const Secrets& secrets, const std::filesystem::path& file) {
    // Fifteen hexadecimal digits are 60 bits, which fit a signed 64-bit column. With sixteen,
    // std::stoll would throw for a digest that begins with 8 or higher.
    const std::int64_t mark = std::stoll(secrets.DigestOf("the key of this database").substr(0, 15), nullptr, 16);
    const auto known = db.One<std::int64_t>("SELECT value FROM memory WHERE name = 'key'");
    if (!known) db.Run("INSERT INTO memory VALUES ('key', ?)", mark);
    else if (std::get<0>(*known) != mark) {
        // game.db decides which key is right. If it disagrees, the key is at fault; if another
        // database disagrees, that database is.
        if (file.filename() == "game.db") secrets.Refuse("this is not the key that game.db was made with");
        throw DamagedFile(Database::FilesOf(file), "it was made with another key than game.key");  // which fits game.db
    }
}

}  // namespace

// The store creates the tables before the reader first touches the file. Then the living sessions
// are loaded, so that players stay signed in over a restart.
Reception::Reception(Place at, const DataFolder& folder, Clock& clock, const Settings& settings, Log& log, Front& front)
    : clock(clock), log(log), front(front), office{clock, settings, Secrets(folder.path), {}, {}, {}}, place(std::move(at)),
      passwords(std::size_t(settings.passwordChecks), [&front](std::function<void()> run) { front.Post(std::move(run)); }),
      store(folder / place.file, [&front](std::function<void()> run) { front.Post(std::move(run)); }),
      reader(folder / place.file, [&front](std::function<void()> run) { front.Post(std::move(run)); }) {
    Database& db = store.BeforeStart();
    PrepareTables(db, place.tables);
    CheckKey(db, office.secrets, folder / place.file);
    // A call wrongly marked as reading then fails instead of writing past the store's queue.
    reader.BeforeStart().Execute("PRAGMA query_only = ON");
    // Sessions end at a real time, but are watched on the steady clock. One that ends 60,000 ms
    // after `real` gets 60 seconds from now, even if the computer's clock is set differently
    // later.
    const std::int64_t real = clock.Real().time_since_epoch().count();
    for (const KnownSession& s : SessionsThatLive(db, real))
        known[s.accessDigest] = {{s.userId, s.sessionId, s.userName}, clock.SteadyNow() + std::chrono::milliseconds(s.until - real)};

    // Open, because the access token may have run out when a player refreshes. It isn't marked as
    // reading, so it runs at the store.
    kinds["refresh"] = {.isOpen = true, .answer = [this](Desk& desk, const Call& call) {
                            return Remember(desk, RefreshSession(desk, ReadBody<wire::game::Refresh>(call.request)));
                        }};
    kinds["signOut"] = {.answer = [this](Desk& desk, const Call&) {
        // Ends the session in the data; the next line has its tokens and sockets dropped from
        // memory once that is stored.
        EndSession(desk, desk.sessionId);
        EndsSessions(desk)(desk.sessionId);
        return "{}";
    }};
}

void Reception::Open() {
    // The second function gives `longestCall` for a known token and 0 for others. Take still holds
    // each body against the limit of its own kind.
    front.AddRoute(place.path, [this](Request request, Reply reply) { Take(std::move(request), std::move(reply)); },
                   [this](const std::string& token) { return FindCaller(token) ? longestCall : 0; });
    front.Every(std::chrono::minutes(10), [this] { CleanUp(); });
}

// Derived parts are gone by now, so only this class's Stop can run here. A derived class that adds
// to Stop has to be stopped before it is destroyed.
Reception::~Reception() { Reception::Stop(); }

void Reception::Stop() {
    passwords.Stop();
    store.Stop();
    reader.Stop();
}

// ---- Handling a call ----

const Reception::Kind* Reception::FindKind(std::string_view name) const {
    const auto kind = kinds.find(name);
    return kind == kinds.end() ? nullptr : &kind->second;
}

void Reception::Take(Request request, Reply reply) {
    auto call = std::make_shared<Call>();
    // Has to be copied before the next line moves the request away.
    call->name = request.path;
    call->request = std::move(request);
    call->reply = std::move(reply);
    const Kind* kind = FindKind(call->name);
    if (!kind || call->request.method != "POST") return Fail(call, Reason::notFound, "there is no such call");
    if (call->request.body.size() > kind->maxBytes) return Fail(call, Reason::tooBig, "the call is too long");
    // The id is stored with the answer of each change, so its length needs a bound.
    if (call->request.Header("Request-Id").size() > 64) return Fail(call, Reason::badInput, "a request id has at most 64 characters");
    call->isChange = kind->isChange;
    // An open call keeps an empty caller even if it brings a token, so its desk has no user id.
    if (!kind->isOpen) {
        const auto caller = FindCaller(call->request.token);
        if (!caller) return Fail(call, Reason::signedOut, "the token is not known");
        call->caller = *caller;
    }
    // Signed-in players are counted by account, others by address. The prefixes keep the two
    // counts of one address apart.
    const std::string who = call->caller.userId.empty() ? "from " + call->request.address : call->caller.userId;
    const auto mayCall = [&](const std::string& caller, std::size_t times) {
        return callRates.Take(caller, times, std::chrono::minutes(1), clock.SteadyNow());
    };
    const std::size_t calls = std::size_t(office.settings.callsPerMinute);
    // With 100 calls a minute for each player, an address gets 2,000 for all of its players
    // together. A call refused by the first limit isn't counted in the second.
    if (!mayCall(who, calls) || !mayCall("all from " + call->request.address, 20 * calls))
        return Fail(call, Reason::tooFast, "too many calls in a minute");
    if (IsFull() || store.Waiting() + reader.Waiting() > 5000) return Fail(call, Reason::full, "the server is full");
    if (faults.Take(FaultKind::refuse, call->name, call->caller.userId).kind == FaultKind::refuse)
        return Fail(call, Reason::failed, "refused by order");
    // A kind with `begin` has to get to Run by itself, as by HashThenRun.
    if (!kind->begin) return Run(call);
    try {
        kind->begin(call);
    } catch (const std::exception&) {
        Fail(call, std::current_exception());
    }
}

// Runs the work at a desk of its own, in turn.
void Reception::Do(const CallPtr& call, Store& where, std::function<void(Desk&)> work, std::function<void()> done) {
    const auto atDesk = [this, call, work = std::move(work)](Database& db) {
        // A call with a password comes through here twice, for its salt and for its answer. Only
        // what the last pass leaves in `after` may run.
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
        // The desk lives only as long as this work, so whatever is put in `after` must not refer
        // to it.
        work(desk);
    };
    where.Do(atDesk, [this, call, done = std::move(done)](std::exception_ptr error) { error ? Fail(call, error) : done(); },
             {call->caller.userId, call->request.address});
}

void Reception::Run(const CallPtr& call) {
    // The job uses this reference after Run has returned. That works because a std::map never
    // moves its entries; kinds must not be removed while calls are served.
    const Kind& kind = *FindKind(call->name);
    Do(
        call, kind.isReading ? reader : store, [this, call, &kind](Desk& desk) { call->answer = AnswerOnce(desk, *call, kind); },
        [this, call] { Succeed(call); });
}

// A repeated request gets the first answer and changes nothing.
std::string Reception::AnswerOnce(Desk& desk, const Call& call, const Kind& kind) {
    // Without a request id, a repeated change is carried out again.
    if (!call.isChange || desk.requestId.empty()) return kind.answer(desk, call);
    // Looks by account and id, not by the call's name, so a player's client needs a fresh id for
    // each new change.
    if (const auto first =
            desk.db.One<std::string>("SELECT answer FROM answers WHERE account = ? AND request = ?", desk.userId, desk.requestId))
        return std::get<0>(*first);
    std::string answer = kind.answer(desk, call);
    // Stored in the same transaction as the change, so neither exists without the other. A refused
    // call throws before this and may be tried again with the same id. The default of 86,400,000
    // ms is a day; the row is found until CleanUp deletes it, which can be somewhat later.
    desk.db.Run("INSERT INTO answers VALUES (?, ?, ?, ?)", desk.userId, desk.requestId, answer, desk.Real() + kind.remembered);
    return answer;
}

// The salt is read at the store, the hash is made by `passwords`, and only then does Run open a
// second desk that holds both.
void Reception::CheckPasswordThenRun(const CallPtr& call, const wire::game::SignIn& wanted) {
    Do(
        call, store, [call, wanted](Desk& desk) { call->salt = SaltFor(desk, wanted); },
        [this, call, wanted] { HashThenRun(call, wanted.password, call->salt); });
}

void Reception::HashThenRun(const CallPtr& call, std::string password, std::string salt) {
    // Kept in the call, because the desk that Run sets up hands it on next to the hash.
    call->salt = salt;
    const bool isTaken = passwords.Hash(std::move(password), std::move(salt), call->request.address, [this, call](std::string hash) {
        if (hash.empty()) return Fail(call, Reason::failed, "the password cannot be checked now");
        call->passwordHash = std::move(hash);
        Run(call);
    });
    if (!isTaken) Fail(call, Reason::full, "too many players are signing in");
}

void Reception::Succeed(const CallPtr& call) {
    // Goes before the reply, so that a player who gets a new token finds it known with the very
    // next call.
    for (const auto& run : call->after) run();
    const auto took = std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - call->start);
    log.Write(place.name, call->caller.userId, call->name, "done", took);

    // Faults are asked for when the change is already stored. A client that loses its answer can
    // thus repeat the request id and get the first one.
    const Fault delay = faults.Take(FaultKind::delay, call->name, call->caller.userId);
    const bool isLost = faults.Take(FaultKind::loseAnswer, call->name, call->caller.userId).kind == FaultKind::loseAnswer;
    Answer answer{.body = std::move(call->answer), .isLost = isLost};
    if (delay.kind == FaultKind::none) return call->reply(std::move(answer));
    front.After(std::chrono::milliseconds(delay.milliseconds), [call, answer] { call->reply(answer); });
}

// An exception_ptr can only be looked into by throwing it again. A refusal's text goes to the
// player, while a database error's text goes only to the log. Other exceptions count as bad input,
// as ReadCall throws them for text that is no UTF-8.
void Reception::Fail(const CallPtr& call, std::exception_ptr error) {
    try {
        std::rethrow_exception(error);
    } catch (const Refusal& e) {
        Fail(call, e.reason, e.what());
    } catch (const DatabaseError& e) {
        log.Write(place.name, {}, "database", e.what());
        Fail(call, Reason::failed, "the server could not do this");
    } catch (const std::exception& e) {
        Fail(call, Reason::badInput, e.what());
    }
}

void Reception::Fail(const CallPtr& call, Reason reason, std::string_view text) {
    const auto took = std::chrono::duration_cast<std::chrono::microseconds>(std::chrono::steady_clock::now() - call->start);
    // A name that is no call is the sender's own text, so the log gets a fixed word instead.
    log.Write(place.name, call->caller.userId, FindKind(call->name) ? call->name : "unknown", core::NameOf(reason), took);
    call->reply({.status = StatusOf(reason), .body = core::ToJson(wire::game::Failure{reason, std::string(text)}, {.enumNames = true})});
}

// ---- Sessions ----

std::string Reception::Remember(Desk& desk, const SignedIn& in) {
    const KnownSession& s = in.session;
    const Steady until = clock.SteadyNow() + std::chrono::milliseconds(s.until - desk.Real());
    // Waits for the commit, so a token whose session wasn't stored never becomes known. The
    // capture copies the session itself, since `in` is gone by then.
    desk.after([=, this] { known[s.accessDigest] = {{s.userId, s.sessionId, s.userName}, until}; });
    return core::ToJson(in.answer);
}

std::optional<Caller> Reception::FindCaller(std::string_view token) {
    if (token.empty()) return {};
    const auto found = known.find(office.secrets.DigestOf(token));
    // CleanUp comes only every ten minutes, so a token that has run out can still be in the table.
    if (found == known.end() || found->second.until <= clock.SteadyNow()) return {};
    return found->second.caller;
}

std::function<void(std::string)> Reception::EndsSessions(Desk& desk) {
    // The returned function holds the desk by reference and may be called only while the work
    // runs. What it queues holds just a copy of the id.
    return [this, &desk](const std::string& id) {
        desk.after([this, id] { EndSessions([&](const Caller& c) { return c.sessionId == id; }); });
    };
}

void Reception::EndSessions(const std::function<bool(const Caller&)>& which) {
    // A session can have several tokens here, for instance after a refresh. The set makes Ended
    // run once for each session, after its tokens are gone.
    std::set<std::string> ended;
    std::erase_if(known, [&](const auto& k) {
        if (!which(k.second.caller)) return false;
        ended.insert(k.second.caller.sessionId);
        return true;
    });
    for (const std::string& id : ended) Ended(id);
    front.CloseSockets([&](const Socket& s) { return which(s.caller); });
}

void Reception::CleanUp() {
    const Steady now = clock.SteadyNow();
    std::erase_if(known, [&](const auto& k) { return k.second.until <= now; });
    // Errors are passed over, since the same rows are tried again ten minutes later.
    Work([](Desk& desk) {
        ForgetOldSessions(desk);
        desk.db.Run("DELETE FROM answers WHERE until < ?", desk.Real());
    }, [](const std::string&) {});
}

// ---- Operators ----

void Reception::Work(std::function<void(Desk&)> work, std::function<void(std::string)> done) {
    // Shared, because the job fills it and the function that runs afterwards empties it on the
    // network thread.
    auto after = std::make_shared<std::vector<std::function<void()>>>();
    store.Do(
        [this, work = std::move(work), after](Database& db) {
            after->clear();
            // There is no caller, so work that reads the desk's user id finds it empty.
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
