// Requests to the object server.
#include <algorithm>

#include "engine/Log.h"
#include "player/parse/ParseUtility.h"

namespace ParseUtility {

using wire::game::Reason;

namespace {

// Shared by all requests here and empty until UseCalls(). IsLogin() allows for that, but Calls()
// does not, so ParseService::Init() has to come before any request.
std::shared_ptr<online::ObjectCalls> calls;

// More than a test: a failure is also logged and kept as the current error.
template <class T> bool IsSuccessfully(const online::Outcome<T>& outcome) {
    if (!outcome) ParseErrorHandler::HandleParseError(outcome.failure);
    return bool(outcome);
}

// Null stands for both a failed request and an empty list. Callers that must know the difference
// use FindQuery().
online::ObjectCalls::Found First(Got done) {
    return [done = std::move(done)](const online::Outcome<wire::objects::ObjectList>& list) {
        const bool isThere = IsSuccessfully(list) && !list->objects.empty();
        done(isThere ? std::make_shared<ParseObject>(list->objects.front()) : nullptr);
    };
}

// The objects that were asked for, linked to those that were sent along.
Objects Connect(const wire::objects::ObjectList& list, const wire::objects::Query& query) {
    // All objects are wrapped before any is linked, since one may point to another that stands
    // later in the list. For a PlayerData query that includes profileId, a list of data d1 and
    // profile p1 gives found = [d1], and p1 is reached through the objects of d1.
    Objects all, found;
    for (const wire::objects::Object& object : list.objects) all.push_back(std::make_shared<ParseObject>(object));
    for (const ParseObject::Ref& object : all) {
        if (object->server.class_ != query.class_) continue;
        for (const std::string& key : query.include) {
            // The field holds the id of the other object. If that object was not sent along, no
            // entry is made, and getParseObject() gives null.
            const auto other = std::ranges::find_if(all, [&](const auto& o) { return o->server.id == (*object)[key].Text(); });
            if (other != all.end()) object->objects[key] = *other;
        }
        found.push_back(object);
    }
    return found;
}

}  // namespace

void UseCalls(std::shared_ptr<online::ObjectCalls> to) { calls = std::move(to); }
online::ObjectCalls& Calls() { return *calls; }
bool IsLogin() { return calls && calls->IsSignedIn(); }

void ParseErrorHandler::HandleParseError(const wire::game::Failure& failure) {
    // A later success doesn't reset this, so it tells the last failure, not the state of the last
    // request.
    currentError = failure.reason;
    engine::LogError("ParseErrorHandler : " + std::string(core::NameOf(failure.reason)) + ", " + failure.text);
}

// ---- Signing in

void UtlsSignUp(AccountLink kind, const std::string& userName, const std::string& password, const std::string& email, SignedIn done) {
    // An empty name is refused without a request.
    if (userName.empty()) return done(false, GameApi::ErrorCode::InvalidUsername);
    Calls().SignUp(CreateNewUser(kind, userName, password, email), [done = std::move(done)](const online::Outcome<online::Session>& made) {
        const bool isMade = IsSuccessfully(made);
        done(isMade, isMade ? GameApi::ErrorCode::None : GameApi::ErrorCode::SignUpFailed);
    });
}

// SignIn() depends on the difference between the two errors: only AccountNotFound may lead to a
// new account, while other failures must not.
void UtlsLogin(const std::string& userName, const std::string& password, SignedIn done) {
    Calls().Login({userName, password}, [done = std::move(done)](const online::Outcome<online::Session>& signedIn) {
        if (signedIn) return done(true, GameApi::ErrorCode::None);
        // No error: the account may not exist yet.
        if (signedIn.failure.reason == Reason::wrongLogin) return done(false, GameApi::ErrorCode::AccountNotFound);
        // Called just to log and keep the failure; the result is known to be false.
        IsSuccessfully(signedIn);
        done(false, GameApi::ErrorCode::ServerUnavailable);
    });
}

void UtlsSession(Got done) { Calls().User(First(std::move(done))); }

// ---- Objects

void CreateObject(const std::string& className, Got done) { Calls().Create({className}, First(std::move(done))); }

void SaveParseObject(const ParseObject::Ref& object, Done done) {
    if (!object) return done(false);
    // Checked before sending, so changes to an object that isn't writable stay local and unsaved.
    if (!object->server.isWritable) {
        engine::LogError("[" + object->server.class_ + "]ParseErrorHandler:IsUser Not Owner! can't save to cloud");
        return done(false);
    }
    // This copy shows later what was really sent, because the object may be changed while the
    // request is on its way. Say rank 5 is sent and rank is set to 6 meanwhile: after the answer
    // the server's fields hold 5, the changes still hold 6, and the next save sends 6.
    const core::Json sent = object->changed;
    Calls().Save({.class_ = object->server.class_, .id = object->server.id, .set = sent},
                 [object, sent, done = std::move(done)](const online::Outcome<wire::objects::Saved>& saved) {
                     // Hear() may have stored a newer state in the meantime, so the time must not
                     // go back.
                     if (IsSuccessfully(saved)) object->server.updated = std::max(object->server.updated, saved->updated);
                     core::Json later = core::Json::Object();  // changed again while this was on its way
                     for (std::size_t i = 0; i < object->changed.Size(); ++i) {
                         const std::string& key = object->changed.keys[i];
                         const core::Json& value = object->changed.items[i];
                         if (const core::Json* old = sent.Find(key); !old || *old != value) later.Set(key, value);
                     }
                     // This happens after a failure too: values that were sent and not changed
                     // since are dropped, and the object reads as the server last gave it.
                     object->changed = later;
                     for (std::size_t i = 0; saved && i < sent.Size(); ++i) object->server.fields.Set(sent.keys[i], sent.items[i]);
                     done(bool(saved));
                 });
}

void FindQuery(const wire::objects::Query& query, Found done) {
    // No value means that the request failed, an empty list that nothing matched.
    // FetchAndGennarate() needs this distinction before it makes a record.
    Calls().Find(query, [query, done = std::move(done)](const online::Outcome<wire::objects::ObjectList>& found) {
        done(IsSuccessfully(found) ? std::optional(Connect(*found.value, query)) : std::nullopt);
    });
}

void FatchParseObject(const ParseObject::Ref& object, Got done) {
    if (!object) return done({});
    FindObjectID(object->server.class_, object->server.id, {}, [object, done = std::move(done)](const std::optional<Objects>& found) {
        if (!found || found->empty()) return done({});
        // Only the server's part is replaced, inside the same object, so everyone who holds it
        // sees the new values. Unsaved changes still take precedence over them, and the links to
        // other objects stay as they were.
        object->server = found->front()->server;
        done(object);
    });
}

void FindObjectID(const std::string& className, const std::string& id, const std::vector<std::string>& include, Found done) {
    // The query names no key; its one value is the object's own id.
    FindQuery({.class_ = className, .values = {id}, .include = include}, std::move(done));
}

void FindProfile(const std::vector<std::string>& playerIds, Found done) {
    FindQuery({.class_ = "Profile", .key = "playerDataId", .values = playerIds}, std::move(done));
}

// Goes past the object's local changes: the profile in memory keeps its old number even after
// success, until it is fetched again.
void IncrementProfile(const ParseObject::Ref& profile, const std::string& key, std::int64_t amount, Done done) {
    wire::objects::Save save{.class_ = profile->server.class_, .id = profile->server.id};
    save.add[key] = amount;
    Calls().Save(save, [done = std::move(done)](const online::Outcome<wire::objects::Saved>& saved) { done(IsSuccessfully(saved)); });
}

void FindLeaderBoard(const std::string& key, std::int32_t limit, std::function<void(const Rows&)> done) {
    FindQuery({.class_ = "Profile", .key = key, .match = wire::objects::Match::highest, .limit = limit},
              [key, done = std::move(done)](const std::optional<Objects>& profiles) {
                  // Places count from 0, as each row takes the number of rows before it: 0, 1, 2.
                  // A failed request gives no rows.
                  Rows rows;
                  for (const ParseObject::Ref& profile : profiles.value_or(Objects()))
                      rows.push_back({std::int32_t(rows.size()), getInt(profile, key),
                                      Bucket::Profile::View(objectToUserProfile(ParseToProfile(profile)))});
                  done(rows);
              });
}

}  // namespace ParseUtility
