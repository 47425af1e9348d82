// What the screen of a match shows about its players, its news and its end.
#include "HudBench.h"
#include "arena/figure/PlayerFigure.h"
#include "engine/motion/Tween.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/dead/ConsoleDeadAction.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "match/counted/MvpTitle.h"
#include "screens/hud/players/PlayerRow.h"
#include "match/view/MatchDoors.h"

namespace {

// Checks the player cards, the notices and the pages at the end of a match against what was done
// to the players. The fixture opens a match and waits for its first turn, so each test starts with
// four players who are unhurt. Read and Said turn what is on the screen into text, which the tests
// compare after they have called the display methods and run the bench. Record makes the entries
// these methods take.
struct Screens : testing::Test {
    Screens() {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
    }
    // The card of a seat, as a player reads it: "3 hearts, 1 flags, 2 buffs".
    std::string Read(std::size_t seat) {
        const PlayerCard* card = engine::FindAll<PlayerCard>()[seat];
        // Only the icons that are switched on count; the grid may hold others that aren't in use.
        const std::size_t buffs = std::size_t(std::ranges::count_if(card->grid_buff->GetNode()->GetChildren(),
                                                                    [](const engine::Node* each) { return each->IsActiveSelf(); }));
        return std::to_string(card->ui_imgHps->GetCurrent()) + " hearts, " + std::to_string(card->ui_imgFlags->GetCurrent()) + " flags, " +
               std::to_string(buffs) + " buffs" + (card->ui_imgDeadline->IsActive() ? ", out" : "");
    }
    Notif& News() { return *AlertPopup::GetOrOpen()->notif; }
    std::string Said() {
        // A notice shows either its short or its detailed form, and the words are read from the
        // one that is switched on.
        return News().isRuning()
                   ? News().message.t_group->IsActiveSelf() ? News().message.textHeader->text : News().messageDetail.textHeader->text
                   : "";
    }

    HudBench match;
};

Service::Formula::Entry Record(std::string_view what, std::int32_t amount) {
    static int number = 0;
    const Service::Formula event(what, true);
    // Each record gets a new ID, record1, record2 and so on, so two equal ones still count as two
    // events.
    event.GetFormulaDatas().front()->SetUniID("record" + std::to_string(++number)).AddArg(what, amount);
    return event.GetFormulaDatas().front();
}

TEST_F(Screens, CardsTellWhatHappensToEachPlayer) {
    PlayingData& victim = *PlayingData::OfSeat(2);
    // Despite its name this is the buff that poisons.
    BuffData* shield = BuffData::Find(BuffEffect::poison);
    const struct {
        const char* what;
        std::function<void()> happens;
        const char* card;
    } cases[] = {
        {"begins", [] {}, "4 hearts, 0 flags, 0 buffs"},
        {"is hit", [&] { victim.display()->OnHitDisplay(Record("damage", 1)); }, "3 hearts, 0 flags, 0 buffs"},
        {"is healed", [&] { victim.display()->OnHitDisplay(Record("heal", 1)); }, "4 hearts, 0 flags, 0 buffs"},
        {"takes a flag", [&] { victim.display()->OnKeepFlagWinner(Record("flagwinner", 1)); }, "4 hearts, 1 flags, 0 buffs"},
        {"is poisoned", [&] { victim.buffs()->AddBuff(*shield, nullptr); }, "4 hearts, 1 flags, 1 buffs"},
        {"is cured", [&] { victim.buffs()->DesBuff(*shield); }, "4 hearts, 1 flags, 0 buffs"},
        {"is out", [&] { victim.display()->OnDead(nullptr); }, "4 hearts, 1 flags, 0 buffs, out"},
    };
    for (const auto& c : cases) {
        c.happens();
        match.bench.Run(0.1);
        victim.display()->OnUpdateStatus();
        match.bench.Frame();
        EXPECT_EQ(Read(2), c.card) << "the player " << c.what;
        EXPECT_EQ(Read(3), "4 hearts, 0 flags, 0 buffs") << "and nobody else";
    }
}

TEST_F(Screens, NewsWaitForOneAnotherAndKeepTheirWords) {
    // The match is paused and the open notice closed, so that the words read below come from this
    // test alone.
    match.Turn().SetSystemPauseTiming(true, GamePauseType::NetworkError);
    News().OnClose(NotifType::None);
    const auto grant = [&](const char* thing) {
        News().Open({.type = NotifType::Grant, .seconds = 3, .values = Service::Formula("item", std::string_view(thing))});
    };
    grant("a pear");
    // Comes while the pear is shown, so it has to wait for those 3 seconds. The look after 3.1
    // seconds finds it.
    grant("a hat");
    EXPECT_THAT(Said(), testing::HasSubstr("a pear"));
    match.bench.Run(3.1);
    EXPECT_THAT(Said(), testing::HasSubstr("a hat"));
    News().Open({.type = NotifType::OneWay});
    EXPECT_THAT(Said(), testing::Not(testing::HasSubstr("a hat"))) << "this one does not wait";
    const std::string stays = Said();
    match.bench.Run(20);
    // Closing another kind must leave this one alone.
    News().OnClose(NotifType::BlockAction);
    EXPECT_EQ(Said(), stays) << "until it is closed by its own name";
    News().OnClose(NotifType::OneWay);
    EXPECT_EQ(Said(), "");
}

// Flags only bring energy there.
TEST(Duel, IsDecidedByHeartsAndLooksLikeIt) {
    HudBench match;
    match.Open("mode_duel", 2);
    match.FirstTurn();
    PlayingData& me = *PlayingData::player;
    // Sent one by one with records of their own, so that no flag is passed over as a repeat.
    for (int i = 0; i < 3; ++i) me.display()->OnKeepFlagWinner(Record("flagwinner", 1));
    match.bench.Run(0.5);
    EXPECT_FALSE(me.stateData->HasFlagsToWin());
    EXPECT_EQ(PlayerRow::CardOf(me)->ui_imgFlags->GetCurrent(), 0);
    // Both places that show flags stay at 0, the card and the player's own display.
    EXPECT_EQ(match.Console().vitals->tile_flag->GetCurrent(), 0);
    EXPECT_FALSE(match.Turn().IsGameOver());
}

TEST_F(Screens, AMatchIsLeftOnceWhoeverWon) {
    int left = 0;
    MatchDoors::Get().onExit = [&] { ++left; };
    // A team other than the player's wins, so the page must name the winner and leave out the
    // glory.
    match.Turn().OnFixGameOver_byFlag(PlayingData::OfSeat(1)->userTeam());
    ASSERT_TRUE(match.bench.RunUntil([] { return bool(GameOverPage::Instant); }));
    GameOverPage& page = *GameOverPage::Instant;
    match.bench.Run(1.5);
    EXPECT_THAT(page.winners->text, testing::HasSubstr(PlayingData::OfSeat(1)->userName()));
    EXPECT_FALSE(page.glory->IsActiveSelf());
    for (const PlayingData* player : PlayingData::Ready())
        EXPECT_TRUE(MvpTitle::GetMvp(player->playingInfo().mvp())) << "a title for everybody";
    // Twice, like a hasty player. The same is done with the way home below, and the exit must
    // still be counted once.
    page.OnContinue();
    page.OnContinue();
    // Longer than the page's own wait, so that the board has had time to open.
    match.bench.Run(page.wiattingContinue + 3);
    ASSERT_TRUE(SummaryBoardPage::Instant);
    SummaryBoardPage::Instant->OnHome();
    SummaryBoardPage::Instant->OnHome();
    match.bench.Run(3);
    EXPECT_EQ(left, 1);
    EXPECT_FALSE(GameOverPage::Instant);
    EXPECT_FALSE(ArenaManager::Instant);
    // The handler above refers to left, which ends with this test, so it is replaced by an empty
    // one.
    MatchDoors::Get().onExit = [] {};
}

TEST_F(Screens, PlayersWhoFellLaterRankHigher) {
    for (const int seat : {2, 1, 3}) {
        // The rounds are set against the order of the falls: seats 2, 1 and 3 fall in turn with 7,
        // 8 and 6 rounds. By rounds seat 1 would come before seat 3, but the last to fall must
        // rank first among them.
        PlayingData::OfSeat(seat)->stateData->CountOfTurnRound.Set(9 - seat);
        PlayingData::OfSeat(seat)->display()->OnDead(nullptr);
    }
    const GameOverPage& page = *GameOverPage::OpenPage(PlayingData::player->userTeam());
    match.bench.Run(1.5);
    std::vector<std::string> names;
    for (const PlaceRow* row : page.grid->GetNode()->GetAllBelow<PlaceRow>())
        if (row->GetNode()->IsActive()) names.push_back(row->playerName->text);
    EXPECT_THAT(names, testing::ElementsAre(PlayingData::player->userName(), PlayingData::OfSeat(3)->userName(),
                                            PlayingData::OfSeat(1)->userName(), PlayingData::OfSeat(2)->userName()));
}

// Deaths that only this client has seen, while it was disconnected.
TEST_F(Screens, PlayersWhoDiedOnlyOnThisClientPlayOn) {
    PlayingData& me = *PlayingData::player;
    for (PlayingData* each : {&me, PlayingData::OfSeat(2)}) {
        each->display()->OnDead(nullptr);
        match.bench.Run(3);
        // Only the state is put right. The figure, the card and the page for the dead still show
        // the death until the return below.
        each->stateData->isDead.Set(false);  // as the room has it
    }
    // The characters return first, then each player's display follows.
    CharacterManager::OnReturn();
    for (const PlayingData* each : PlayingData::Ready()) each->display()->OnReconnect();
    EXPECT_EQ(Read(0), "4 hearts, 0 flags, 0 buffs");
    EXPECT_EQ(Read(2), "4 hearts, 0 flags, 0 buffs");
    for (const PlayingData* each : {&me, PlayingData::OfSeat(2)})
        EXPECT_TRUE(PlayerFigure::FigureOf(each->character())->avatar->GetNode()->IsActiveSelf()) << each->userSeat();
    EXPECT_FALSE(ConsoleDeadAction::Instant);
    // Being shown alive isn't enough: the player must also get a turn and be able to act in it.
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    EXPECT_TRUE(match.Console().t_mainconsole->IsActive());
}

// An exception there would stop everybody's turns.
TEST_F(Screens, RainEndsAndTheMatchGoesOn) {
    Stage& stage = *MatchView::Get().stage;
    stage.StartRain("rain");
    match.bench.Run(2);
    EXPECT_NO_THROW(stage.StopRain());
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();
    // Two turns further on, so the turn that was running has ended and so has the next.
    EXPECT_TRUE(match.WaitForTurn(turn + 2));
}

}  // namespace
