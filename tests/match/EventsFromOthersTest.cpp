// What other clients send is checked: damaged and forged events leave the match as it was, and the log names their sender.
#include <gmock/gmock.h>

#include <algorithm>
#include <random>

#include "MatchBench.h"
#include "match/event/EventGate.h"
#include "match/event/EventOrder.h"
#include "match/event/PlayerEventManager.h"

namespace {

// A room with its host, which drives everybody, and a guest, which drives nobody.
struct Room : RoomLine {
    // The host is both the local player and the master; the tests choose the sender by passing one
    // of these two to ReturnMessage.
    const online::RelayPlayerPtr host = Player(1, "anna"), guest = Player(2, "mole");

    static online::RelayPlayerPtr Player(std::int32_t number, const std::string& name) {
        const auto player = std::make_shared<online::RelayPlayer>();
        player->number = number;
        player->userId = name;
        return player;
    }
    bool InRoom() const override { return true; }
    bool IsHost() const override { return true; }
    std::int32_t MasterNumber() const override { return host->number; }
    online::RelayPlayerPtr Me() const override { return host; }
    std::vector<online::RelayPlayerPtr> Players() const override { return {host, guest}; }
    void TellPlayerID(const std::string&) override {}
    const online::Value* Read(std::string_view, GetStyle) const override { return nullptr; }
    void Write(std::string_view, const online::Value&) override {}
    void Show(std::string_view, const online::Value&) override {}
    Values Written() const override { return {}; }
    bool TakeOver(const Values&) override { return false; }
};

// Plays a real match up to turn 14 and records each event it sends, which gives the tests genuine
// texts to damage. `before` is the state that refused events must leave untouched.
struct EventsFromOthers : testing::Test {
    EventsFromOthers() {
        match.Open("mode_ffa", 4);
        RoomKey::line = &room;
        // Sending is replaced, so each event has to be handed straight back as the host's own;
        // otherwise the match would wait for events that never return.
        PlayerEventManager::send = [this](const std::string&, const std::string& text) {
            said.push_back(text);
            PlayerEventManager::ReturnMessage(text, room.host);
        };
        match.WaitForTurn(14);
        // An event still playing would change the state by itself, and the comparisons with
        // `before` would fail for no reason.
        match.bench.RunUntil([] { return EventOrder::Playing().empty(); }, 60, 0.1);
        before = MatchBench::Note();
        // Drops what the log gathered so far, so that only complaints about the tests' own events
        // are counted.
        match.bench.TakeLog();
    }
    // Both hooks are static and point into this fixture, so they have to go before its members do,
    // or the next test would call into a dead object.
    ~EventsFromOthers() override {
        PlayerEventManager::send = {};
        RoomKey::line = nullptr;
    }

    // Takes the log as it counts, so a second call sees only newer lines. Call it once for each
    // event.
    std::ptrdiff_t Complaints(const std::string& of) {
        std::istringstream log(match.bench.TakeLog());
        std::ptrdiff_t count = 0;
        for (std::string line; std::getline(log, line);) count += line.find("event from " + of + ": ") != line.npos;
        return count;
    }

    MatchBench match;
    Room room;
    std::vector<std::string> said;
    std::string before;
};

// Names a seat or a block that this match doesn't have. False if the event names none.
bool MisplaceIt(std::string& text, bool isSeat, std::int32_t to) {
    PlayerEventData e = PlayerEventData::PushStringToData(text);
    bool isMisplaced = isSeat && e.Event != PlayerEventType::GameOver && e.Event != PlayerEventType::Broadcast;
    if (isSeat) e.UserSeat = to;
    // A block is misplaced in each entry named blockID except those tagged "hit". With none to
    // change, the result stays false.
    for (const auto& entry : e.Formula.GetFormulaDatas())
        if (!isSeat && entry->Name == "blockID" && entry->Tag != "hit") {
            entry->SetValue(to);
            isMisplaced = true;
        }
    // A different Uni keeps this from being the same event as the recorded one, so it can't be
    // turned down merely as a repeat.
    e.Uni += "x";
    // The text is rewritten even when the result is false; the caller has to drop it then, as the
    // loop below does.
    text = e.PushDataToString();
    return isMisplaced;
}

// Four kinds of damage take turns: cut short, repeated, wrong seat, wrong block. The state is
// compared after each event, so a failure names the very text that got through.
TEST_F(EventsFromOthers, TenThousandDamagedOnesLeaveTheRoomAsItWas) {
    ASSERT_GT(said.size(), 40u);
    // The fixed seed gives the same choices on every run with the same recorded events, so a
    // failure can be repeated by its number.
    std::mt19937 random(1);
    for (int i = 0; i < 10000; ++i) {
        std::string text = said[random() % said.size()];
        switch (i % 4) {
            // Keeps anything from no characters at all to all but the last one, so the text is
            // never whole.
            case 0: text.resize(random() % text.size()); break;
            case 1: break;  // the same event again
            case 2:
                if (!MisplaceIt(text, true, i % 8 ? 77 : -5)) continue;
                break;
            case 3:
                if (!MisplaceIt(text, false, i % 8 ? 5000 : -7)) continue;
                break;
        }
        // Every 500th is also a multiple of four, so it's a shortened text that gets a mebibyte of
        // blanks: 20 of them in all.
        if (i % 500 == 0) text.append(std::size_t(1 << 20), ' ');
        PlayerEventManager::ReturnMessage(text, random() % 2 ? room.host : room.guest);
        ASSERT_EQ(MatchBench::Note(), before) << i << ": " << text.substr(0, 2000);
    }
    EXPECT_EQ(EventOrder::Playing(), "");
    const std::string log = match.bench.TakeLog();
    for (const char* who : {"event from anna: ", "event from mole: "}) {
        std::size_t lines = 0;
        for (std::size_t at = log.find(who); at != log.npos; at = log.find(who, at + 1)) ++lines;
        // Thousands of events are refused, but no match time runs in the loop, so the log may hold
        // at most ten lines for each sender, and at least one.
        EXPECT_THAT(lines, testing::AllOf(testing::Ge(1u), testing::Le(10u))) << who << "no second has passed";
    }
    // Equal notes don't show that the match can still go on, so it is played out as well.
    EXPECT_TRUE(match.PlayToEnd());
}

TEST_F(EventsFromOthers, NobodyEndsStartsOrPlaysAnothersTurn) {
    // The seat after the current one, wrapping around: with seat 3 on turn, `other` is 0.
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int(), now = PlayingRoom::PlayerTurn.Int(), other = (now + 1) % 4;
    const auto block = [](const char* tag) {
        Service::Formula f;
        f.AddFormula("blockID", 3).SetTag(tag);
        return f;
    };
    Service::Formula ending("playerEnd", now), act("action", "act_1"), carry = block("walk");
    ending.AddFormula("playerStart", other);
    act.AddFormula("blockID", 3);
    carry.AddFormula("playerID", now);
    // All of these are well formed and name seats and the block plausibly, so what has to stop
    // them is their sender: the guest, who drives nobody.
    const PlayerEventData forged[] = {
        {.Event = PlayerEventType::EndTurn, .UserSeat = other, .Amount = turn + 1, .Formula = ending},
        {.Event = PlayerEventType::Next, .UserSeat = other, .Amount = turn + 1, .Formula = ending},
        {.Event = PlayerEventType::PlayerMove, .UserSeat = now, .Amount = turn + 1, .Formula = block("walk")},
        {.Event = PlayerEventType::PlayerTakeAction, .UserSeat = now, .Amount = turn + 1, .Formula = act},
        {.Event = PlayerEventType::PlayerChooseGround, .UserSeat = -1, .Formula = block("openBlock")},
        {.Event = PlayerEventType::Update, .UserSeat = -1},
        {.Event = PlayerEventType::Broadcast, .Message = "DiractWalking", .Formula = carry},
        {.Event = PlayerEventType::Broadcast, .Message = "ChangeFlag"},
        {.Event = PlayerEventType::GameOver, .Amount = other, .Formula = Service::Formula("case_of_win", "flag")},
        {.Event = PlayerEventType::GameOver, .Amount = -1, .Formula = Service::Formula("case_of_win", "outofblock")},
    };
    for (PlayerEventData e : forged) {
        // They all share one Uni, and still each must bring its own complaint instead of being
        // passed over as a repeat.
        e.Uni = "forged";
        PlayerEventManager::ReturnMessage(e.PushDataToString(), room.guest);
        EXPECT_EQ(MatchBench::Note(), before) << core::NameOf(e.Event) << ' ' << e.Message;
        EXPECT_EQ(Complaints("mole"), 1) << core::NameOf(e.Event) << ' ' << e.Message;
        EXPECT_FALSE(match.Turn().IsGameOver());
    }
}

// Under the numbers of earlier turns, a changed game could act as often as it liked.
TEST_F(EventsFromOthers, NobodyPlaysAnEarlierTurnInTheirOwn) {
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int(), now = PlayingRoom::PlayerTurn.Int();
    PlayerEventData act{.Event = PlayerEventType::PlayerTakeAction, .UserSeat = now, .Formula = Service::Formula("action", "act_1")};
    act.Formula.AddFormula("blockID", 3);
    // With four seats, turn - 4 and turn - 8 are earlier turns of the same seat, so the right
    // player alone isn't enough: only the current number may pass.
    for (const std::int32_t number : {turn, turn - 1, turn - 4, turn - 8, 0, -3}) {
        act.Amount = number;
        EXPECT_EQ(EventGate::Untimely(act, EventGate::SenderOf(room.host)).empty(), number == turn) << number;
    }
    act.Amount = turn - 1;  // on its way as its turn ended
    // Adding 3 modulo 4 steps back one seat, from 0 to 3. That seat played turn - 1, so its late
    // action is still accepted.
    act.UserSeat = (now + 3) % 4;
    EXPECT_EQ(EventGate::Untimely(act, EventGate::SenderOf(room.host)), "");
}

// The player in the seat with the team's number may have left before the match.
TEST_F(EventsFromOthers, ATeamWinsThoughNobodySitsInTheSeatOfItsNumber) {
    constexpr std::int32_t team = 7;
    const PlayerEventData won{.Event = PlayerEventType::GameOver, .Amount = team, .Formula = Service::Formula("case_of_win", "kill")};
    // No player is in team 7 yet, so the win is refused. Once seat 3 joins that team the same
    // event passes, though there is no seat 7.
    EXPECT_NE(EventGate::Refusal(won, EventGate::SenderOf(room.host)), "");
    PlayingData::OfSeat(3)->playingInfo().UpdateTeam(team);
    EXPECT_EQ(EventGate::Refusal(won, EventGate::SenderOf(room.host)), "");
}

}  // namespace
