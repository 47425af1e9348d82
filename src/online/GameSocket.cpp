/*
 * Exchanges JSON messages with the game server over a kept line, and sorts what arrives into
 * answers and events. An answer has the ID of its call and goes to the callback in unanswered; an
 * event has a number, noted in lastEvent, and goes to its handler. When the line breaks, the
 * waiting calls fail, and the next connection names lastEvent to go on from there.
 */
#include "online/GameSocket.h"

#include "engine/Guarded.h"
#include "engine/Log.h"

namespace online {

namespace {

const wire::game::Failure noLine{wire::game::Reason::unreachable, "there is no connection to the game server"};

}  // namespace

GameSocket::GameSocket(Network& network, ServerAddress address, std::function<std::string()> findToken)
    : findToken(std::move(findToken)), line(network, std::move(address), [this] { return FindSettings(); }) {
    line.onMessage = [this](const std::string& text) { Read(text); };
    line.onBroken = [this](LineEnd end) {
        // With event 41 received, an unreadable 42 sets this to 42, and the next connection goes
        // on after it.
        if (end == LineEnd::unreadable && lastEvent >= 0) ++lastEvent;  // skips the event, which would break every new connection too
        Lose();
    };
}

void GameSocket::Open(bool appearOnline) {
    // Ends the old session first, so that the new one starts at lastEvent -1 and sends no "last".
    // isShown must be set before the line opens, as the path contains it.
    Close();
    isShown = appearOnline;
    line.Open();
}

void GameSocket::Close() {
    line.Close();
    lastEvent = -1;
    Lose();
}

LineSettings GameSocket::FindSettings() const {
    // The first connection of a session has received nothing; a later one says where the last one stopped.
    std::string path = std::string("/game/socket?online=") + (isShown ? "true" : "false");
    if (lastEvent >= 0) path += "&last=" + std::to_string(lastEvent);
    return {.path = path, .token = findToken(), .isText = true, .beat = std::chrono::seconds(10), .silence = std::chrono::seconds(30)};
}

void GameSocket::Lose() {
    // The map is emptied before the callbacks run, so one that makes a call does not change what
    // is being walked.
    for (auto& [id, done] : std::exchange(unanswered, {}))
        if (done) engine::Guarded(nullptr, [&] { done(&noLine); });
    if (std::exchange(isOpen, false) && onLine) onLine(false);
}

void GameSocket::Receive(Time now) { line.Receive(now); }
void GameSocket::Flush() { line.Flush(); }

void GameSocket::Read(const std::string& text) try {
    wire::game::SocketMessage message;
    core::FromJson(text, message, {.file = "event"});
    Take(message);
} catch (const std::exception& e) {
    engine::LogError(std::string("game socket: ") + e.what());
}

void GameSocket::Take(const wire::game::SocketMessage& m) {
    // The first message counts as the opening; calls made before it fail with noLine.
    if (!isOpen) {
        isOpen = true;
        if (onLine) onLine(true);
    }
    // Call IDs start at 1, so 0 marks an event. The entry is taken out before its callback runs,
    // and an unknown ID is ignored.
    if (m.id) {
        const auto call = unanswered.extract(m.id);
        if (call && call.mapped()) call.mapped()(m.failure ? &*m.failure : nullptr);
        return;
    }
    if (m.event == "welcome") lastEvent = 0;  // the server no longer knows the connection before this one
    if (!m.number) return;
    // Noted before handing out: an event whose data or handler throws is logged by Read and not
    // asked for again.
    lastEvent = m.number;
    if (m.event == "notification") HandOut(m, onNotification);
    if (m.event == "party") HandOut(m, onParty);
    if (m.event == "partyPresence") HandOut(m, onPartyPresence);
    if (m.event == "partyTicket") HandOut(m, onPartyTicket);
    if (m.event == "partyRequest") HandOut(m, onPartyRequest);
    if (m.event == "partyData") HandOut(m, onPartyData);
    if (m.event == "matched") HandOut(m, onMatched);
    if (m.event == "chatRoom") HandOut(m, onChatRoom);
    if (m.event == "chatPresence") HandOut(m, onChatPresence);
    if (m.event == "chatMessage") HandOut(m, onChatMessage);
}

template <class T> void GameSocket::HandOut(const wire::game::SocketMessage& m, const std::function<void(const T&)>& handler) {
    T event;
    core::FromJson(m.data.text, event, {.file = m.event});
    if (handler) handler(event);
}

void GameSocket::Call(std::string name, std::string data, Done done) {
    if (!isOpen) {
        if (done) done(&noLine);
        return;
    }
    unanswered[++lastCall] = std::move(done);
    line.Write(core::ToJson(wire::game::SocketCall{lastCall, std::move(name), {std::move(data)}}) + '\n');
}

}  // namespace online
