// One account and one address attack the servers; everybody else goes on playing, saving and talking. SECONDS=60 sets how long.
#include <atomic>
#include <cstdlib>

#include "online/Players.h"
#include "services/TestHost.h"

namespace online {
namespace {

using Time = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr const char* elsewhere = "127.0.0.2";

std::string Frame(char kind, const std::string& text) {
    std::string frame{kind, char(0xff)};
    for (int shift = 56; shift >= 0; shift -= 8) frame += char(std::uint64_t(text.size()) >> shift);
    return frame + std::string(4, '\0') + text;  // a mask of zeroes
}

class Wolf {
public:
    Wolf(std::uint16_t port, std::string token) : port(port), token(std::move(token)) {
        Again([this] { Call("call/update_metadata", R"({"metadata":{)" + Keys(1500) + "}}"); });
        Again([this] { Call("write", R"([{"collection":"saves","key":"big","value":{"x":")" + std::string(3 << 20, 'x') + "\"}}]"); });
        Again([this] { Call("resetPassword", R"({"email":"fox@forest.org","code":"000000","password":"eaten by wolf"})"); });
        Again([this] { Call("signIn", R"({"kind":"username","id":"red_fox","password":"eaten by wolf"})"); });
        Again([this] { Talk("/relay", char(0x82), Searches()); });
        Again([this] { Talk("/game/socket", char(0x81), Chatter()); });
        Again([this] { Take(services::SendTo(this->port, "GET", elsewhere)); });
    }
    ~Wolf() {
        isOver = true;
        for (std::thread& t : threads) t.join();
        for (const int line : lines) ::close(line);
    }

private:
    template <class Does> void Again(Does does) {
        threads.emplace_back([this, does] {
            while (!isOver) does();
        });
    }
    void Take(int line) {
        const std::lock_guard lock(mutex);
        if (line >= 0) lines.push_back(line);
        if (lines.size() < 500) return;
        ::close(lines.front());
        lines.erase(lines.begin());
    }
    void Call(const std::string& name, const std::string& body) {
        const int line = services::SendTo(port,
                                          "POST /game/" + name + " HTTP/1.1\r\nConnection: close\r\nAuthorization: Bearer " + token +
                                              "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body,
                                          elsewhere);
        char piece[4096];
        while (line >= 0 && ::recv(line, piece, sizeof piece, 0) > 0) {}
        ::close(line);
    }
    void Talk(const std::string& path, char kind, const std::string& text) {
        const int line = services::SendTo(port,
                                          "GET " + path +
                                              " HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: "
                                              "13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n"
                                              "Authorization: Bearer " +
                                              token + "\r\n\r\n",
                                          elsewhere);
        if (services::ReadHead(line).starts_with("HTTP/1.1 101")) services::Send(line, Frame(kind, text));
        Take(line);
        std::this_thread::sleep_for(50ms);
    }
    static std::string Keys(int count) {
        std::string keys;
        for (int i = 0; i < count; ++i) keys += (i ? ",\"" : "\"") + std::to_string(i) + "\":0";
        return keys;
    }
    static std::string Searches() {
        std::string packet;
        wire::Pack(packet, wire::relay::Request(wire::relay::Hello{}));
        std::string search;
        wire::Pack(search, wire::relay::Request(wire::relay::JoinRandomRoom{.maxPlayers = 7}));
        while (packet.size() < (5 << 20)) packet += search;
        return packet;
    }
    static std::string Chatter() {
        std::string lines = R"({"id":1,"call":"chatJoin","data":{"room":"forest"}})" "\n";
        while (lines.size() < 60'000) lines += R"({"id":2,"call":"chatSend","data":{"room":"forest","content":{"m":"howl"}}})" "\n";
        return lines;
    }

    const std::uint16_t port;
    const std::string token;
    std::atomic<bool> isOver = false;
    std::mutex mutex;
    std::vector<int> lines;
    std::vector<std::thread> threads;
};

TEST(WorstPlayers, DoNotDisturbOthers) {
    services::Settings settings;  // as servers have them
    Server server(settings);
    Player fox(server, "fox"), owl(server, "owl"), wolf(server, "wolf");
    for (Player* p : {&fox, &owl}) p->Join();
    ASSERT_TRUE(wolf.SignIn());
    const auto both = [&](auto&& test) { return fox.Until([&] { owl.Frame(); return test(); }); };

    int talked = 0;
    fox.socket.onChatMessage = [&](const wire::game::ChatMessage& m) { talked += m.sender.userId == owl.calls.UserId(); };
    for (Player* p : {&fox, &owl}) {
        p->socket.JoinChat({"forest"}, {});
        ASSERT_TRUE(p->lines.relay.Connect(server.host->Address(), "here", p->calls.Token()));
        ASSERT_TRUE(both([&] { return p->lines.relay.IsReady(); }));
        ASSERT_TRUE(p->lines.relay.JoinOrCreateRoom({.name = "den", .maxPlayers = 4}));
        ASSERT_TRUE(both([&] { return p->lines.relay.InRoom() && p->lines.relay.IsReady(); }));
    }

    const char* const wanted = std::getenv("SECONDS");
    const auto end = Time::now() + std::chrono::seconds(wanted ? std::atoi(wanted) : 5);
    const Wolf attack(server.host->Port(), wolf.calls.Token());
    std::map<std::string, Time::duration> longest;
    const auto measure = [&](const char* what, auto&& does) {
        const auto start = Time::now();
        does();
        longest[what] = std::max(longest[what], Time::now() - start);
    };
    for (std::int32_t turn = 1; Time::now() < end; ++turn) {
        measure("a save", [&] {
            const std::vector<wire::game::StoredObject> save{
                {.collection = "saves", .key = "gamedata", .value = {"{\"turn\":" + std::to_string(turn) + "}"}}};
            ASSERT_TRUE(fox.Wait<Nothing>([&](auto done) { fox.calls.Write(save, done); }));
        });
        measure("a turn", [&] {
            ASSERT_TRUE(owl.lines.relay.Write({{"turn", turn}}));
            ASSERT_TRUE(both([&] {
                const Value* seen = fox.lines.relay.Room() ? fox.lines.relay.Room()->properties.Find("turn") : nullptr;
                return seen && seen->whole == turn;
            }));
        });
        measure("a word", [&] {
            const int before = talked;
            owl.socket.WriteChat({"forest", {"{}"}}, {});
            ASSERT_TRUE(both([&] { return talked > before; }));
        });
        if (HasFatalFailure()) return;
        both([&, until = Time::now() + 100ms] { return Time::now() > until; });
    }
    for (const auto& [what, time] : longest) {
        const double seconds = std::chrono::duration<double>(time).count();
        EXPECT_LT(seconds, 1.5) << what;
        RecordProperty(what, std::to_string(seconds));
    }
}

}  // namespace
}  // namespace online
