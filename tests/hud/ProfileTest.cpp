// The profile that a tap on a face opens in a match, and giving a card to a mate.
#include "HudBench.h"
#include "match/event/PlayerEventManager.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/hud/profile/GiftActionItemSelectPage.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"

namespace {

struct Profile : testing::Test {
    Profile() {
        match.Open("mode_team", 4);
        match.FirstTurn();
        for (PlayingData* player : PlayingData::Ready())
            if (player->isTeam() && !player->isSelf()) mate = player;
    }
    void Meet(PlayingData& player) {
        PlayerRow::CardOf(player)->OnViewProfile();
        match.bench.Run(0.2);
    }
    static bool HasButton() { return PlayerMiniProfilePage::Instant->ui_btnSendItem->GetNode()->IsActive(); }

    HudBench match;
    PlayingData* mate = nullptr;
};

TEST_F(Profile, OnlyALivingTeammateGetsACard) {
    ASSERT_TRUE(mate);
    Meet(*mate);
    EXPECT_FALSE(HasButton()) << "a bot draws its own cards";
    mate->playingInfo().Update({.isBot = false});
    Meet(*mate);
    EXPECT_TRUE(HasButton());
    Meet(*PlayingData::player);
    EXPECT_FALSE(HasButton());
    EXPECT_FALSE(PlayerMiniProfilePage::Instant->dropDown->btn->GetNode()->IsActive());
    mate->display()->OnDead(nullptr);
    Meet(*mate);
    EXPECT_FALSE(HasButton());
}

// It would cover the clock of the turn.
TEST_F(Profile, ClosesWhenThePlayersTurnBegins) {
    ASSERT_TRUE(match.bench.RunUntil([] { return !PlayingData::player->isMyTurn(); }, 60, 0.05));
    Meet(*mate);
    ASSERT_TRUE(PlayerMiniProfilePage::Instant);
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    EXPECT_FALSE(PlayerMiniProfilePage::Instant);
}

// The last card of its kind can't be given away and still be used, even if it is selected at that moment.
TEST_F(Profile, AGiftTakesTheCardAndEnergy) {
    mate->playingInfo().Update({.isBot = false});
    ActionData& card = *ActionData::GetActionData("act_1");
    match.Console().AddNewActionCard(card);
    match.Console().UpdateEnergy(5 - Hand::Energy());
    ASSERT_TRUE(match.WaitForMyStep(TurnState::Walk));
    match.Console().SelectAction(*match.Console().Inventory->FindActionObj(card), false);
    ASSERT_EQ(match.Console().GetActionData(), &card);
    const std::int32_t energy = Hand::Energy();
    GiftActionItemSelectPage* page = GiftActionItemSelectPage::OpenPage(*mate);
    match.bench.Run(0.2);
    EXPECT_FALSE(page->btn->isEnabled);
    page->Choose(card);
    std::vector<std::string> told;  // the player's known cards as the gift is sent
    PlayerEventManager::onMessage = [&](auto, auto&) { told = PlayingData::player->stateData->ActionItems.List(); };
    page->Enter();
    EXPECT_EQ(told, std::vector<std::string>{"act_1"}) << "a card can only be given while it is held";
    match.bench.Run(0.2);
    EXPECT_EQ(Hand::AmountOf(card), 0);
    EXPECT_FALSE(match.Console().idleItemConsole->ui_rednotif->IsActive()) << "no news of a card that is no longer held";
    EXPECT_EQ(Hand::Energy(), energy - 2);
    EXPECT_FALSE(match.Console().GetActionData());
    EXPECT_FALSE(GiftActionItemSelectPage::Instant);
}

}  // namespace
