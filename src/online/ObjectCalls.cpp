/*
 * Adds to the calls of ServerCalls one kept connection that reports changes to a profile. A
 * message with an object's id goes to onProfile; one without an id means that the connection is
 * open, and makes Hear() read the profile once.
 */
#include "online/ObjectCalls.h"

#include "engine/Log.h"

namespace online {

ObjectCalls::ObjectCalls(ServerAddress address)
    : ServerCalls(address, "/parse", {"login", "signUp"}), line(network, address, [this] {
          return LineSettings{.path = "/parse/socket",
                              .token = Token(),
                              .isText = true,
                              .beat = std::chrono::seconds(10),
                              .silence = std::chrono::seconds(30)};
      }) {
    line.onMessage = [this](const std::string& message) { Hear(message); };
    line.onBroken = [this](LineEnd) {
        if (onLine) onLine(false);
    };
}

void ObjectCalls::Watch(const std::string& profile) {
    watched = profile;
    watcher = UserId();
    line.Open();
}

void ObjectCalls::Receive(Time now) {
    ServerCalls::Receive(now);
    // Tested before line.Receive(), which could otherwise reconnect for a profile that another
    // user watched.
    if (!watched.empty() && watcher != UserId()) {
        watched.clear();
        line.Close();
    }
    line.Receive(now);
}

void ObjectCalls::Hear(const std::string& message) try {
    wire::objects::Object changed;
    core::FromJson(message, changed, {.file = "change"});
    if (!changed.id.empty()) return onProfile ? onProfile(changed) : void();
    if (onLine) onLine(true);
    // The copy in asked lets an answer be dropped when watched has changed since the question.
    Find({.class_ = "Profile", .values = {watched}}, [this, asked = watched](const Outcome<wire::objects::ObjectList>& found) {
        if (found && !found->objects.empty() && asked == watched && onProfile) onProfile(found->objects.front());
    });
} catch (const std::exception& e) {
    engine::LogError(std::string("object server: ") + e.what());
}

}  // namespace online
