// Players in processes of their own meet on a real relay over loopback.
#include <gmock/gmock.h>

#include <set>

#include "online/Players.h"
#include "online/Terminal.h"

namespace {

using test::Terminal;
using testing::ElementsAre;
using testing::IsEmpty;

class RelayProcessesTest : public testing::Test {
protected:
    // One after the other into the room "tea"; the first is its master client.
    static void Gather(std::initializer_list<Terminal*> players) {
        for (Terminal* t : players) {
            EXPECT_TRUE(t->Shows("in the lobby"));
            t->Type("enter tea");
            EXPECT_NE(t->LineWith("in room tea, "), "");
        }
    }

    online::Server server;
    std::uint16_t port = server.host->Port();
};

TEST_F(RelayProcessesTest, ThreePlayersTalkAndLoseTheirLines) {
    Terminal anna(port, "anna"), ben(port, "ben"), chai(port, "chai");
    for (Terminal* t : {&anna, &ben, &chai}) EXPECT_TRUE(t->Shows("in the lobby"));
    anna.Type("create tea");
    EXPECT_TRUE(anna.Shows("in room tea, [anna] anna (you)"));
    ben.Type("create tea");
    EXPECT_TRUE(ben.Shows("refused (32766): a room of this name exists"));
    ben.Type("join tea");
    EXPECT_TRUE(ben.Shows("in room tea, [anna] anna ben (you)"));
    anna.Type("set cups 2");
    anna.Type("say two cups");
    EXPECT_TRUE(ben.Shows("anna: two cups"));
    ben.Type("get cups");
    EXPECT_TRUE(ben.Shows("cups is 2"));

    // A late player finds everything there. Only the master client could have closed the room.
    ben.Type("close");
    ben.Type("say closed?");
    EXPECT_TRUE(anna.Shows("ben: closed?"));
    chai.Type("enter tea");
    EXPECT_TRUE(chai.Shows("in room tea, [anna] anna ben chai (you)"));
    chai.Type("get cups");
    EXPECT_TRUE(chai.Shows("cups is 2"));

    // In the waiting room a lost connection is final; the others are told at once.
    chai.Type("cut");
    EXPECT_TRUE(chai.Shows("disconnected: lineBroken"));
    EXPECT_TRUE(ben.Shows("chai left"));

    // In the arena the seat is held, and the others notice nothing.
    anna.Type("hold 70");
    anna.Type("say ready");
    EXPECT_TRUE(ben.Shows("anna: ready"));
    ben.Type("say go");
    EXPECT_TRUE(anna.Shows("ben: go"));
    anna.Type("cut");
    EXPECT_TRUE(anna.Shows("connection lost, your seat is held: type back"));
    ben.Type("set cups 3");
    anna.Type("back");
    EXPECT_TRUE(anna.Shows("in room tea, [ben] anna (you) ben"));
    anna.Type("say here again");
    EXPECT_THAT(ben.Until("anna: here again"), ElementsAre("ben: go"));
    anna.Type("get cups");
    EXPECT_TRUE(anna.Shows("cups is 3"));
}

// The relay cannot be reached at first: an attempt every 3 s, as the game does it.
TEST_F(RelayProcessesTest, ALineAwayForSevenSecondsComesBackToItsSeat) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    anna.Type("hold 70");
    anna.Type("say ready");
    EXPECT_TRUE(ben.Shows("anna: ready"));
    ben.Type("say go");
    EXPECT_TRUE(anna.Shows("ben: go"));

    server.Do({"fault", "serverFull", "service=relay"});
    anna.Type("cut");
    EXPECT_TRUE(anna.Shows("connection lost, your seat is held: type back"));
    for (int attempt = 0; attempt < 2; ++attempt) {
        anna.Type("back");
        EXPECT_THAT(anna.Until("not back yet: type back again, or leave to give up the seat"), IsEmpty());
        std::this_thread::sleep_for(std::chrono::milliseconds(3500));
    }
    server.Do({"fault", "none"});
    anna.Type("back");
    EXPECT_THAT(anna.Until("in room tea, [ben] anna (you) ben"), IsEmpty());
    anna.Type("say here again");
    EXPECT_THAT(ben.Until("anna: here again"), ElementsAre("ben: go"));
}

TEST_F(RelayProcessesTest, RapidWritesOfOneKeyNeverGoBack) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    for (int energy = 300; energy > 0; --energy) {
        anna.Type("set energy " + std::to_string(energy));
        anna.Type("get energy");
    }
    for (int energy = 300; energy > 0; --energy) ASSERT_EQ(anna.LineWith("energy is "), "energy is " + std::to_string(energy));
    anna.Type("say done");
    EXPECT_TRUE(ben.Shows("anna: done"));
    ben.Type("get energy");
    EXPECT_TRUE(ben.Shows("energy is 1"));
}

TEST_F(RelayProcessesTest, WhenTheHostIsKilledAnotherIsMasterAtOnce) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    anna.Kill();
    EXPECT_TRUE(ben.Shows("anna left"));
    ben.Type("who");
    EXPECT_TRUE(ben.Shows("[ben] ben (you)"));
}

// Its network thread lives on, but falls silent once the game's frames stop.
TEST_F(RelayProcessesTest, AHostWhoseGameHangsIsReplacedAndCanComeBack) {
    online::Network network;
    const auto connect = [&](online::RelayLink& link, online::Player& player) {
        ASSERT_TRUE(player.SignIn());
        ASSERT_TRUE(link.Connect(server.host->Address(), "", player.calls.Token()));
    };
    const auto open = [&](const std::string&, const std::string& token) {
        return network.OpenSocket(server.Address(), {.path = "/relay", .token = token, .longestFrame = std::chrono::milliseconds(500)});
    };
    online::Player anna(server, "anna"), ben(server, "ben");
    online::RelayLink annas(open), bens(open);
    const auto until = [](std::initializer_list<online::RelayLink*> awake, const std::function<bool()>& test) {
        for (int i = 0; i < 15'000 && !test(); ++i) {
            for (online::RelayLink* link : awake) {
                link->Receive();
                link->Flush();
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return test();
    };
    for (auto [link, player] : {std::pair{&annas, &anna}, {&bens, &ben}}) {
        connect(*link, *player);
        ASSERT_TRUE(until({&annas, &bens}, [&] { return link->IsReady(); }));
        ASSERT_TRUE(link->JoinOrCreateRoom({.name = "tea", .maxPlayers = 2, .holdMs = 70'000}));
        ASSERT_TRUE(until({&annas, &bens}, [&] { return link->InRoom(); }));
    }
    EXPECT_TRUE(annas.IsMaster());
    EXPECT_TRUE(until({&bens}, [&] { return bens.IsMaster(); })) << "everybody waits for her";
    EXPECT_TRUE(until({&annas, &bens}, [&] { return annas.HeldRoom(); }));
    EXPECT_TRUE(annas.ReconnectAndRejoin());
    EXPECT_TRUE(until({&annas, &bens}, [&] { return annas.InRoom() && !bens.Room()->players.front()->isAway; }));
    EXPECT_FALSE(annas.IsMaster());
}

TEST_F(RelayProcessesTest, ASeatHeldTooShortIsLostAndTheRoomGoesOn) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    anna.Type("close");
    anna.Type("hold 1");
    anna.Type("say go");
    EXPECT_TRUE(ben.Shows("anna: go"));
    anna.Type("cut");
    EXPECT_TRUE(ben.Shows("anna left"));

    // The room was closed for its match, so its name is free for the next one.
    anna.Type("leave");
    anna.Type("as chai");
    EXPECT_TRUE(anna.Shows("in the lobby"));
    anna.Type("create tea");
    EXPECT_TRUE(anna.Shows("in room tea, [chai] chai (you)"));
    ben.Type("who");
    EXPECT_TRUE(ben.Shows("[ben] ben (you)"));
}

TEST_F(RelayProcessesTest, FourPlayersWhoWriteAndTalkAtOnceEndWithTheSameState) {
    std::vector<std::unique_ptr<Terminal>> players;
    for (int i = 0; i < 4; ++i) players.push_back(std::make_unique<Terminal>(port, "player" + std::to_string(i)));
    for (auto& p : players) Gather({p.get()});
    for (int round = 0; round < 50; ++round)
        for (std::size_t i = 0; i < players.size(); ++i) players[i]->Type("set cups " + std::to_string(round * 10 + int(i)));
    for (auto& p : players) p->Type("say done");
    std::set<std::string> cups;
    for (auto& p : players) {
        for (std::size_t i = 0; i < players.size(); ++i) EXPECT_NE(p->LineWith(": done"), "");
        p->Type("get cups");
        cups.insert(p->LineWith("cups is "));
    }
    EXPECT_EQ(cups.size(), 1u);
}

TEST_F(RelayProcessesTest, EightPlayersEnterARoomAtOnceAndTwoCompeteForTheLastPlace) {
    std::vector<std::unique_ptr<Terminal>> players;
    for (int i = 0; i < 8; ++i) players.push_back(std::make_unique<Terminal>(port, "player" + std::to_string(i)));
    for (auto& p : players) EXPECT_TRUE(p->Shows("in the lobby"));
    for (auto& p : players) p->Type("enter tea");
    for (auto& p : players) EXPECT_NE(p->LineWith("in room tea, "), "");
    EXPECT_THAT(server.Do({"show"}), testing::HasSubstr("\nrooms         1\n"));

    players[0]->Type("leave");
    EXPECT_TRUE(players[0]->Shows("in the lobby"));
    Terminal late(port, "late");
    EXPECT_TRUE(late.Shows("in the lobby"));
    std::vector<std::string> outcomes;
    for (Terminal* t : {players[0].get(), &late}) t->Type("any");
    for (Terminal* t : {players[0].get(), &late}) outcomes.push_back(t->LineWith(" room "));
    EXPECT_THAT(outcomes, testing::UnorderedElementsAre("refused (32760): no room fits", testing::StartsWith("in room tea, ")));
}

TEST_F(RelayProcessesTest, OperatorsCanMakeTheRelaySlow) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    EXPECT_EQ(server.Do({"fault", "delay", "700", "service=relay", "room=tea"}), "done");
    const auto begin = std::chrono::steady_clock::now();
    anna.Type("say late");
    anna.Type("say and in order");
    EXPECT_TRUE(ben.Shows("anna: late"));
    EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(700));
    server.Do({"fault", "none"});
    anna.Type("say soon");
    EXPECT_THAT(ben.Until("anna: soon"), ElementsAre("anna: and in order"));
}

TEST_F(RelayProcessesTest, SwitchingAccountsAlsoSwitchesThePlayerOnTheRelay) {
    Terminal anna(port, "anna"), ben(port, "ben");
    Gather({&anna, &ben});
    anna.Type("as chai");
    EXPECT_TRUE(ben.Shows("anna left"));
    EXPECT_TRUE(anna.Shows("in the lobby"));
    anna.Type("enter tea");
    EXPECT_TRUE(anna.Shows("in room tea, [ben] ben chai (you)"));
}

}  // namespace
