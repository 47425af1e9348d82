// The client of the object server: its calls, and notice of every change of the player's own profile.
//
//     calls.Login({name, password}, [](const Outcome<Session>& signedIn) { ... });
//     calls.onProfile = [](const wire::objects::Object& changed) { ... };     // inside Receive(), as all answers
//     calls.Watch(id);
#pragma once
#include "online/KeptLine.h"
#include "online/ServerCalls.h"
#include "wire/Objects.h"

namespace online {

class ObjectCalls : public ServerCalls {
public:
    explicit ObjectCalls(ServerAddress);

    // Call these at the start and at the end of each frame.
    void Receive(Time now = std::chrono::steady_clock::now());
    void Flush() { line.Flush(); }

    void Login(const wire::objects::Login& in, Done<Session> done) { SignIn("login", core::ToJson(in), std::move(done)); }
    void SignUp(const wire::objects::SignUp& in, Done<Session> done) { SignIn("signUp", core::ToJson(in), std::move(done)); }
    using ServerCalls::Resume, ServerCalls::Tokens;

    void Link(const wire::objects::Link& in, Done<wire::objects::Linked> done) {
        Ask(Does::change, "link", core::ToJson(in), std::move(done));
    }
    using Found = Done<wire::objects::ObjectList>;
    void User(Found done) { Ask(Does::read, "user", "{}", std::move(done)); }
    void Create(const wire::objects::Create& in, Found done) { Ask(Does::change, "create", core::ToJson(in), std::move(done)); }
    void Find(const wire::objects::Query& in, Found done) {
        Ask(Does::read, "find", core::ToJson(in, {.enumNames = true}), std::move(done));
    }
    void Save(const wire::objects::Save& in, Done<wire::objects::Saved> done) {
        Ask(Does::change, "save", core::ToJson(in), std::move(done));
    }

    // Opens one connection, for one profile. It ends with the session and is reopened when it breaks; the profile is then read once,
    // in case it has changed in between.
    void Watch(const std::string& profile);
    std::function<void(const wire::objects::Object&)> onProfile;
    std::function<void(bool isOpen)> onLine;

private:
    void Hear(const std::string& message);

    Network network;
    KeptLine line;
    std::string watched, watcher;  // the profile's id, and the user who watches it
};

}  // namespace online
