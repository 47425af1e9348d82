/*
 * Checks what the server sends on its own accord over the game socket: notifications, parties,
 * matches and chat. Players join first, which signs them in and opens the socket, and their
 * handlers then collect what arrives in fields that the tests wait on. A player advances only
 * while its Frame is called, so tests with several players turn the frames of all that have to
 * react. One test replaces the server with a small handler of its own, to send text that a real
 * server would not.
 */
#include "online/GameSocket.h"

#include <gmock/gmock.h>

#include "online/Players.h"
#include "services/Front.h"
#include "services/Log.h"

namespace online {
namespace {

using testing::ElementsAre;

std::string Invite(const std::string& to) {
    return R"({"userId":")" + to + R"(","subject":"invite","code":102,"content":{"room":"ABCD"},"persistent":false})";
}

TEST(GameSocket, NotificationsComeInOrderAlsoOverABrokenLine) {
    Server server;
    Player fox(server, "fox"), owl(server, "owl");
    fox.Join();
    owl.Join();
    wire::game::Notification last;
    // Takes the place of the handler that Player installed, so it has to fill heard itself; the
    // waits below depend on its size.
    fox.socket.onNotification = [&](const wire::game::Notification& n) {
        last = n;
        fox.heard.push_back(n.subject);
    };
    ASSERT_TRUE(owl.Wait<std::string>([&](auto done) { owl.calls.Call("send_notification", Invite(fox.calls.UserId()), done); }));
    EXPECT_TRUE(fox.Until([&] { return fox.heard.size() == 1; }));
    EXPECT_EQ(last.code, 102);
    EXPECT_EQ(last.sender, owl.calls.UserId());
    // The content arrives as text, with a name added to what the sender wrote. It is empty here,
    // as owl has not set one.
    EXPECT_EQ(last.content, R"({"room":"ABCD","name":""})");

    server.Do({"fault", "break", fox.calls.UserId()});
    ASSERT_TRUE(fox.Until([&] { return !fox.socket.IsOpen(); }));
    // Both are sent while fox gets no frames and his line is down, so they can reach him only
    // after he has connected again.
    for (int i = 0; i < 2; ++i)
        ASSERT_TRUE(owl.Wait<std::string>([&](auto done) { owl.calls.Call("send_notification", Invite(fox.calls.UserId()), done); }));
    // Lets the pause before the next connection pass at once. One notification from before the
    // break and two from after it make the 3 awaited below.
    fox.ahead = std::chrono::seconds(1);
    EXPECT_TRUE(fox.Until([&] { return fox.heard.size() == 3; }));
    EXPECT_TRUE(fox.socket.IsOpen());
}

// A server that also sends invalid text.
struct CarelessServer : services::SocketHandler {
    // Plays the sending side of a resumed connection. Without "last=" in the query it sends
    // numbers 1 to 3; with it, it goes on after that number, so "last=2" gives 2 + 1 = 3 and just
    // the third event. Number 2 carries a byte that is not valid UTF-8. A client that came back
    // with "last=1" would be given the bad event again on each new line.
    void Opened(services::Socket& s) override {
        ++lines;
        const std::size_t last = s.query.find("last=");
        s.Send(last == s.query.npos ? R"({"event":"welcome"})" : R"({"event":"back"})");
        for (int number = last == s.query.npos ? 1 : std::atoi(s.query.c_str() + last + 5) + 1; number <= 3; ++number)
            s.Send(R"({"number":)" + std::to_string(number) + R"(,"event":"notification","data":{"subject":")" +
                   (number == 2 ? "\xff" : "fine") + "\"}}");
    }
    services::Taken Received(services::Socket&, std::string_view message) override { return {message.size()}; }
    void Closed(services::Socket&) override {}
    // Atomic because the test reads it in its loop while the server may be opening a line on
    // another thread.
    std::atomic<int> lines = 0;
};

TEST(GameSocket, AnEventThatCannotBeReadIsSkipped) {
    services::Log log;
    CarelessServer careless;
    services::Front front({}, log);
    front.AddSocket("/game/socket", careless, {.isText = true});
    // Takes any token for the same caller, so the socket can connect without a sign-in.
    front.findCaller = [](std::string_view) { return services::Caller{"fox", "phone", "fox"}; };
    front.Start();
    Network network;
    GameSocket socket(network, *ServerAddress::Parse("127.0.0.1:" + std::to_string(front.Port())), [] { return "token"; });
    int heard = 0;
    socket.onNotification = [&](const wire::game::Notification&) { ++heard; };
    socket.Open();
    for (int i = 0; i < 5000 && heard < 2; ++i) {
        // Each line opened so far moves the clock on by 2 s, so the pause before connecting again
        // is over without a real wait. The loop gives up after 5000 turns of at least 1 ms.
        socket.Receive(std::chrono::steady_clock::now() + std::chrono::seconds(2 * careless.lines));
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Events 1 and 3 are heard and 2 is left out. Exactly two lines means that the client came
    // back once and did not ask for the bad event again.
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(careless.lines, 2);
}

TEST(GameSocket, TwoPartiesAreMatchedAndAThirdWaits) {
    Server server;
    // Held by pointer because a Player's handlers keep its address; it must not move when the
    // vector grows.
    std::vector<std::unique_ptr<Player>> players;
    for (const char* name : {"a1", "a2", "b1", "b2", "c1"}) {
        players.push_back(std::make_unique<Player>(server, name));
        players.back()->Join();
    }
    auto &a1 = *players[0], &a2 = *players[1], &b1 = *players[2], &b2 = *players[3], &c1 = *players[4];
    // Turns the frames of all five players before each test, since a step by one of them is often
    // awaited at another. It inherits the time limit of Until.
    const auto all = [&](auto&& test) {
        return a1.Until([&] {
            for (auto& p : players) p->Frame();
            return test();
        });
    };
    // The creator is not counted in max: with 1, a single guest still fits in, and the party then
    // has two presences.
    for (Player* host : {&a1, &b1, &c1}) host->socket.CreateParty({.open = true, .max = 1}, {});
    ASSERT_TRUE(all([&] { return a1.party && b1.party && c1.party; }));
    a2.socket.JoinParty({a1.party->id}, {});
    b2.socket.JoinParty({b1.party->id}, {});
    // Guest and host learn of the join over separate connections, so both sides are awaited before
    // anything is compared.
    ASSERT_TRUE(all([&] { return a2.party && b2.party && !a1.heard.empty() && !b1.heard.empty(); }));
    EXPECT_THAT(a1.heard, ElementsAre("join " + a2.calls.UserId()));
    EXPECT_EQ(a2.party->presences.size(), 2u);
    std::optional<bool> isRefused;
    // The callback gets a null pointer on success. The optional stays empty until then, which
    // keeps "no answer yet" apart from "let in".
    c1.socket.JoinParty({a1.party->id}, [&](const wire::game::Failure* f) { isRefused = f != nullptr; });
    ASSERT_TRUE(all([&] { return isRefused.has_value(); }));
    EXPECT_TRUE(*isRefused);

    // A party that has left the search is not matched.
    const wire::game::MatchmakerEnter wanted{.query = "mode_teams", .min = 4, .max = 4};
    c1.socket.EnterMatchmaker(wanted, {});  // one player makes no match of four with two
    b1.socket.EnterMatchmaker(wanted, {});
    // Only b1 has asked, yet b2 gets a ticket as well: a search holds for the whole party.
    ASSERT_TRUE(all([&] { return !b2.ticket.empty(); }));
    int withdrawn = 0;
    // Counts the answers and ignores whether they report a failure; the point is that both have
    // been dealt with before the next search starts.
    for (Player* p : {&b1, &b2}) p->socket.LeaveMatchmaker([&](const wire::game::Failure*) { ++withdrawn; });
    ASSERT_TRUE(all([&] { return withdrawn == 2; }));
    a2.socket.EnterMatchmaker(wanted, {});  // any member may search for the whole party
    ASSERT_TRUE(all([&] { return !a1.ticket.empty() && !a2.ticket.empty(); }));
    // Party a with 2 and c1 with 1 make 3, too few for a match of 4. Had party b still been
    // searching, 2 + 2 would have matched here.
    EXPECT_TRUE(a1.matched.empty());

    b2.socket.EnterMatchmaker(wanted, {});
    ASSERT_TRUE(all([&] { return a1.matched.size() == 4 && a2.matched.size() == 4 && b1.matched.size() == 4 && b2.matched.size() == 4; }));
    // The same users in the same order, so the players can derive things such as teams from the
    // list without asking each other.
    EXPECT_EQ(a1.matched, b2.matched);
    EXPECT_TRUE(c1.matched.empty());

    a2.socket.LeaveParty({});
    ASSERT_TRUE(all([&] { return a1.heard.size() == 2; }));
    EXPECT_EQ(a1.heard.back(), "leave " + a2.calls.UserId());
}

TEST(GameSocket, ADisconnectedMemberStaysForTenSeconds) {
    Server server;
    Player fox(server, "fox"), owl(server, "owl");
    fox.Join();
    owl.Join();
    fox.socket.CreateParty({.max = 2}, {});
    ASSERT_TRUE(fox.Until([&] { return fox.party.has_value(); }));
    owl.socket.JoinParty({fox.party->id}, {});
    ASSERT_TRUE(fox.Until([&] { owl.Frame(); return fox.heard.size() == 1; }));
    server.Do({"fault", "break", owl.calls.UserId()});
    // Nine seconds are within the ten for which a place is kept. The server's clock is moved, as
    // the server decides when a member is gone.
    server.host->Time().Step(std::chrono::seconds(9));
    ASSERT_TRUE(owl.Until([&] { return !owl.socket.IsOpen(); }));
    owl.ahead = std::chrono::seconds(2);
    ASSERT_TRUE(owl.Until([&] { return owl.socket.IsOpen(); }));  // back in time: fox heard nothing
    server.Do({"fault", "break", owl.calls.UserId()});
    ASSERT_TRUE(owl.Until([&] { return !owl.socket.IsOpen(); }));
    // Eleven seconds are past the limit, and owl is given no more frames in which she could come
    // back.
    server.host->Time().Step(std::chrono::seconds(11));
    EXPECT_TRUE(fox.Until([&] { return fox.heard.size() == 2; }));
    EXPECT_EQ(fox.heard.back(), "leave " + owl.calls.UserId());
}

TEST(GameSocket, PlayersTalkAndAreLetIn) {
    Server server;
    Player fox(server, "fox"), owl(server, "owl");
    fox.Join();
    owl.Join();
    std::vector<std::string> foxHears, owlHears;
    for (auto [player, hears] : {std::pair(&fox, &foxHears), std::pair(&owl, &owlHears)}) {
        // The handlers copy the two pointers. The names in the loop head end with each turn, while
        // the handlers are called long after the loop.
        player->socket.onChatRoom = [=](const wire::game::ChatRoom& r) {
            hears->push_back("in " + r.room + " with " + std::to_string(r.presences.size()));
        };
        player->socket.onChatPresence = [=](const wire::game::ChatPresence& p) { hears->push_back(p.leaves.empty() ? "came" : "left"); };
        player->socket.onChatMessage = [=](const wire::game::ChatMessage& m) { hears->push_back(m.content.text); };
        player->socket.onPartyData = [=](const wire::game::PartyData& d) { hears->push_back(d.data); };
        // A closed party asks before it lets someone in. Whoever receives the request accepts it
        // at once, which is how owl gets into fox's party below.
        player->socket.onPartyRequest = [=](const wire::game::PartyRequest& r) { player->socket.AcceptIntoParty({r.player.userId}, {}); };
    }
    // Waits for exact totals of lines heard since the start, so it also shows who is not told of
    // something.
    const auto both = [&](std::size_t foxLines, std::size_t owlLines) {
        return fox.Until([&] { owl.Frame(); return foxHears.size() == foxLines && owlHears.size() == owlLines; });
    };
    fox.socket.JoinChat({"forest"}, {});
    ASSERT_TRUE(both(1, 0));
    owl.socket.JoinChat({"forest"}, {});
    ASSERT_TRUE(both(2, 1));
    owl.socket.WriteChat({"forest", {R"({"message":"hoo"})"}}, {});
    // The writer gets her own message back too, so both totals grow by one.
    ASSERT_TRUE(both(3, 2));
    EXPECT_THAT(foxHears, ElementsAre("in forest with 1", "came", R"({"message":"hoo"})"));
    owl.socket.LeaveChat({"forest"}, {});
    // Leaving is announced to those who stay; owl hears nothing of her own.
    ASSERT_TRUE(both(4, 2));

    fox.socket.CreateParty({.open = false, .max = 1}, {});
    ASSERT_TRUE(fox.Until([&] { return fox.party.has_value(); }));
    owl.socket.JoinParty({fox.party->id}, {});
    ASSERT_TRUE(fox.Until([&] { owl.Frame(); return owl.party.has_value(); }));
    fox.socket.SendToParty({7, "ready?"}, {});
    // Party data goes to the others only: fox stays at 4 lines and owl gets her third.
    ASSERT_TRUE(both(4, 3));
    EXPECT_EQ(owlHears.back(), "ready?");

    // Both sit in the same party, but each enters with alone set, and the two entries together
    // fill the match of two.
    fox.socket.EnterMatchmaker({.query = "duel", .min = 2, .max = 2, .alone = true}, {});
    owl.socket.EnterMatchmaker({.query = "duel", .min = 2, .max = 2, .alone = true}, {});
    EXPECT_TRUE(fox.Until([&] { owl.Frame(); return fox.matched.size() == 2 && owl.matched.size() == 2; }));
}

}  // namespace
}  // namespace online
