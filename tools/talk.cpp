// Two terminals sign in, share a room, talk, lose their connections and return: the smallest program that uses the servers,
// and a good introduction to src/online/.
//
//     build/game/tools/talk 127.0.0.1:7350 Anna          then type: enter tea / say hello / set cups 2 / help
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <random>
#include <sstream>
#include <thread>

#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "online/GameCalls.h"
#include "online/Network.h"
#include "online/RelayLink.h"

namespace {

constexpr int places = 8;  // of a room

// Printed for a word that Do does not know, which is also how "help" itself works, and by main
// when the arguments are wrong. A new command needs a line here as well as a branch in Do.
const char* const help =
    "enter ROOM       join it, or create it\n"
    "create ROOM, join ROOM, leave\n"
    "any              join any room with a free place\n"
    "open, close      the room to others\n"
    "say TEXT         to everybody in the room\n"
    "set KEY NUMBER   a property of the room; get KEY\n"
    "hold SECONDS     how long a lost connection keeps its seat\n"
    "who              players, the master client first in brackets\n"
    "cut, back        lose the connection; return, to your seat if it is held\n"
    "as NAME          sign out, then in as another player\n"
    "quit";

// A connection that can be cut on purpose.
class FragileLine : public online::Line {
public:
    // The flag belongs to Talk and outlives this line. Clearing it here means that a cut ends one
    // connection only, and the next one starts whole.
    FragileLine(std::unique_ptr<online::Line> line, bool& isCut) : line(std::move(line)), isCut(isCut) { isCut = false; }
    // After a cut there is no inner line, and bytes are dropped without a word, as on a dead
    // network.
    void Write(std::string_view bytes) override { line ? line->Write(bytes) : void(); }
    void Flush() override { line ? line->Flush() : void(); }
    std::optional<online::LineEvent> Take() override {
        // The cut happens here and not when the flag is set, so bytes written earlier in the frame
        // still reach the inner line. The first Take after the cut destroys that line and reports
        // it broken; later calls find nothing.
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

// A device id is enough to sign in as its player, so this machine keeps a separate one for each name.
std::string DeviceIdOf(const std::string& name) {
    const auto file = engine::GetDataFolder() / "talk" / (name + ".id");
    // The id is made once for each name, so a later run with the same name signs in as the same
    // player.
    if (!core::ReadFile(file)) {
        std::random_device random;
        std::string id;
        for (int i = 0; i < 8; ++i) id += std::to_string(random());
        core::WriteFile(file, id, core::ReadableBy::owner);
    }
    // Reading the file again returns what later runs will also find; if it cannot be read, the id
    // is empty.
    return core::ReadFile(file).value_or("");
}

// Turns typed commands into calls on the link, and what the link reports into printed lines. Both
// happen on the thread that runs the frames, so the members need no lock. The frame work added in
// the constructor keeps using this object, which therefore has to live as long as frames run.
class Talk : public online::RelayListener {
public:
    Talk(std::string address, const online::ServerAddress& server, const std::string& name) : address(std::move(address)), calls(server) {
        Listen(&link);
        link.callNames = {"Say"};
        calls.onSessionChanged = [this] { link.SetAccount(calls.UserId(), calls.Token()); };
        // Input is taken early in a frame and output flushed at its end, so whatever the commands
        // and callbacks wrote in between leaves together.
        engine::AddFrameWork(engine::Phase::sample, [this] {
            calls.Receive();
            link.Receive();
        });
        engine::AddFrameWork(engine::Phase::frameEnd, [this] { link.Flush(); });
        // Comes last, when the listener, the session handler and the frame work are all in place.
        SignIn(name);
    }

    // False from the link means that a request could not even start, and is answered at once. The
    // result of a started one arrives later, through OnJoinedRoom or OnOperationResponse. For
    // "back", a plain reconnect is tried only if rejoining cannot start.
    void Do(const std::string& line) {
        std::istringstream in(line);
        std::string command, name;
        in >> command >> name;
        // Everything after the command and one space, inner spaces included: "say hello all" gives
        // "hello all". The min keeps a bare "leave" from reaching past the end. For "set cups 2"
        // the key is the second word and the number is what follows the last space.
        const std::string text = line.substr(std::min(line.size(), command.size() + 1));
        bool isDone = true;
        if (command == "enter") isDone = link.JoinOrCreateRoom({.name = text, .maxPlayers = places});
        else if (command == "create") isDone = link.CreateRoom({.name = text, .maxPlayers = places});
        else if (command == "join") isDone = link.JoinRoom(text);
        else if (command == "any") isDone = link.JoinRandomRoom({.maxPlayers = places});
        else if (command == "open" || command == "close") isDone = link.SetOpen(command == "open");
        else if (command == "leave") Leave();
        else if (command == "say") isDone = link.Call("Say", text);
        else if (command == "set") isDone = link.Write({{name, std::atoi(line.substr(line.rfind(' ') + 1).c_str())}});
        else if (command == "get") Print(name + " is " + Read(name));
        else if (command == "hold") isDone = link.SetHold(std::chrono::seconds(std::atoi(text.c_str())));
        else if (command == "who") Print(Players());
        else if (command == "cut") isCut = true;
        else if (command == "back") isDone = link.ReconnectAndRejoin() || link.Reconnect();
        else if (command == "as") SignInAgain(text);
        else if (command == "quit") engine::Quit();
        else Print(help);
        if (!isDone) Print("not possible now");
    }

private:
    // The name is kept first because OnJoinedRoom publishes it later. The link connects only once
    // the session has arrived, as it needs the token.
    void SignIn(const std::string& name) {
        ownName = name;
        calls.SignIn({.kind = online::AccountLink::guest, .id = DeviceIdOf(name)},
                     [this](const online::Outcome<online::Session>& signedIn) {
                         if (signedIn) link.Connect(address, "", signedIn->token);
                         else Print("cannot sign in: " + signedIn.failure.text);
                     });
    }

    void SignInAgain(const std::string& name) {
        calls.SignOut({});
        SignIn(name);
    }
    void Leave() {
        if (!link.LeaveRoom()) Print("not in a room");
    }

    // Players publish their names in a property.
    static std::string NameOf(const online::RelayPlayerPtr& p) {
        // Until a player's name has arrived, the user id stands in for it.
        const online::Value* name = p->properties.Find("name");
        return name ? name->text : p->userId;
    }
    // endl flushes, so each line shows at once.
    static void Print(const std::string& text) { std::cout << text << std::endl; }

    std::string Read(const std::string& key) const {
        const online::Value* v = link.Room() ? link.Room()->properties.Find(key) : nullptr;
        return v ? std::to_string(v->whole) : "not set";
    }
    // The master client appears twice, in brackets and in its own place: "[Anna] Anna (you) Ben".
    std::string Players() const {
        if (!link.Room()) return "not in a room";
        std::string all = "[" + NameOf(link.Master()) + "]";
        for (const online::RelayPlayerPtr& p : link.Room()->players) all += " " + NameOf(p) + (p->isMine ? " (you)" : "");
        return all;
    }

    // Needs a room. Its callers run on joining one or on a change to the own player's properties.
    std::string Place() const { return "in room " + link.Room()->name + ", " + Players(); }

    // Going from Rejoining straight to Disconnected means that the return failed. The old state
    // must be compared before it is overwritten.
    void OnStatusChanged(online::RelayState state) override {
        if (state == online::RelayState::Disconnected && was == online::RelayState::Rejoining)
            Print("not back yet: type back again, or leave to give up the seat");
        was = state;
    }
    void OnJoinedLobby() override { Print("in the lobby"); }
    void OnDisconnected(online::RelayCause cause) override { Print("disconnected: " + std::string(core::NameOf(cause))); }
    // A new player prints nothing yet: writing the name leads to OnPlayerPropertiesUpdate, which
    // prints the place with the name already in it.
    void OnJoinedRoom() override {
        // After rejoining, the player still has the name property.
        if (link.Player()->properties.Find("name")) Print(Place());
        else link.WritePlayer(link.Player(), {{"name", ownName}});
    }
    void OnOperationResponse(const online::OperationResponse& r) override {
        Print("refused (" + std::to_string(r.returnCode) + "): " + r.text);
    }
    void OnEvent(int, const std::string&) override { Print("connection lost, your seat is held: type back"); }
    // The name is the only player property written here, so its arrival serves as the news that
    // somebody has joined.
    void OnPlayerPropertiesUpdate(const online::RelayPlayerPtr& p, const online::Changes&) override {
        Print(p->isMine ? Place() : NameOf(p) + " joined");
    }
    void OnPlayerLeftRoom(const online::RelayPlayerPtr& p) override { Print(NameOf(p) + " left"); }
    void OnCall(const std::string&, const std::string& text) override { Print(NameOf(link.Sender()) + ": " + text); }

    const std::string address;
    std::string ownName;
    online::Network network;
    online::GameCalls calls;
    // Set by "cut" and cleared by the next FragileLine.
    bool isCut = false;
    online::RelayState was{};
    // Runs for each new connection and wraps the socket so that "cut" can break it. An address
    // that cannot be parsed gives no line.
    online::RelayLink link{[this](const std::string& address, const std::string& token) -> std::unique_ptr<online::Line> {
        const auto server = online::ServerAddress::Parse(address);
        if (!server) return nullptr;
        return std::make_unique<FragileLine>(network.OpenSocket(*server, {.path = "/relay", .token = token}), isCut);
    }};
};

}  // namespace

int main(int count, char** arguments) {
    const auto server = count == 3 ? online::ServerAddress::Parse(arguments[1]) : std::nullopt;
    if (!server) {
        std::cerr << "talk ADDRESS NAME, with the address that ./serve prints\n" << help << "\n";
        return 1;
    }
    // Keeps log lines out of the conversation.
    engine::SetLogEnabled(false);
    Talk talk(arguments[1], *server, arguments[2]);
    // Waiting for input would stop the frames, so a second thread reads. It never touches Talk
    // itself: each line is copied into a posted task, which runs with the frames. The end of the
    // input quits too.
    std::thread([&talk] {
        for (std::string line; std::getline(std::cin, line);) engine::Post([&talk, line] { talk.Do(line); });
        engine::Post(engine::Quit);
    }).detach();
    while (!engine::HasEnded()) engine::RunFrame();
    // Ends the process without destroying talk, to which the detached thread still holds a
    // reference.
    std::_Exit(0);  // the reader may still wait for a line
}
