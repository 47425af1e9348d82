/*
 * Plays three clients, anna, ben and chai, against a TestRelay whose messages and clock the tests
 * move by hand, so that cuts, delays and crossings happen at chosen points. A request goes out
 * when its player has a frame or is flushed, the relay handles it when it is moved, and a later
 * frame brings the answer. Players collect notices as text; reading Notes empties the list, so
 * tests clear it before the part they check. The later tests mix such steps in a random but
 * repeatable order and then compare the copies.
 */
#include <gmock/gmock.h>

#include <random>

#include "TestRelay.h"

namespace {

using online::RoomOptions;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace std::chrono_literals;

class RelayLinkTest : public testing::Test {
protected:
    // Four trips to the relay and back leave room for requests that follow from an answer. The
    // last frames matter: without them, what the relay sent in the fourth round would lie unread.
    void Frames() {
        for (int i = 0; i < 4; ++i) {
            for (test::TestPlayer* p : players) p->Frame();
            relay.MoveAll();
        }
        for (test::TestPlayer* p : players) p->Frame();
    }
    // Anna creates the room, Ben and Chai follow.
    void Gather() {
        // The order gives anna the first seat, which makes her master, and puts ben second in each
        // list of players; several tests rely on both. The Frames after Connect are needed too, as
        // a link that is not ready refuses room operations.
        for (test::TestPlayer* p : players) {
            ASSERT_TRUE(p->Connect());
            Frames();
            ASSERT_TRUE(p->link.JoinOrCreateRoom({.name = "room", .maxPlayers = 6}));
            Frames();
        }
        ClearNotes();
    }
    void StartMatch() {
        // Has the relay keep the seat of a cut player for 70 s. Without this, a cut ends the stay
        // at once, as in ALineCutInTheWaitingRoomIsTheEnd. The Frames below bring the setting to
        // the relay before a test cuts a line.
        anna.link.SetHold(70s);
        Frames();
    }
    void ClearNotes() {
        for (test::TestPlayer* p : players) p->Notes();
    }

    // Declared before the players, which are built with it and so must also end before it.
    test::TestRelay relay;
    test::TestPlayer anna{relay, "anna"}, ben{relay, "ben"}, chai{relay, "chai"};
    std::vector<test::TestPlayer*> players{&anna, &ben, &chai};
};

TEST_F(RelayLinkTest, NoticesComeInTheOrderTheGameIsBuiltOn) {
    EXPECT_FALSE(anna.link.Connect("relay:1", "asia", ""));
    EXPECT_FALSE(anna.link.Connect("unknown app", "asia", "anna"));
    anna.Connect();
    EXPECT_FALSE(anna.link.CreateRoom({.name = "early", .maxPlayers = 6}));
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("connected (not ready)", "on master (not ready)", "in lobby (not ready)"));
    EXPECT_TRUE(anna.link.IsReady());

    anna.link.CreateRoom({.name = "room", .maxPlayers = 6});
    EXPECT_FALSE(anna.link.JoinRoom("other")) << "one operation at a time";
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("created", "joined, players 1"));

    ben.Connect();
    Frames();
    ben.Notes();
    ben.link.CreateRoom({.name = "room", .maxPlayers = 6});
    Frames();
    EXPECT_THAT(ben.Notes(), ElementsAre("create failed", "refused 32766"));
    // Written before ben is in the room, so that his Read of 1 shows that joining brings the state
    // along.
    anna.link.Write({{"a", 1}});
    Frames();
    anna.Notes();
    ben.link.JoinRoom("room");
    Frames();
    EXPECT_THAT(ben.Notes(), ElementsAre("joined, players 2"));
    EXPECT_EQ(ben.Read("a"), 1);
    EXPECT_TRUE(ben.link.FindView(anna.link.Player()->number));
    EXPECT_THAT(anna.Notes(), ElementsAre("ben entered"));
    EXPECT_TRUE(anna.link.FindView(ben.link.Player()->number));

    ben.link.Write({{"a", 2}, {"b", 1}});
    // A call runs at once for its own sender, while a write is noted only when it comes back from
    // the relay. That is why ben's call is noted before any Frames and his keys after them. A
    // method nobody knows leaves no note.
    ben.link.Call("Callback", "hello");
    ben.link.Call("Unknown", "hello");
    EXPECT_THAT(ben.Notes(), ElementsAre("ben calls hello")) << "inside the call";
    Frames();
    // Two keys in one write make one notice, and it comes before the call that was made after it.
    EXPECT_THAT(anna.Notes(), ElementsAre("keys a b", "ben calls hello"));
    EXPECT_THAT(ben.Notes(), ElementsAre("keys a b"));

    EXPECT_TRUE(anna.link.LeaveRoom());
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("left (not ready)", "on master (not ready)", "in lobby (not ready)"));
    EXPECT_THAT(ben.Notes(), ElementsAre("anna left"));
    EXPECT_TRUE(ben.link.IsMaster());
}

TEST_F(RelayLinkTest, ALineCutInTheArenaComesBackToTheSameSeat) {
    Gather();
    StartMatch();
    // Kept to compare the object itself later: after the return, Player must give the same object
    // and not a new one with equal contents, so that pointers held elsewhere remain valid.
    const online::RelayPlayerPtr me = anna.link.Player();
    relay.Cut(anna.line);
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("event 251 (not ready)"));
    const online::RelayPlayerPtr gone = ben.link.Room()->players.front();
    EXPECT_TRUE(gone->isAway);
    // While the line is cut, the link is in no room and refuses writes and calls instead of
    // storing them for later.
    EXPECT_FALSE(anna.link.InRoom() || anna.link.Player() || anna.link.Write({{"lost", 1}}) || anna.link.Call("Callback", "lost"));

    relay.isUnreachable = true;
    EXPECT_FALSE(anna.link.ReconnectAndRejoin());
    relay.isUnreachable = false;
    // Two changes that anna misses. After her return the first is part of the state she gets, and
    // chai's leaving is told as a notice.
    ben.link.Write({{"turn", 4}});
    chai.link.LeaveRoom();
    Frames();
    ClearNotes();
    EXPECT_TRUE(anna.link.ReconnectAndRejoin());
    EXPECT_TRUE(anna.link.ReconnectAndRejoin()) << "the attempt under way goes on";
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("joined, players 2", "chai left"));
    EXPECT_EQ(anna.Read("turn"), 4);
    EXPECT_EQ(anna.link.Player(), me);
    // The seat was held all the time, so the others heard neither a leave nor an entry. Master had
    // passed to ben, though, and stays with him.
    EXPECT_THAT(ben.Notes(), IsEmpty());
    EXPECT_TRUE(ben.link.IsMaster());
    EXPECT_FALSE(gone->isAway || anna.link.Player()->isAway);
}

TEST_F(RelayLinkTest, ASeatThatIsNoLongerHeldIsRefusedQuietly) {
    Gather();
    StartMatch();
    relay.Cut(anna.line);
    // One second more than the 70 s of StartMatch, so the relay has given the seat away.
    relay.Wait(71s);
    Frames();
    EXPECT_THAT(ben.Notes(), ElementsAre("anna left"));
    anna.Notes();
    EXPECT_TRUE(anna.link.ReconnectAndRejoin());
    Frames();
    // The refusal makes no notice. The game can tell it only from the state and from IsSeatLost.
    EXPECT_THAT(anna.Notes(), IsEmpty());
    EXPECT_EQ(anna.link.State(), online::RelayState::Disconnected);
    EXPECT_TRUE(anna.link.IsSeatLost());
    EXPECT_FALSE(anna.link.ReconnectAndRejoin()) << "nothing to come back to";
}

TEST_F(RelayLinkTest, ALineCutInTheWaitingRoomIsTheEnd) {
    Gather();
    relay.Cut(anna.line);
    Frames();
    EXPECT_THAT(anna.Notes(), ElementsAre("disconnected: lineBroken (not ready)"));
    EXPECT_THAT(ben.Notes(), ElementsAre("anna left"));
    EXPECT_FALSE(anna.link.ReconnectAndRejoin());
}

TEST_F(RelayLinkTest, AJoinUnderWayCanBeCalledOff) {
    Gather();
    anna.link.LeaveRoom();
    Frames();
    ClearNotes();
    anna.link.JoinRoom("room");
    // Sends the request without reading anything, so that the answer is on its way when she
    // changes her mind.
    anna.link.Flush();
    relay.MoveAll();  // the relay has let her in, but she does not know yet
    // False because she is in no room yet, but it still calls the join off: the answer that
    // arrives later is not reported and the relay gives the seat up again.
    EXPECT_FALSE(anna.link.LeaveRoom());
    Frames();
    EXPECT_THAT(anna.Notes(), IsEmpty());
    EXPECT_TRUE(anna.link.IsReady() && anna.link.InLobby());
    EXPECT_THAT(ben.Notes(), ElementsAre("anna entered", "anna left without a view"));
}

TEST_F(RelayLinkTest, WithoutAnAnswerTheLinkCountsAsBroken) {
    anna.Connect();
    anna.Frame();
    // Moves only the clock and no messages, so the request to connect stays without an answer.
    relay.now += 11s;
    anna.Frame();
    EXPECT_THAT(anna.Notes(), ElementsAre("disconnected: noAnswer (not ready)"));
}

TEST_F(RelayLinkTest, AnotherAccountClosesTheLinkSilently) {
    anna.link.SetAccount("anna", "anna");
    Gather();
    // The same user with another token stays in the room; a different user, as below, closes the
    // link.
    anna.link.SetAccount("anna", "fresh token");
    EXPECT_TRUE(anna.link.InRoom());
    anna.link.SetAccount("dao", "dao");
    EXPECT_FALSE(anna.link.IsConnected());
    EXPECT_THAT(anna.Notes(), IsEmpty());
    anna.user = "dao";
    anna.Connect();
    Frames();
    EXPECT_TRUE(anna.link.InLobby());
}

// Answers each message with the next of its notices.
struct Parrot : online::Line {
    explicit Parrot(std::vector<wire::relay::Notice> notices) : notices(std::move(notices)) {}
    void Write(std::string_view) override { ++asked; }
    void Flush() override {}
    std::optional<online::LineEvent> Take() override {
        // Gives at most one notice for each message written and none past the end of the list.
        // With two notices, asked = 2 and answered = 1 hands out notices[1]; after a third message
        // min(3, 2) is 2, equal to answered, and nothing comes.
        if (answered == std::min(asked, notices.size())) return {};
        online::LineEvent event;
        wire::Pack(event.text, notices[answered++]);
        return event;
    }
    const std::vector<wire::relay::Notice> notices;
    std::size_t asked = 0, answered = 0;
};

TEST_F(RelayLinkTest, ARoomWithoutThePlayersSeatIsRejected) {
    const wire::relay::RoomState others{.id = 1, .name = "room", .maxPlayers = 4, .master = 2, .players = {{.number = 2, .userId = "ben"}}};
    // Welcome answers the connecting and Joined the JoinRoom. The latter names seat 1, but the
    // room lists only number 2, so the link has no player of its own in it and must close.
    std::vector<wire::relay::Notice> notices{wire::relay::Welcome{"anna"}, wire::relay::Joined{.seat = 1, .room = others}};
    online::RelayLink link([&](const std::string&, const std::string&) { return std::make_unique<Parrot>(notices); });
    ASSERT_TRUE(link.Connect("relay:1", "asia", "anna"));
    link.Receive(relay.now);
    ASSERT_TRUE(link.InLobby());
    link.JoinRoom("room");
    link.Receive(relay.now);
    EXPECT_FALSE(link.IsConnected());
}

TEST_F(RelayLinkTest, AGuestsLateCloseDoesNotLockTheRoom) {
    Gather();
    anna.link.SetOpen(false);
    ben.link.SetOpen(false);
    // Sends only anna's close. Ben's is still waiting with him and reaches the relay after she has
    // opened the room again, where it must change nothing.
    anna.Frame();
    anna.link.SetOpen(true);
    EXPECT_TRUE(anna.link.Room()->flags.isOpen);
    Frames();
    for (test::TestPlayer* p : players) EXPECT_TRUE(p->link.Room()->flags.isOpen);
}

TEST_F(RelayLinkTest, PlayersWriteOnlyTheirOwnProperties) {
    Gather();
    // Anna's copy of ben, second because he joined second.
    const auto& benAtAnna = anna.link.Room()->players[1];
    EXPECT_FALSE(anna.link.WritePlayer(benAtAnna, {{"playerID", "ben-x1y"}}));
    EXPECT_TRUE(ben.link.WritePlayer(ben.link.Player(), {{"playerID", "ben-x1y"}}));
    Frames();
    // Allowed now because the value is the one already there: the write from ben has arrived, so
    // nothing would change.
    EXPECT_TRUE(anna.link.WritePlayer(benAtAnna, {{"playerID", "ben-x1y"}}));
    EXPECT_EQ(benAtAnna->properties.Find("playerID")->text, "ben-x1y");
}

// Writes cross on connections of any speed; once all have arrived, all copies are equal.
TEST_F(RelayLinkTest, AllCopiesAreEqualInTheEnd) {
    Gather();
    // The fixed seed gives the same steps on each run, so a failing round can be repeated.
    std::mt19937 random(1);
    const auto draw = [&](int n) { return int(random() % unsigned(n)); };
    for (int round = 0; round < 300; ++round) {
        for (int step = 0; step < 40; ++step) {
            test::TestPlayer* p = players[std::size_t(draw(3))];
            const std::string key(1, char('a' + draw(3)));
            // Half of the draws, 2 and 3, turn a frame; a quarter write and a quarter move a
            // single message. With three keys and four values, writes to the same key often cross.
            switch (draw(4)) {
                case 0: p->link.Write({{key, draw(4)}}); break;
                case 1: relay.MoveOne(p->line); break;
                default: p->Frame();
            }
        }
        Frames();
        for (const char* key : {"a", "b", "c"})
            for (test::TestPlayer* p : players) ASSERT_EQ(p->Read(key), anna.Read(key)) << "round " << round;
    }
}

// Players join, leave, lose their connections and return at any time: each client that believes it is in the room has its
// own seat there, and nobody else has one.
TEST_F(RelayLinkTest, SeatsAreNeitherLostNorTakenTwice) {
    std::mt19937 random(4);
    for (test::TestPlayer* p : players) p->Connect();
    Frames();
    for (int round = 0; round < 1000; ++round) {
        // Only anna and ben take part; chai is connected but never enters, and the room has space
        // for two.
        test::TestPlayer* p = players[random() % 2];
        switch (random() % 7) {
            case 0: p->link.LeaveRoom(); break;
            case 1: relay.Cut(p->line); break;
            case 2: p->link.Reconnect(); break;
            case 3: p->link.ReconnectAndRejoin(); break;
            case 4: p->link.SetHold(30s); break;
            case 5: relay.MoveOne(p->line); break;
            default: p->link.JoinOrCreateRoom({.name = "room", .maxPlayers = 2});
        }
        if (random() % 3) p->Frame();
        // Checks about every fourth turn, so that several steps can overlap before things are
        // allowed to settle.
        if (random() % 4) continue;
        Frames();
        std::map<std::string, std::int32_t> seats;
        for (const auto& [id, room] : relay.hall.Rooms())
            for (const auto& seat : room->Seats()) {
                // Adding a user a second time fails, in whichever room the other seat is.
                EXPECT_TRUE(seats.emplace(seat->userId, seat->number).second) << seat->userId << " sits twice";
                const test::TestPlayer* owner = seat->userId == "anna" ? &anna : &ben;
                // A held seat stays in the list without a line. So a seat must have a line exactly
                // when its owner believes to be in the room.
                EXPECT_EQ(seat->line != nullptr, owner->link.InRoom()) << "round " << round;
            }
        // The other direction: a client in a room must find its number among the seats. A missing
        // seat reads as 0 from the map and so does not match.
        for (const test::TestPlayer* in : {&anna, &ben})
            if (in->link.InRoom()) { ASSERT_EQ(in->link.Player()->number, seats[in->user]) << "round " << round; }
    }
}

// Connections of any speed, writes and calls from everybody: what a player wrote before a call is there when the call arrives.
TEST_F(RelayLinkTest, ACallFindsTheStateThatWasWrittenBeforeIt) {
    // Listens on a player's link in addition to the player and checks the state at the moment a
    // call comes in, not after everything has settled.
    struct Reader : online::RelayListener {
        test::TestPlayer& player;
        int calls = 0;
        explicit Reader(test::TestPlayer& p) : player(p) { Listen(&p.link); }
        void OnCall(const std::string&, const std::string& text) override {
            ++calls;
            const std::string key = "move of " + player.link.Sender()->userId;
            // The text is the number of the move written just before the call, so at least that
            // one must be there; a later one is allowed.
            EXPECT_GE(player.Read(key.c_str()), std::stoi(text));
        }
    };
    Gather();
    std::vector<std::unique_ptr<Reader>> readers;
    for (test::TestPlayer* p : players) readers.push_back(std::make_unique<Reader>(*p));
    std::mt19937 random(3);
    const int moves = 500;
    for (int move = 0; move < moves; ++move) {
        test::TestPlayer* p = players[random() % 3];
        p->link.Write({{"move of " + p->user, move}, {"last", move}});
        p->link.Call("Callback", std::to_string(move));
        // Each player's frames and messages advance by chance, so the three connections fall
        // behind by different amounts.
        for (test::TestPlayer* other : players) {
            if (random() % 2) other->Frame();
            if (random() % 2) relay.MoveOne(other->line);
        }
    }
    // Twice, as much may have piled up on the slower connections.
    Frames();
    Frames();
    // Each call is heard once by everybody, its sender included.
    for (const auto& r : readers) EXPECT_EQ(r->calls, moves);
    for (test::TestPlayer* p : players) EXPECT_EQ(p->Read("last"), anna.Read("last"));
}

TEST_F(RelayLinkTest, LateJoinersHaveTheWholeStateBeforeTheirFirstNotice) {
    struct Late : test::TestPlayer {
        using TestPlayer::TestPlayer;
        void OnJoinedRoom() override {
            const online::RelayRoom* room = link.Room();
            // The state is judged inside the notice, as a value that came just after it would be
            // too late for the game. The key "none" must be found and hold null: a null that was
            // written is a value and does not remove the key.
            isComplete = room->players.size() == 4 && room->properties.Find("none") && room->properties.Find("none")->IsNull() &&
                         Read("turn") == 3 && link.Master()->userId == "anna";
            for (const online::RelayPlayerPtr& p : room->players)
                isComplete &= p->isMine || (link.FindView(p->number) && p->properties.Find("playerID"));
        }
        // Stays false if the notice never comes, so that fails the test as well.
        bool isComplete = false;
    };
    Gather();
    anna.link.Write({{"turn", 3}, {"none", online::Value()}});
    for (test::TestPlayer* p : players) p->link.WritePlayer(p->link.Player(), {{"playerID", p->user}});
    Frames();
    Late late(relay, "dao");
    // Frames reaches only the players in this list. The pointer is taken out again at the end,
    // because late does not outlive the test.
    players.push_back(&late);
    late.Connect();
    Frames();
    late.link.JoinRoom("room");
    Frames();
    EXPECT_TRUE(late.isComplete);
    players.pop_back();
}

// As the game does it: an attempt every 3 s while the network is away.
TEST_F(RelayLinkTest, ALineAwayForSevenSecondsTakesThreeAttempts) {
    Gather();
    StartMatch();
    ClearNotes();
    relay.Cut(anna.line);
    Frames();
    int attempts = 0;
    for (int second = 0; !anna.link.InRoom() && second < 60; ++second) {
        // The attempts fall on seconds 0, 3 and 6. The network is away while second is below 6, so
        // the first two fail and the third gets through, long before the 70 s of the held seat are
        // over.
        relay.isUnreachable = second < 6;
        if (second % 3 == 0) {
            ++attempts;
            anna.link.ReconnectAndRejoin();
        }
        Frames();
        relay.Wait(1s);
    }
    EXPECT_EQ(attempts, 3);
    EXPECT_THAT(anna.Notes(), ElementsAre("event 251 (not ready)", "joined, players 3"));
    EXPECT_THAT(ben.Notes(), IsEmpty());
}

// Old echoes arrive while newer writes are under way.
TEST_F(RelayLinkTest, OwnReadsNeverGoBack) {
    Gather();
    std::mt19937 random(2);
    for (int energy = 100; energy > 0; --energy) {
        anna.link.Write({{"energy", energy}});
        anna.link.Flush();
        // Moves none, one or two messages while each turn adds a write, so echoes lag by a
        // changing number of turns. If the echo of 99 arrives when 97 has just been written, Read
        // must still give 97.
        for (unsigned moved = random() % 3; moved > 0; --moved) relay.MoveOne(anna.line);
        anna.link.Receive(relay.now);
        ASSERT_EQ(anna.Read("energy"), energy);
    }
}

}  // namespace
