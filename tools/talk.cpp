// Two terminals share a room: the smallest program that uses the relay, and a good first read into src/online/.
//
//     talk 127.0.0.1:7350 TOKEN          then type: enter tea / say hello / set cups 2 / help
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <sstream>
#include <thread>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "online/Network.h"
#include "online/RelayLink.h"

namespace {

const char* const help =
    "enter ROOM       join it, or create it\n"
    "create ROOM, join ROOM, leave\n"
    "say TEXT         to everybody in the room\n"
    "set KEY NUMBER   a property of the room; get KEY\n"
    "hold SECONDS     how long a broken line keeps its seat\n"
    "who              players, the master client first in brackets\n"
    "cut, back        lose the line; return to the seat\n"
    "quit";

// A line that can be lost on purpose.
class FragileLine : public online::Line {
public:
    FragileLine(std::unique_ptr<online::Line> line, bool& isCut) : line(std::move(line)), isCut(isCut) { isCut = false; }
    void Write(std::string_view bytes) override { line ? line->Write(bytes) : void(); }
    void Flush() override { line ? line->Flush() : void(); }
    std::optional<online::LineEvent> Take() override {
        if (isCut && line) {
            line.reset();
            return online::LineEvent{"", online::LineEnd::broken};
        }
        return line ? line->Take() : std::nullopt;
    }

private:
    std::unique_ptr<online::Line> line;
    bool& isCut;
};

class Talk : public online::RelayListener {
public:
    explicit Talk(std::string address, std::string token) {
        Listen(&link);
        link.callNames = {"Say"};
        if (!link.Connect(address, "", token)) Print("that is no address of a server: " + address);
        engine::AddFrameWork(engine::Phase::sample, [this] { link.Receive(); });
        engine::AddFrameWork(engine::Phase::frameEnd, [this] { link.Flush(); });
    }

    void Do(const std::string& line) {
        std::istringstream in(line);
        std::string command, name;
        in >> command >> name;
        const std::string text = line.substr(std::min(line.size(), command.size() + 1));
        bool isDone = true;
        if (command == "enter") isDone = link.JoinOrCreateRoom({.name = text, .maxPlayers = 8});
        else if (command == "create") isDone = link.CreateRoom({.name = text, .maxPlayers = 8});
        else if (command == "join") isDone = link.JoinRoom(text);
        else if (command == "leave") isDone = link.LeaveRoom();
        else if (command == "say") isDone = link.Call("Say", text);
        else if (command == "set") isDone = link.Write({{name, std::atoi(line.substr(line.rfind(' ') + 1).c_str())}});
        else if (command == "get") Print(name + " is " + Read(name));
        else if (command == "hold") isDone = link.SetHold(std::chrono::seconds(std::atoi(text.c_str())));
        else if (command == "who") Print(Players());
        else if (command == "cut") isCut = true;
        else if (command == "back") isDone = link.ReconnectAndRejoin();
        else if (command == "quit") engine::Quit();
        else Print(help);
        if (!isDone) Print("not now");
    }

private:
    static void Print(const std::string& text) { std::cout << text << std::endl; }

    std::string Read(const std::string& key) const {
        const online::Value* v = link.Room() ? link.Room()->properties.Find(key) : nullptr;
        return v ? std::to_string(v->whole) : "not set";
    }
    std::string Players() const {
        if (!link.Room()) return "in no room";
        std::string all = "[" + link.Master()->userId + "]";
        for (const online::RelayPlayerPtr& p : link.Room()->players) all += " " + p->userId + (p->isMine ? " (you)" : "");
        return all;
    }

    void OnJoinedLobby() override { Print("in the lobby"); }
    void OnDisconnected(online::RelayCause cause) override { Print("disconnected: " + std::string(core::NameOf(cause))); }
    void OnJoinedRoom() override { Print("in room " + link.Room()->name + ", " + Players()); }
    void OnOperationResponse(const online::OperationResponse& r) override { Print("refused (" + std::to_string(r.returnCode) + "): " + r.text); }
    void OnEvent(int, const std::string&) override { Print("the line broke, your seat is held: type back"); }
    void OnPlayerEnteredRoom(const online::RelayPlayerPtr& p) override { Print(p->userId + " came"); }
    void OnPlayerLeftRoom(const online::RelayPlayerPtr& p) override { Print(p->userId + " left"); }
    void OnCall(const std::string&, const std::string& text) override { Print(link.Sender()->userId + ": " + text); }

    online::Network network;
    bool isCut = false;
    online::RelayLink link{[this](const std::string& address, const std::string& token) -> std::unique_ptr<online::Line> {
        const auto server = online::ServerAddress::Parse(address);
        if (!server) return nullptr;
        return std::make_unique<FragileLine>(network.OpenSocket(*server, {.path = "/relay", .token = token}), isCut);
    }};
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "talk ADDRESS TOKEN\n" << help << "\n";
        return 1;
    }
    engine::SetLogEnabled(false);
    Talk talk(arguments[1], arguments[2]);
    std::thread([&talk] {
        for (std::string line; std::getline(std::cin, line);) engine::Post([&talk, line] { talk.Do(line); });
        engine::Post(engine::Quit);
    }).detach();
    while (!engine::HasEnded()) engine::RunFrame();
    std::_Exit(0);  // the reader may still wait for a line
}
