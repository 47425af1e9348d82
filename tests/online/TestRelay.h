// Links and the relay's hall in one thread, without sockets: packets move only when a test says so.
#pragma once
#include <deque>
#include <map>

#include "online/RelayLink.h"
#include "services/relay/Hall.h"

namespace test {

class TestRelay : private services::relay::Lines {
public:
    using LineId = services::relay::LineId;
    using Time = services::relay::Time;

    // A token is the user's id here.
    std::unique_ptr<online::Line> Open(const std::string& token) {
        if (isUnreachable) return nullptr;
        const LineId id = ++last;
        hall.Open(id, token, now);
        return std::make_unique<TestLine>(*this, id);
    }

    bool MoveOne(LineId id) {  // one packet up and one down
        Wire& w = wires[id];
        const bool isMoving = !w.up.empty() || !w.down.empty();
        if (!w.up.empty()) {
            const std::string packet = std::move(w.up.front());
            w.up.pop_front();
            hall.Receive(id, packet, now);
        }
        if (!w.down.empty()) {
            w.arrived.push_back(std::move(w.down.front()));
            w.down.pop_front();
        }
        return isMoving;
    }
    void MoveAll() {
        for (bool isMoving = true; isMoving;) {
            isMoving = false;
            for (LineId id = 1; id <= last; ++id) isMoving |= MoveOne(id);
        }
    }
    // The connection breaks; packets under way are lost.
    void Cut(LineId id) {
        wires[id] = {};
        wires[id].arrived.push_back({"", online::LineEnd::broken});
        hall.Lost(id, now);
    }
    void Wait(std::chrono::seconds time) {
        for (const Time end = now + time; now < end;) {
            now += std::chrono::seconds(1);
            for (auto& [id, wire] : wires)
                if (wire.isHeld) hall.Receive(id, {}, now);
            hall.Step(now);
            MoveAll();
        }
    }

    LineId last = 0;
    bool isUnreachable = false;
    Time now{std::chrono::hours(1)};
    services::relay::Hall hall{*this};

private:
    struct Wire {
        std::deque<std::string> up;
        std::deque<online::LineEvent> down, arrived;
        bool isHeld = false;
    };
    class TestLine : public online::Line {
    public:
        TestLine(TestRelay& r, LineId id) : relay(r), id(id) { relay.wires[id].isHeld = true; }
        ~TestLine() override {
            relay.wires[id] = {};
            relay.hall.Lost(id, relay.now);
        }
        void Write(std::string_view bytes) override { packet += bytes; }
        void Flush() override {
            if (!packet.empty()) relay.wires[id].up.push_back(std::exchange(packet, {}));
        }
        std::optional<online::LineEvent> Take() override {
            auto& arrived = relay.wires[id].arrived;
            if (arrived.empty()) return {};
            online::LineEvent event = std::move(arrived.front());
            arrived.pop_front();
            return event;
        }

    private:
        TestRelay& relay;
        LineId id;
        std::string packet;
    };

    void Send(LineId id, std::string packet) override { wires[id].down.push_back({std::move(packet), {}}); }
    void Close(LineId id) override { wires[id].down.push_back({"", online::LineEnd::broken}); }

    std::map<LineId, Wire> wires;
};

// A player that notes everything its link reports.
class TestPlayer : public online::RelayListener {
public:
    TestPlayer(TestRelay& relay, std::string user) : relay(relay), user(std::move(user)) {
        Listen(&link);
        link.callNames = {"Callback"};
        link.AddViewTemplate("view", [] { return engine::CreateNode("view"); });
    }
    ~TestPlayer() override { Listen(nullptr); }

    bool Connect() { return link.Connect("relay:1", "asia", user); }
    void Frame() {
        link.Receive(relay.now);
        link.Flush();
    }
    std::vector<std::string> Notes() { return std::exchange(notes, {}); }
    std::int64_t Read(const char* key) const {
        const online::Value* v = link.Room() ? link.Room()->properties.Find(key) : nullptr;
        return v ? v->whole : -1;
    }

    TestRelay& relay;
    std::string user;
    services::relay::LineId line = 0;
    online::RelayLink link{[this](const std::string&, const std::string& token) {
        auto opened = relay.Open(token);
        line = relay.last;
        return opened;
    }};

protected:
    void Note(std::string text) { notes.push_back(text + (link.IsReady() ? "" : " (not ready)")); }
    void OnConnected() override { Note("connected"); }
    void OnConnectedToMaster() override { Note("on master"); }
    void OnJoinedLobby() override { Note("in lobby"); }
    void OnDisconnected(online::RelayCause c) override { Note("disconnected: " + std::string(core::NameOf(c))); }
    void OnCreatedRoom() override { Note("created"); }
    void OnCreateRoomFailed(const online::OperationResponse&) override { Note("create failed"); }
    void OnJoinedRoom() override {
        Note("joined, players " + std::to_string(link.Room()->players.size()));
        link.CreateView("view");
    }
    void OnLeftRoom() override { Note(link.InRoom() ? "left too early" : "left"); }
    void OnOperationResponse(const online::OperationResponse& r) override { Note("refused " + std::to_string(r.returnCode)); }
    void OnEvent(int code, const std::string&) override { Note("event " + std::to_string(code)); }
    void OnPlayerEnteredRoom(const online::RelayPlayerPtr& p) override { Note(p->userId + " entered"); }
    void OnPlayerLeftRoom(const online::RelayPlayerPtr& p) override {
        Note(p->userId + " left" + (link.FindView(p->number) ? "" : " without a view"));
    }
    void OnRoomPropertiesUpdate(const online::Changes& changes) override {
        std::string keys;
        for (const online::Change& c : changes) keys += " " + c.key;
        Note("keys" + keys);
    }
    void OnCall(const std::string&, const std::string& text) override { Note(link.Sender()->userId + " calls " + text); }

    std::vector<std::string> notes;
};

}  // namespace test
