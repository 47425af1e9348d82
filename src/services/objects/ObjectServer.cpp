/*
 * Enters the calls on objects and users into the base class's table of kinds and answers them from
 * one database, which holds the account tables and the object tables together. Sign-ins and links
 * pass through CheckPassword first, which prepares a hash and then lets the call run; the other
 * calls go straight to functions that work at a Desk. A changed profile travels from Save, through
 * the callback handed to it, to the watchers, who send it to the open sockets.
 */
#include "services/objects/ObjectServer.h"

#include "services/DamagedFile.h"
#include "services/Front.h"
#include "services/game/storage/Tables.h"
#include "services/objects/Objects.h"
#include "services/objects/Tables.h"
#include "services/objects/Users.h"

namespace services::objects {

namespace {

constexpr const char* file = "objects.db";

}  // namespace

ObjectServer::ObjectServer(const DataFolder& folder, Clock& clock, const Settings& settings, Log& log, Front& front)
    : Reception({"objects", "/parse", file, std::string(game::accountTables) + tables}, folder, clock, settings, log, front) {
    AddCalls();
    Open();
    front.SetCallers("/parse", [this](std::string_view token) { return FindCaller(token); });
    front.AddSocket("/parse/socket", watchers, {.messageBytes = 1 << 10, .waitingBytes = 1 << 20, .requestsPerSecond = 20, .isText = true});
}

// Stop is called in this body because the watchers are destroyed right after it, while the calls
// entered in AddCalls still point to this object.
ObjectServer::~ObjectServer() { Stop(); }

void ObjectServer::AddCalls() {
    AddSignIn("login", Login);
    AddSignIn("signUp", SignUp);
    kinds["link"] = {.isChange = true, .answer = [](game::Desk& desk, const Call& call) {
        return core::ToJson(Link(desk, ReadBody<wire::objects::Link>(call.request)));
    }, .begin = [this](CallPtr call) {
        const auto wanted = ReadBody<wire::objects::Link>(call->request);
        CheckPassword(call, wanted.username, wanted.password, true);
    }};
    Add("user", false, ReadUser);
    Add("create", true, Create);
    Add("find", false, Find);
    const Changed tell = [this](const auto& users, const auto& changed) { watchers.Tell(users, changed); };
    kinds["save"] = {.isChange = true, .maxBytes = longestCall, .answer = [tell](game::Desk& desk, const Call& call) {
        return core::ToJson(Save(desk, ReadBody<wire::objects::Save>(call.request), tell));
    }};
}

// Typed passwords can be guessed, so their hash is slow. Other passwords are digests of ids, and are stored as the game server stores
// such ids.
void ObjectServer::CheckPassword(const CallPtr& call, const std::string& username, const std::string& password, bool isNew) {
    // CheckKind comes first, so that a name of a refused kind throws before anything is hashed.
    if (CheckKind(office.settings, username) != wire::objects::AccountLink::username) {
        call->passwordHash = office.secrets.DigestOf(username + ' ' + password);
        return Run(call);
    }
    // Link passes true; login and signUp pass false, since either may meet a user who already has
    // a salt.
    if (isNew) return HashThenRun(call, password, game::Secrets::NewToken());
    CheckPasswordThenRun(call, {.kind = wire::game::AccountLink::username, .id = username, .password = password});
}

// New users get a new salt; known ones keep theirs.
template <class Wanted> void ObjectServer::AddSignIn(std::string name, game::SignedIn (*signIn)(game::Desk&, const Wanted&)) {
    kinds[std::move(name)] = {.isOpen = true, .answer = [this, signIn](game::Desk& desk, const Call& call) {
        return Remember(desk, signIn(desk, ReadBody<Wanted>(call.request)));
    }, .begin = [this](CallPtr call) {
        const auto wanted = ReadBody<Wanted>(call->request);
        CheckPassword(call, wanted.username, wanted.password, false);
    }};
}

// The try covers the whole function, so errors from the constructor, Open included, arrive here. A
// damaged database becomes a DamagedFile that names the database's files; other errors go on
// unchanged.
std::shared_ptr<void> Start(const DataFolder& folder, Clock& clock, const Settings& settings, Log& log, Front& front) try {
    return std::make_shared<ObjectServer>(folder, clock, settings, log, front);
} catch (const game::DatabaseError& e) {
    if (e.isDamaged) throw DamagedFile(game::Database::FilesOf(folder / file), e.what());
    throw;
}

}  // namespace services::objects
