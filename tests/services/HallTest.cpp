/*
 * Runs a hall entirely in memory, with the test fixture standing in as its network. Requests are
 * packed in the wire format and handed to the hall with a time the test chooses. The hall answers
 * through the fixture, which decodes the notices and keeps them per line until a test takes them.
 * A usual test connects its players, lets them enter a room, makes requests or lets time pass,
 * then takes notices and compares them. Granted seats are remembered per line, so later steps can
 * name a seat or room, even one that was since given up.
 */
#include "services/relay/Hall.h"

#include <gmock/gmock.h>

#include <random>

namespace {

using namespace wire::relay;
using services::relay::Hall;
using services::relay::LineId;
using wire::Change;
using wire::Changes;
using wire::Value;
using testing::ElementsAre;
using namespace std::chrono_literals;

// A hall with players who send requests and read notices. A player's LineId is also the player's number.
class HallTest : public testing::Test, protected services::relay::Lines {
protected:
    // One packet may hold several notices back to back, so it is read to its end. Each notice is
    // appended first and then filled in place.
    void Send(LineId line, std::string packet) override {
        for (wire::BinaryReader reader(packet); !reader.IsAtEnd();) reader.Read(told[line].emplace_back());
    }
    // Closing is just recorded. The hall gets no call to Lost from here, so a test that needs the
    // network's later report has to make that call itself.
    void Close(LineId line) override { closed.push_back(line); }

    // Because the parameter is a Request, any single message converts to it before packing, and
    // the packet carries the whole variant. What Receive returns is ignored, so this suits single
    // small requests; a packet handled in parts needs a loop as in ALargePacketIsHandledInParts.
    void Say(LineId line, const Request& request) {
        std::string packet;
        wire::Pack(packet, request);
        hall.Receive(line, packet, now);
    }
    // A default Hello gets neither Joined nor Refused, so Enter can follow directly. A Hello that
    // names a seat and room is answered with one of them, which the test reads with Outcome.
    void Connect(LineId line, std::string user, Hello hello = {}) {
        hall.Open(line, std::move(user), now);
        Say(line, hello);
    }
    void Connect(LineId line) { Connect(line, "user" + std::to_string(line)); }
    // Lets time pass; players who are awake go on sending heartbeats.
    void Wait(std::chrono::milliseconds time, std::vector<LineId> awake) {
        // Time moves in steps of at most one second: 2500 ms become 1 s, 1 s and 0.5 s. The
        // heartbeats, which are empty packets, come before Step, so an awake player has been heard
        // from at the very moment the hall looks for silent ones. A connected line left out of the
        // list falls silent.
        for (const auto end = now + time; now < end;) {
            now += std::min<std::chrono::nanoseconds>(1s, end - now);
            for (const LineId line : awake) hall.Receive(line, {}, now);
            hall.Step(now);
        }
    }

    // All notices of one kind that a player got since the last call.
    template <class T> std::vector<T> Take(LineId line) {
        std::vector<T> found;
        for (const Notice& n : told[line])
            if (const T* t = std::get_if<T>(&n)) found.push_back(*t);
        // Notices of other kinds stay in their order for later calls. A second call for the same
        // kind returns an empty list, so front() is valid only if a new notice has come in
        // between.
        std::erase_if(told[line], [](const Notice& n) { return std::holds_alternative<T>(n); });
        return found;
    }
    // Code::done if the player got in, otherwise why not.
    Code Outcome(LineId line) {
        const auto joined = Take<Joined>(line);
        const auto refused = Take<Refused>(line);
        // Exactly one answer must be waiting. An answer left unread by an earlier step would be
        // counted too and fail here.
        EXPECT_EQ(joined.size() + refused.size(), 1u);
        // A refusal leaves the entry as it was, and leaving a room does not clear it. Tests use
        // this to ask for a seat that is no longer theirs.
        if (!joined.empty()) seats[line] = joined[0];
        return refused.empty() ? Code::done : refused[0].code;
    }
    // The answer can be read at once because the hall sends it during Receive, with no Step
    // needed.
    Code Enter(LineId line, const Request& request) {
        Say(line, request);
        return Outcome(line);
    }

    static RoomOptions Options(std::string name, std::int32_t maxPlayers = 6) {
        return {.name = std::move(name), .maxPlayers = maxPlayers};
    }

    // A clock moved by hand: waiting two minutes in a test takes no real time, and timeouts fall
    // at the same step in each run.
    std::chrono::steady_clock::time_point now{1h};
    std::map<LineId, std::vector<Notice>> told;
    std::map<LineId, Joined> seats;
    std::vector<LineId> closed;
    // Declared last so that it is built after the containers that Send and Close write to, and
    // destroyed before them.
    Hall hall{*this};
};

TEST_F(HallTest, EntryIsGrantedOrRefusedWithTheCodeThatTheGameShows) {
    for (LineId line = 1; line <= 9; ++line) Connect(line);
    ASSERT_EQ(Enter(1, CreateRoom{.options = Options("open", 2)}), Code::done);
    ASSERT_EQ(Enter(2, CreateRoom{.options = Options("full", 1)}), Code::done);
    // This room is both closed and full; the case below expects the answer closed, so being closed
    // has to be reported ahead of being full.
    RoomOptions closedRoom = Options("closed and full", 1);
    closedRoom.isOpen = false;
    ASSERT_EQ(Enter(3, CreateRoom{.options = closedRoom}), Code::done);
    // Closed and with seats held for 70 seconds, which is what these tests treat as a running
    // match. Its name may be used again, unlike the name of an open room.
    RoomOptions playing = Options("match");
    playing.isOpen = false;
    playing.holdMs = 70'000;
    ASSERT_EQ(Enter(4, CreateRoom{.options = playing}), Code::done);

    // Player 5 sends all of these and each is refused, so the player stays outside and can go on
    // to the next. "Open" fails because names are compared with their case. The search for 5
    // players finds nothing although "open" has a free place, since that room is for 2.
    const struct { Request request; Code code; } cases[] = {
        {JoinRoom{"nowhere"}, Code::noSuchRoom},
        {JoinRoom{"Open"}, Code::noSuchRoom},
        {JoinRoom{"full"}, Code::full},
        {JoinRoom{"closed and full"}, Code::closed},
        {JoinRoom{"match"}, Code::closed},
        {CreateRoom{.options = Options("open")}, Code::nameTaken},
        {CreateRoom{.orJoin = true, .options = Options("full")}, Code::full},
        {CreateRoom{.options = Options("")}, Code::notAllowed},
        {CreateRoom{.options = Options(std::string(65, 'x'))}, Code::notAllowed},
        {CreateRoom{.options = Options("too many", 17)}, Code::notAllowed},
        {JoinRandomRoom{.maxPlayers = 5}, Code::noneFound},
        {JoinRandomRoom{.maxPlayers = 2, .filter = "1 = 1; DROP"}, Code::notAllowed},
    };
    for (const auto& c : cases) EXPECT_EQ(Enter(5, c.request), c.code) << c.request.index();

    EXPECT_EQ(Enter(5, CreateRoom{.options = Options("match")}), Code::done) << "a match does not block its name";
    EXPECT_EQ(Enter(6, JoinRoom{"match"}), Code::done) << "the newer room is found first";
    EXPECT_EQ(Enter(7, CreateRoom{.orJoin = true, .options = Options("open")}), Code::done);
    EXPECT_FALSE(seats[7].isCreated);
    // The name is free, so the refusal comes from the player already having a seat in "open".
    EXPECT_EQ(Enter(7, CreateRoom{.options = Options("second")}), Code::notAllowed);
}

TEST_F(HallTest, OnlyTheLatestConnectionOfAnAccountHasASeat) {
    for (LineId line = 1; line <= 2; ++line) Connect(line);
    ASSERT_EQ(Enter(1, CreateRoom{.options = Options("first")}), Code::done);
    ASSERT_EQ(Enter(2, JoinRoom{"first"}), Code::done);
    Connect(11, "user1");
    EXPECT_EQ(Take<Goodbye>(1).front().cause, Cause::takenOver);
    EXPECT_EQ(Take<PlayerLeft>(2).front().seat, seats[1].seat);
    EXPECT_EQ(Enter(11, JoinRoom{"first"}), Code::done);
    Connect(12, "user1", {.seat = seats[1].seat, .room = seats[1].room.id});
    EXPECT_EQ(Outcome(12), Code::noSuchRoom) << "the old device";
    EXPECT_TRUE(Take<Goodbye>(11).empty());
}

TEST_F(HallTest, PlayersWhoNeverSendTheirIdLoseTheirPlace) {
    for (LineId line = 1; line <= 3; ++line) Connect(line);
    RoomOptions options = Options("room", 2);
    // The demand for an id is tested in a room with guestKeys. Rooms without them, elsewhere in
    // these tests, keep players without an id for minutes.
    options.guestKeys = {"clock"};
    for (LineId line = 1; line <= 2; ++line) ASSERT_EQ(Enter(line, CreateRoom{.orJoin = true, .options = options}), Code::done);
    Say(2, WritePlayer{{{"playerID", "owl"}}});
    EXPECT_EQ(Enter(3, JoinRoom{"room"}), Code::full);
    // All three lines send heartbeats, so player 1 is removed for the absent playerID and not for
    // silence. Player 2 sent one and inherits the room.
    Wait(31s, {1, 2, 3});
    EXPECT_EQ(Take<Left>(1).size(), 1u);
    EXPECT_EQ(Take<PlayerLeft>(2).front().master, seats[2].seat) << "even the player who made the room";
    EXPECT_EQ(Enter(3, JoinRoom{"room"}), Code::done);
}

TEST_F(HallTest, StrangersWaitNeitherForASilentHostNorForAPlayerWhoKeepsLeaving) {
    for (LineId line = 1; line <= 3; ++line) Connect(line);
    RoomOptions ranked = Options("ranked"), friends = Options("friends");
    ranked.lobby = friends.lobby = Lobby::customSqlLobby;
    ranked.properties = {{"C2", "COMPETE"}};
    friends.properties = {{"C2", "CASUAL"}};
    const JoinRandomRoom search{.lobby = Lobby::customSqlLobby, .maxPlayers = 6};
    ASSERT_EQ(Enter(1, CreateRoom{.options = ranked}), Code::done);
    // The minute that the host spends alone must not count against them: the wait is measured
    // after a second player has come.
    Wait(1min, {1, 2, 3});
    ASSERT_EQ(Enter(2, search), Code::done);
    // Three visits of 5 seconds each use up the patience for player 3, so the fourth search skips
    // a room that still has free places. Only 15 seconds have passed for player 2, too few for a
    // change of host.
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(Enter(3, search), Code::done);
        Wait(5s, {1, 2, 3});
        Say(3, LeaveRoom{});
    }
    EXPECT_EQ(Enter(3, search), Code::noneFound);
    EXPECT_TRUE(Take<MasterChanged>(2).empty()) << "this player may still begin";
    // This makes 45 seconds since player 2 came in, and the silent host loses the role. With just
    // two players seated, the role goes to player 2.
    Wait(30s, {1, 2, 3});
    ASSERT_EQ(Take<MasterChanged>(2).size(), 1u);
    // Closing the room as the new master client starts another, longer wait: nothing at 54
    // seconds, a change by 56. The role then returns to player 1, who ends the waiting by writing
    // boardIsDone.
    Say(2, WriteFlags{.isOpen = false, .holdMs = 70'000});
    Wait(54s, {1, 2, 3});
    EXPECT_TRUE(Take<MasterChanged>(2).empty()) << "the island is being built";
    Wait(2s, {1, 2, 3});
    EXPECT_EQ(Take<MasterChanged>(2).size(), 1u) << "nobody builds it";
    Say(1, WriteRoom{{{"boardIsDone", true}}});
    Wait(2min, {1, 2, 3});
    EXPECT_TRUE(Take<MasterChanged>(2).empty()) << "the match has begun";
    // This room differs from the ranked one in its C2 value, "CASUAL" in place of "COMPETE", and
    // its host may wait without losing the role.
    ASSERT_EQ(Enter(3, CreateRoom{.options = friends}), Code::done);
    Connect(4);
    ASSERT_EQ(Enter(4, JoinRoom{"friends"}), Code::done);
    Wait(2min, {1, 2, 3, 4});
    EXPECT_TRUE(Take<MasterChanged>(4).empty()) << "friends begin when they like";
}

TEST_F(HallTest, RandomJoinTakesTheFullestThenTheOldest) {
    for (LineId line = 1; line <= 8; ++line) Connect(line);
    // An ASSERT in a lambda leaves only the lambda, so the test would go on after a failure here.
    // The names in listed are the properties the search filter below uses.
    const auto create = [&](LineId line, const char* name, std::int32_t level) {
        RoomOptions o = Options(name, 3);
        o.lobby = Lobby::customSqlLobby;
        o.properties = {{"C0", level}, {"C1", "Public"}};
        o.listed = {"C0", "C1"};
        ASSERT_EQ(Enter(line, CreateRoom{.options = o}), Code::done);
    };
    create(1, "old", 5);
    create(2, "fuller", 5);
    create(3, "low", 1);
    ASSERT_EQ(Enter(4, JoinRoom{"fuller"}), Code::done);

    // "low" fails the filter with C0 = 1. "fuller" has 2 of 3 players and "old" has 1, so the
    // first search fills "fuller" although "old" was made earlier, and the second has just "old"
    // left.
    const JoinRandomRoom any{Lobby::customSqlLobby, 3, "C1 = 'Public' AND C0 BETWEEN 3 AND 9"};
    EXPECT_EQ(Enter(5, any), Code::done);
    EXPECT_EQ(seats[5].room.name, "fuller");
    EXPECT_EQ(Enter(6, any), Code::done);
    EXPECT_EQ(seats[6].room.name, "old");

    Say(1, WriteRoom{{{"C1", "Private"}}});  // the listed properties follow later writes
    EXPECT_EQ(Enter(7, any), Code::noneFound);
    Say(3, WriteFlags{.isVisible = false});
    EXPECT_EQ(Enter(7, JoinRandomRoom{Lobby::customSqlLobby, 3, ""}), Code::done);
    EXPECT_EQ(seats[7].room.name, "old");
    // Nothing is left: "fuller" and "old" have 3 of 3 players, and "low" is hidden.
    EXPECT_EQ(Enter(8, JoinRandomRoom{Lobby::customSqlLobby, 3, ""}), Code::noneFound);
}

TEST_F(HallTest, OnlyOneOfTwoPlayersGetsTheLastPlace) {
    for (LineId line = 1; line <= 3; ++line) Connect(line);
    ASSERT_EQ(Enter(1, CreateRoom{.options = Options("room", 2)}), Code::done);
    // Both requests are in before either answer is read. The hall handles them in the order they
    // arrive, so the one free place goes to player 2.
    Say(2, JoinRandomRoom{.maxPlayers = 2});
    Say(3, JoinRandomRoom{.maxPlayers = 2});
    EXPECT_EQ(Outcome(2), Code::done);
    EXPECT_EQ(Outcome(3), Code::noneFound);
}

TEST_F(HallTest, OfTwoPlayersSearchingAtOnceOneOpensTheRoomAndTheOtherFindsIt) {
    for (LineId line = 1; line <= 2; ++line) Connect(line);
    // The room of player 1 exists by the time the second search is handled, so "room2" is never
    // made.
    for (LineId line = 1; line <= 2; ++line)
        Say(line, JoinRandomRoom{.maxPlayers = 6, .orCreate = Options("room" + std::to_string(line))});
    EXPECT_EQ(Outcome(1), Code::done);
    EXPECT_EQ(Outcome(2), Code::done);
    EXPECT_TRUE(seats[1].isCreated);
    EXPECT_EQ(seats[2].room.name, "room1");
}

TEST_F(HallTest, PlacesAreKeptForExpectedPlayers) {
    for (LineId line = 1; line <= 5; ++line) Connect(line);
    ASSERT_EQ(Enter(1, CreateRoom{.options = Options("room", 4)}), Code::done);
    // Player 1 is seated; player 2 and three friends would make 1 + 1 + 3 = 5 in a room for 4.
    // With two friends the sum is 4, which fits and leaves no place for player 5, although just
    // two are seated.
    EXPECT_EQ(Enter(2, JoinRandomRoom{.maxPlayers = 4, .expectedUsers = {"user3", "user4", "user5"}}), Code::noneFound)
        << "five are too many";
    EXPECT_EQ(Enter(2, JoinRandomRoom{.maxPlayers = 4, .expectedUsers = {"user3", "user4"}}), Code::done);
    EXPECT_EQ(Enter(5, JoinRoom{"room"}), Code::full);
    EXPECT_EQ(Enter(3, JoinRoom{"room"}), Code::done);
    // The place kept for player 4 lapses within 31 seconds. Player 5 takes it, and player 4 is
    // then refused like anyone else.
    Wait(31s, {1, 2, 3, 4, 5});
    EXPECT_EQ(Enter(5, JoinRoom{"room"}), Code::done);
    EXPECT_EQ(Enter(4, JoinRoom{"room"}), Code::full);
}

TEST_F(HallTest, PlacesForFriendsAreFreedWhenThePlayerLeaves) {
    for (LineId line = 1; line <= 3; ++line) Connect(line);
    ASSERT_EQ(Enter(1, CreateRoom{.options = Options("room", 4)}), Code::done);
    // The room counts as full with 1 + 1 + 2 = 4 places. When player 2 leaves, the two kept places
    // go as well, not just the player's own.
    ASSERT_EQ(Enter(2, JoinRandomRoom{.maxPlayers = 4, .expectedUsers = {"fox", "owl"}}), Code::done);
    EXPECT_EQ(Enter(3, JoinRandomRoom{.maxPlayers = 4}), Code::noneFound);
    Say(2, LeaveRoom{});
    EXPECT_EQ(Enter(3, JoinRandomRoom{.maxPlayers = 4}), Code::done);
}

// Requests that search or return a lot cost more than a message in a match.
TEST_F(HallTest, ALargePacketIsHandledInParts) {
    Connect(1);
    Connect(2);
    ASSERT_EQ(Enter(2, CreateRoom{.options = Options("room")}), Code::done);
    std::string packet;
    // The search is for 3 players and the one room is for 6, so each request is refused and the
    // player stays outside to send the next.
    for (int i = 0; i < 1000; ++i) wire::Pack(packet, Request(JoinRandomRoom{.maxPlayers = 3}));
    int shares = 0;
    for (std::string_view rest = packet; !rest.empty(); ++shares) {
        // The last argument limits the work done in one call, though the test lets a call go over
        // it, up to 70. The caller passes on the rest from where the hall stopped, so the count of
        // bytes has to end between two messages.
        const auto taken = hall.Receive(1, rest, now, 50);
        EXPECT_LE(taken.requests, 70);
        rest.remove_prefix(taken.bytes);
    }
    // 1000 searches in at least 300 shares means about 3 per share, far fewer than the limit of
    // 50. A search is therefore charged as many requests.
    EXPECT_GE(shares, 300);
    EXPECT_EQ(Take<Refused>(1).size(), 1000u);
}

TEST_F(HallTest, GuessingRoomCodesIsSlow) {
    Connect(1);
    Connect(2);
    Connect(3);
    const CreateRoom make{.options = Options("ABCD12")};
    ASSERT_EQ(Enter(2, CreateRoom(make)), Code::done);
    // After 20 misses even the right name is refused, so the answer no longer tells whether a
    // guess was good. Names found taken count in the same way, as they also reveal a room. Player
    // 3 still has all 20 tries, so the count is not shared between players.
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Enter(1, JoinRoom{"guess"}), Code::noSuchRoom);
    EXPECT_EQ(Enter(1, JoinRoom{"ABCD12"}), Code::tooMuch);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Enter(3, CreateRoom(make)), Code::nameTaken);
    EXPECT_EQ(Enter(3, CreateRoom(make)), Code::tooMuch);
    Wait(61s, {1, 2, 3});
    EXPECT_EQ(Enter(1, JoinRoom{"ABCD12"}), Code::done);
}

class RoomTest : public HallTest {
protected:
    // Three players in one room; player 1 created it.
    void SetUp() override {
        // The same request serves all three: the first finds no room and creates it, the others
        // join. Clearing the notices afterwards lets each test see just what it causes itself.
        for (LineId line = 1; line <= 3; ++line) {
            Connect(line);
            EXPECT_EQ(Enter(line, CreateRoom{.orJoin = true, .options = Options("room")}), Code::done);
        }
        told.clear();
    }
    // Sent by player 1, who has to be the master client still. The notices are cleared so that the
    // change of flags does not show up in later checks.
    void StartMatch() {
        Say(1, WriteFlags{.isOpen = false, .holdMs = 70'000});
        told.clear();
    }
    // Uses the seat and room from the last time this line got in, to be passed to Connect under a
    // new line number.
    Hello Return(LineId line) { return {.seat = seats[line].seat, .room = seats[line].room.id}; }
};

TEST_F(RoomTest, AWriteIsSentToOthersOnceAndEchoedToItsWriter) {
    const Changes energy{{"energy", 5}, {"buff", Value()}};
    Say(1, WriteRoom{energy});
    Say(2, WriteRoom{energy});                                 // the same again: only its writer is told
    // "energy" already holds 5 and is left out, so the others get "energy64" alone. That this is
    // the first notice player 1 sees also proves that the write of player 2 was not passed on.
    Say(3, WriteRoom{{{"energy", 5}, {"energy64", std::int64_t(5)}}});
    EXPECT_TRUE(Take<RoomWritten>(1).front().changes == (Changes{{"energy64", std::int64_t(5)}}));
    const auto seen = Take<RoomWritten>(2);
    ASSERT_EQ(seen.size(), 2u);
    EXPECT_TRUE(seen[0].changes == energy);
    for (LineId line = 1; line <= 3; ++line) EXPECT_EQ(Take<Echo>(line).size(), 1u);
}

TEST_F(RoomTest, ATooLargeWriteChangesNothingAndReturnsTheStoredValues) {
    Say(1, WriteRoom{{{"kept", 1}}});
    told.clear();
    // The limit is 65,536 bytes and this text has 65,537. The good change to "kept" is refused
    // along with it. The echo gives the writer the stored value 1 to go back to, and lists "large"
    // as missing because the room has no value for it.
    Say(1, WriteRoom{{{"kept", 2}, {"large", std::string((64 << 10) + 1, 'x')}}});
    const auto echo = Take<Echo>(1);
    ASSERT_EQ(echo.size(), 1u);
    EXPECT_EQ(echo[0].refusal, "a value may have 64 KB");
    EXPECT_TRUE(echo[0].kept == (Changes{{"kept", 1}}));
    EXPECT_THAT(echo[0].missing, ElementsAre("large"));
    EXPECT_TRUE(Take<RoomWritten>(2).empty());
}

TEST_F(HallTest, GuestsWriteOnlyWhatTheRoomAllowsAndNobodyElsesValues) {
    for (LineId line = 1; line <= 3; ++line) Connect(line);
    RoomOptions options = Options("room", 3);
    options.guestKeys = {"clock", "energy-*"};
    for (LineId line = 1; line <= 3; ++line) ASSERT_EQ(Enter(line, CreateRoom{.orJoin = true, .options = options}), Code::done);
    const auto isWritten = [&](LineId line, const std::string& key) {
        told.clear();
        Say(line, WriteRoom{{{"clock", std::int32_t(++seats[0].seat)}, {key, seats[0].seat}}});
        EXPECT_EQ(Take<RoomWritten>(line % 3 + 1).front().changes.front().key, "clock") << "the rest of the write holds";
        return Take<Echo>(line).front().refusal.empty();
    };
    const auto takesId = [&](LineId line, const char* id) {
        told.clear();
        Say(line, WritePlayer{{{"playerID", id}}});
        return Take<Echo>(line).front().refusal.empty();
    };
    EXPECT_FALSE(isWritten(2, "energy-")) << "this player has no id yet";
    EXPECT_TRUE(takesId(1, "fox") && takesId(2, "owl"));
    EXPECT_TRUE(takesId(2, "owl"));
    EXPECT_FALSE(takesId(2, "mole")) << "an id stays";
    EXPECT_FALSE(takesId(3, "owl")) << "another's";
    EXPECT_TRUE(isWritten(2, "energy-owl"));
    // The star in "energy-*" stands for the writer's own id, matched as a whole: for "owl",
    // neither "energy-fox" nor the longer "energy-owl2" will do. "map" is not in the list at all.
    // Player 1 is the master client and is not bound by the list.
    for (const char* key : {"energy-fox", "energy-", "energy-owl2", "map"}) EXPECT_FALSE(isWritten(2, key)) << key;
    for (const char* key : {"energy-owl", "map"}) EXPECT_TRUE(isWritten(1, key)) << key;
    Say(1, LeaveRoom{});
    told.clear();
    Say(2, WriteRoom{{{"map", "new"}}});
    EXPECT_EQ(Take<Echo>(2).front().refusal, "") << "this player is the master client now";
    Say(3, WriteRoom{{{"map", "old"}}});
    const Echo echo = Take<Echo>(3).front();
    EXPECT_NE(echo.refusal, "");
    EXPECT_TRUE(echo.kept == (Changes{{"map", "new"}}));
}

TEST_F(RoomTest, OnlyTheMasterClientOpensAndHides) {
    Say(1, WriteFlags{.isOpen = false, .isVisible = false});
    // Flags that a write leaves out keep their value, so the room opens again but stays hidden.
    Say(1, WriteFlags{.isOpen = true});
    Say(3, WriteFlags{.isOpen = false, .holdMs = 10'000'000});  // from a guest, who may not
    EXPECT_EQ(Take<FlagsWritten>(2).back().flags, (RoomFlags{.isOpen = true, .isVisible = false}));
}

TEST_F(RoomTest, PlayersRemovedByTheMasterClientStayOut) {
    // The value is a list of accounts separated by commas. "user7" is not in the room and does no
    // harm.
    Say(1, WriteRoom{{{"removed", "user7,user3"}}});
    EXPECT_EQ(Take<Left>(3).size(), 1u);
    EXPECT_EQ(Take<PlayerLeft>(2).front().seat, seats[3].seat);
    EXPECT_EQ(Enter(3, JoinRoom{"room"}), Code::closed);
    EXPECT_EQ(Enter(3, JoinRandomRoom{.maxPlayers = 6}), Code::noneFound);
    Connect(4);
    // The same search that failed for player 3 succeeds here, so the room itself can still be
    // found and the bar applies to the removed player.
    EXPECT_EQ(Enter(4, JoinRandomRoom{.maxPlayers = 6}), Code::done);
    StartMatch();
    Say(1, WriteRoom{{{"removed", "user3,user2"}}});
    EXPECT_TRUE(Take<Left>(2).empty()) << "nobody is thrown out of a match";
}

TEST_F(RoomTest, OnlyTheMasterClientBeginsTheMatchAndUntilThenFriendsFindItByName) {
    for (LineId line = 4; line <= 6; ++line) Connect(line);
    // From a guest in an open room this has no effect. If it did, the room could pass for a match
    // and its name would no longer be taken.
    Say(2, WriteFlags{.holdMs = 1000});
    EXPECT_EQ(Enter(4, CreateRoom{.options = Options("room")}), Code::nameTaken);
    EXPECT_EQ(Enter(4, JoinRoom{"room"}), Code::done);

    Say(1, WriteFlags{.isOpen = false});
    EXPECT_EQ(Enter(5, JoinRoom{"room"}), Code::closed);
    EXPECT_EQ(Enter(5, CreateRoom{.options = Options("room")}), Code::done);
    // Player 5 now has a room of the same name, so whatever the older room asks for, the name must
    // go on leading to the newer one.
    Say(1, WriteFlags{.isOpen = true});
    EXPECT_EQ(Enter(6, JoinRoom{"room"}), Code::done);
    EXPECT_EQ(seats[6].room.id, seats[5].room.id) << "a name leads to one room";

    // In a closed room the first write says how long seats are held, later only the master client's.
    told.clear();
    // A hold longer than allowed is cut to maxHoldMs. The next guest's write of 1 changes nothing,
    // so the last flags seen still carry that maximum.
    Say(3, WriteFlags{.holdMs = 10'000'000});
    Say(2, WriteFlags{.holdMs = 1});
    EXPECT_EQ(Take<FlagsWritten>(1).back().flags.holdMs, maxHoldMs);
    Say(1, WriteFlags{.holdMs = 70'000});
    EXPECT_EQ(Take<FlagsWritten>(2).back().flags.holdMs, 70'000);
}

TEST_F(RoomTest, AKeyWrittenTwiceCountsOnceAndTextHasToBeValid) {
    const std::string large(64 << 10, 'x');
    // 63 values of 65,536 bytes make 4,128,768 bytes. That leaves room for small values but not
    // for another one of full size.
    for (int i = 0; i < 63; ++i) Say(1, WriteRoom{{{"key" + std::to_string(i), large}}});
    Say(1, WriteRoom{{{"small", "x"}, {"more", "x"}}});
    told.clear();

    Changes often;
    for (int i = 0; i < 80; ++i) {
        often.push_back({"small", large + std::to_string(i % 10)});
        often.back().value.text.resize(large.size());
    }
    Say(1, WriteRoom{often});
    EXPECT_EQ(Take<Echo>(1).back().refusal, "too many bytes in all keys together");
    // The first two hold the same changes in both orders, so the total must not depend on which
    // comes first. The others are not valid UTF-8: a byte that never occurs in it, a key that ends
    // after the first byte of two, and a character cut after three bytes of four.
    const Changes wrong[] = {{{"small", "y"}, {"more", large}},
                             {{"more", large}, {"small", "y"}},
                             {{"text", "\xff"}},
                             {{"\xc3", 1}},
                             {{"text", "cut \xf0\x9f\xa6"}}};
    for (const Changes& changes : wrong) {
        Say(1, WriteRoom{changes});
        EXPECT_NE(Take<Echo>(1).back().refusal, "");
    }
    // "key1" holds 64 KB, so returning it for each of the 5000 entries would turn a small request
    // into an answer of over 300 MB.
    Changes asked(5000, Change{"key1", "y"});
    asked.push_back({"text", "\xff"});
    Say(1, WriteRoom{asked});
    EXPECT_EQ(Take<Echo>(1).back().kept.size(), 1u) << "the stored value is returned once";
    Say(1, WriteRoom{{{"small", "y"}, {"small", "last"}}});
    Say(1, Call{"Callback", "\xff"});
    EXPECT_TRUE(Take<RoomWritten>(2).back().changes.back() == (Change{"small", "last"}));
    EXPECT_TRUE(Take<Called>(2).empty());
}

TEST_F(RoomTest, WithoutHoldADisconnectedPlayerLeavesAtOnce) {
    hall.Lost(1, now);
    const auto left = Take<PlayerLeft>(2);
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0].seat, seats[1].seat);
    EXPECT_EQ(left[0].master, seats[2].seat);

    Wait(7s, {2});  // player 3 has fallen silent
    EXPECT_EQ(Take<PlayerLeft>(2).size(), 1u);
    EXPECT_THAT(closed, ElementsAre(3));
}

TEST_F(RoomTest, AServerThatStoodStillDisconnectsNobody) {
    Wait(1s, {1, 2, 3});
    // A jump of 20 seconds without heartbeats or steps, well beyond the silence that costs a
    // player the connection. The hall must not blame players for time in which it did not run
    // itself.
    now += 20s;
    hall.Step(now);
    Wait(2s, {1, 2, 3});
    EXPECT_TRUE(closed.empty() && Take<PlayerLeft>(1).empty());
}

TEST_F(RoomTest, APlayerReturnsToAHeldSeatWithoutLeavingTheRoom) {
    // View numbers are tied to seats: each seat has its own range, starting from seat *
    // viewsPerPlayer. After the return, the new line may add to the same range because it has the
    // old seat.
    Say(1, AddView{{seats[1].seat * viewsPerPlayer + 1}});
    StartMatch();
    hall.Lost(1, now);
    EXPECT_TRUE(Take<PlayerLeft>(2).empty());
    EXPECT_EQ(Take<MasterChanged>(2).front().master, seats[2].seat);
    EXPECT_TRUE(Take<PlayerAway>(2).front().isAway);
    // Ten seconds less than the hold of 70, so the seat is still there. The write made meanwhile
    // has to reach the player with the Joined notice.
    Wait(60s, {2, 3});
    Say(2, WriteRoom{{{"turn", 7}}});
    told.clear();

    const Joined before = seats[1];
    Connect(11, "user1", Return(1));
    ASSERT_EQ(Outcome(11), Code::done);
    EXPECT_EQ(seats[11].seat, before.seat);
    EXPECT_EQ(seats[11].room.master, seats[2].seat) << "the role does not go back";
    EXPECT_EQ(seats[11].room.players.front().number, before.seat) << "the order stays";
    EXPECT_TRUE(seats[11].room.properties == (Changes{{"turn", 7}}));
    EXPECT_FALSE(Take<PlayerAway>(2).front().isAway || Take<PlayerAway>(3).front().isAway);
    // Apart from the PlayerAway taken above, the others hear nothing: no PlayerLeft, no new player
    // and no change of master client.
    EXPECT_TRUE(told[2].empty() && told[3].empty());

    Say(11, AddView{{before.seat * viewsPerPlayer + 2}});
    EXPECT_EQ(Take<ViewAdded>(3).size(), 1u);
}

TEST_F(RoomTest, ARejoinTakesTheSeatFromAConnectionThatStillSeemsOpen) {
    StartMatch();
    Connect(11, "user1", Return(1));
    EXPECT_EQ(Outcome(11), Code::done);
    EXPECT_EQ(Take<Goodbye>(1).front().cause, Cause::takenOver);
    EXPECT_THAT(closed, ElementsAre(1));
    hall.Lost(1, now);
    EXPECT_TRUE(told[2].empty());
    Connect(12, "user3", Return(2));
    EXPECT_EQ(Outcome(12), Code::noSuchRoom) << "another's seat";
}

TEST_F(RoomTest, AHeldSeatIsGivenUpInTimeOrWhenItsPlayerComesBackElsewhere) {
    StartMatch();
    hall.Lost(1, now);
    hall.Lost(2, now);
    // Connecting without asking for the seat gives it up at once, long before the 70 seconds are
    // over. The seat of player 1 runs out by itself.
    Connect(12, "user2");
    EXPECT_EQ(Take<PlayerLeft>(3).front().seat, seats[2].seat);
    Wait(71s, {3, 12});
    EXPECT_EQ(Take<PlayerLeft>(3).front().seat, seats[1].seat);
    Connect(11, "user1", Return(1));
    EXPECT_EQ(Outcome(11), Code::noSuchRoom);

    // Nobody is connected any more, but a held seat keeps the room alive until the hold ends.
    hall.Lost(3, now);
    EXPECT_EQ(hall.Rooms().size(), 1u) << "player 3 may still come back";
    Wait(71s, {12});
    EXPECT_TRUE(hall.Rooms().empty());
}

TEST_F(RoomTest, ForeignAndMalformedMessagesChangeNothing) {
    Connect(4);
    Say(4, WriteRoom{{{"a", 1}}});
    EXPECT_EQ(Take<Echo>(4).front().refusal, "not in a room");
    Say(4, Call{"Callback", "x"});
    // Player 2 uses a number from the range of player 1, so the view is not passed on.
    Say(2, AddView{{seats[1].seat * viewsPerPlayer + 1}});
    EXPECT_TRUE(told[1].empty());

    std::string packet;
    wire::Pack(packet, Request(WriteRoom{{{"a", 1}}}));
    // With its last byte cut off the message is incomplete, and the hall ends the connection
    // instead of waiting for the rest.
    hall.Receive(4, std::string_view(packet).substr(0, packet.size() - 1), now);
    EXPECT_EQ(Take<Goodbye>(4).front().cause, Cause::malformed);
    EXPECT_THAT(closed, ElementsAre(4));
}

TEST_F(HallTest, TheMasterClientCanBeReachedAfterAnySequence) {
    for (unsigned seed = 0; seed < 200; ++seed) {
        // The generator's numbers are fixed by the standard and draw uses a plain remainder, so a
        // failing seed gives the same sequence on every platform.
        std::mt19937 random(seed);
        const auto draw = [&](int n) { return int(random() % unsigned(n)); };
        Hall fresh(*this);
        std::map<LineId, std::string> users;
        LineId last = 0;
        const auto say = [&](LineId line, const Request& r) {
            std::string packet;
            wire::Pack(packet, r);
            fresh.Receive(line, packet, now);
        };
        told.clear();
        for (int step = 0; step < 300; ++step) {
            if (users.size() < 5) {
                fresh.Open(++last, users[last] = "user" + std::to_string(draw(8)), now);
                say(last, Hello{});
            }
            const LineId line = std::next(users.begin(), draw(int(users.size())))->first;
            // Half of the draws, 6 to 11, are writes. Holds are 0 or 3000 ms and time moves by 500
            // ms, so seats both run out and are taken back. Accounts come from just 8 names, so
            // new lines often take over from old ones.
            switch (draw(12)) {
                case 0: say(line, LeaveRoom{}); break;
                case 1:
                    fresh.Lost(line, now);
                    users.erase(line);
                    break;
                case 2: say(line, WriteFlags{.holdMs = draw(2) * 3000}); break;
                case 3:
                case 4: say(line, CreateRoom{.orJoin = true, .options = Options("room", 4)}); break;
                case 5:
                    now += 500ms;
                    fresh.Step(now);
                    break;
                default: say(line, WriteRoom{{{"k" + std::to_string(draw(5)), draw(4)}, {"k" + std::to_string(draw(5)), Value()}}});
            }
        }
        for (const auto& [id, room] : fresh.Rooms()) {
            // Held seats have no line. They still count towards the 4 places, but a room made up
            // of them alone has nobody who could be the master client, so it is exempt from the
            // check.
            const auto seated = std::count_if(room->Seats().begin(), room->Seats().end(), [](const auto& s) { return s->line; });
            ASSERT_LE(room->Seats().size(), 4u);
            if (seated) {
                ASSERT_TRUE(room->Find(room->Master()) && room->Find(room->Master())->line) << "the master client can be reached";
            }
        }
    }
}

// Random bytes and cut or changed messages, under sanitizers.
TEST_F(HallTest, SurvivesNoise) {
    std::mt19937 random(7);
    const Request requests[] = {Hello{},
                                CreateRoom{.orJoin = true, .options = Options("room")},
                                JoinRoom{"room"},
                                JoinRandomRoom{.maxPlayers = 6, .filter = "C0 <= 3"},
                                WriteRoom{{{"key", "value"}}},
                                WriteFlags{.isOpen = true, .holdMs = 5},
                                Call{"Callback", "text"},
                                AddView{{1001}},
                                WriteRoom{{{"removed", "user1"}}},
                                LeaveRoom{}};
    for (LineId line = 1; line < 3000; ++line) {
        Connect(line, "user" + std::to_string(line % 50));
        Say(line, requests[1]);
        std::string packet;
        // Picks from entries 1 to 9 and skips Hello, which Connect has already sent.
        for (int i = 0; i < 3; ++i) wire::Pack(packet, requests[1 + random() % (std::size(requests) - 1)]);
        // Three bytes get random values, possibly the same one twice, and then up to two bytes are
        // cut from the end. Nothing is compared afterwards; the test passes if the hall gets
        // through it all.
        for (int i = 0; i < 3; ++i) packet[random() % packet.size()] = char(random());
        packet.resize(packet.size() - random() % 3);
        hall.Receive(line, packet, now);
        // No one sends heartbeats here, so older lines also fall silent and are dropped amid the
        // noise.
        if (line % 20 == 0) Wait(1s, {});
    }
}

}  // namespace
