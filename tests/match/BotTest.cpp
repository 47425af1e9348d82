// What bots do with what they hold, and where they go.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/bots/BotAction.h"
#include "match/bots/BotData.h"
#include "match/bots/BotWalk.h"
#include "match/event/EventService.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"

namespace {

// "bot" in the middle, a mate beside it, a foe beyond, and the local player far away in the grass.
class Bots : public testing::Test {
protected:
    // The constructor gives each player a fixed place and team by seat, so that the tests can tell
    // from a chosen block whom the bot aimed at.
    Bots() {
        MatchView::Get().console = std::make_unique<BattleConsole>();
        match.Open("mode_team", 4);
        match.FirstTurn();
        ClearMeadow();
        const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
        const std::size_t middle = row.size() / 2;
        Become(*BlockAreaSystem::GetBlockBorder(0).front(), "block_grass");
        // The index is the seat: 0 is the local player on the border, 1 the bot, 2 its mate on the
        // next block, 3 the foe two blocks the other way. The local player and the foe share team
        // 0.
        const std::pair<BlockObj*, std::int32_t> places[] = {
            {BlockAreaSystem::GetBlockBorder(0).front(), 0}, {row[middle], 1}, {row[middle - 1], 1}, {row[middle + 2], 0}};
        for (PlayingData* player : PlayingData::Ready()) {
            const auto& [block, team] = places[std::size_t(player->userSeat())];
            player->localdata.botData->focusState = TurnState::None;
            player->playingInfo().UpdateTeam(team);
            Stand(*player, *block);
        }
        bot = PlayingData::OfSeat(1);
        mate = PlayingData::OfSeat(2);
        foe = PlayingData::OfSeat(3);
        bot->stateData->CountOfTurnRound.Set(5);
    }
    // The setting is shared and outlives the match, so the cards of one test would otherwise be
    // the cards of the next.
    ~Bots() override { BotSetting::setting().BotUseOnlyActionIDs.clear(); }

    // How often the bot uses the card that it has drawn, and how often on each of the others.
    struct Uses {
        // The two block counts go by the chosen block alone, whichever card was chosen.
        int count = 0, onMate = 0, onFoe = 0;
    };
    // Asks the bot forty times for a decision with this as its one permitted card. Nothing is
    // carried out, so each try meets the same board.
    Uses Draw(const char* card) {
        BotSetting::setting().BotUseOnlyActionIDs = {card};
        Uses uses;
        for (int i = 0; i < 40; ++i) {
            // An emptied bag keeps the cards of the try before out of this one.
            bot->localdata.botData->actionsInBag.clear();
            const BotAction::Choice choice = BotAction::OnTakeAction(*bot->localdata.botData);
            uses.count += choice.action && choice.action->ID == card;
            uses.onMate += choice.block == mate->block();
            uses.onFoe += choice.block == foe->block();
        }
        return uses;
    }
    // The hit goes straight onto the stack of hearts, with no attacker, so no event is played and
    // nothing else changes.
    void Hurt(PlayingData& player) { player.stateData->Hp.AddStack(EventService::CreateEvent::Hit(nullptr, player, "before", 1)); }
    static BuffData& Buff(const char* id) { return *BuffData::GetBuffDataData(id); }

    MatchBench match;
    PlayingData *bot = nullptr, *mate = nullptr, *foe = nullptr;
};

TEST_F(Bots, HealOnlyWhatIsMissing) {
    Become(*bot->block(), "block_grass");  // it likes to strike into the bushes
    EXPECT_EQ(Draw("act_8").count, 0);
    // One missing heart turns the answer from never to every time, which shows that the card was
    // refused for want of a wound.
    Hurt(*bot);
    EXPECT_EQ(Draw("act_8").count, 40);
}

TEST_F(Bots, DoNothingWhileTheyAreHeld) {
    // The bot is hurt first, because at full health it would leave "act_8" alone anyway and the
    // test would prove nothing.
    Hurt(*bot);
    for (const char* held : {"bf_15", "bf_17", "bf_26"}) {
        bot->buffs()->AddBuff(Buff(held), foe);
        for (const char* card : {"act_8", "act_9", "act_28", "act_0"}) EXPECT_EQ(Draw(card).count, 0) << held << ' ' << card;
        // Each buff is taken off again, so the next round tests the next one by itself.
        bot->buffs()->DesBuff(Buff(held));
    }
}

TEST_F(Bots, AimAtTheOtherSide) {
    for (const char* card : {"act_0", "act_1", "act_3", "act_14", "act_15", "act_20"}) {
        const Uses uses = Draw(card);
        EXPECT_EQ(uses.onMate, 0) << card;
        EXPECT_EQ(uses.onFoe, 40) << card;
    }
}

TEST_F(Bots, KeepAwayFromBitingPlants) {
    BlockObj& plant = *BlockAreaSystem::Around(*bot->block(), 1, 2).front();
    plant.EnvironmentInBlock.OnPlayingAdd(*EnvironmentData::GetEnvironmentData("env_nat_6"), nullptr, nullptr);
    for (int i = 0; i < 60; ++i) {
        const BlockObj* to = BotWalk::OnWalk(*bot->localdata.botData).block;
        ASSERT_TRUE(to);
        // The plant's own block is at distance 0, so this rules out stepping on it as well as
        // stopping within 1.1 of it.
        EXPECT_GT(BlockAreaSystem::Distance(*to, plant), 1.1f);
    }
}

TEST_F(Bots, LeaveAnEdgeThatCrumbles) {
    Stand(*bot, *BlockAreaSystem::GetBlockBorder(0)[2]);
    // Counts how many of sixty planned walks end on the border; the bot itself stays where it is.
    const auto stays = [&] {
        int count = 0;
        for (int i = 0; i < 60; ++i) count += BotWalk::OnWalk(*bot->localdata.botData).block->BlockStatusData.isBorder();
        return count;
    };
    // The bot has to like the edge at first, or the zero at the end would say nothing about
    // crumbling.
    EXPECT_GT(stays(), 0);
    Blocks far = BlockAreaSystem::Filter_NearestSorting(*bot->block(), BlockAreaSystem::GetBlockBorder(0));
    // The list runs from near to far and loses its first half. Of 21 blocks the nearest 10 are
    // dropped and 11 are opened, so it is the far side of the border that goes.
    far.erase(far.begin(), far.begin() + std::ssize(far) / 2);
    for (BlockObj* block : far) block->OpenBlock(0, false);
    EXPECT_EQ(stays(), 0);
}

TEST_F(Bots, DontGiveTheirLastHeartForABlow) {
    // The foe is moved right beside the bot, so that a blast around the foe can reach the bot as
    // well.
    Stand(*foe, *BlockAreaSystem::Around(*bot->block(), 0, 1).front());
    const char *grenade = "act_1", *clusterBomb = "act_2", *missile = "act_0";
    for (const char* card : {grenade, clusterBomb, missile}) EXPECT_EQ(Draw(card).onFoe, 40) << card;
    while (bot->stateData->Hp.RemainPoint() > 1) Hurt(*bot);
    for (const char* card : {grenade, clusterBomb}) EXPECT_EQ(Draw(card).onFoe, 0) << card;
    // The missile is the counter-check: with one heart left the bot still attacks, and refuses
    // just the two cards above.
    EXPECT_EQ(Draw(missile).onFoe, 40);
}

// Otherwise no island is left to win on.
TEST_F(Bots, DontDigUpTheLastBlocks) {
    // Counts the digs among sixty decisions. None is carried out, so the island changes between
    // the two counts only by the loop below.
    const auto digs = [&] {
        int count = 0;
        for (int i = 0; i < 60; ++i) {
            const BotAction::Choice choice = BotAction::OnTakeAction(*bot->localdata.botData);
            count += choice.action && choice.action->ActionEffect == ActionEffect::Dig;
        }
        return count;
    };
    BotSetting::setting().BotUseOnlyActionIDs = {"act_8"};  // heals, and nobody here is hurt: the bot may as well dig
    EXPECT_GT(digs(), 0);
    Blocks far = BlockAreaSystem::Filter_NearestSorting(*bot->block(), BlockAreaSystem::All());
    // The ten blocks nearest to the bot stay. Blocks with somebody on them stay too, wherever they
    // are.
    far.erase(far.begin(), far.begin() + 10);
    for (BlockObj* block : far)
        if (block->Characters().empty()) block->OpenBlock(0, false);
    EXPECT_EQ(digs(), 0);
}

// The host counts a bot's energy, no matter whose action takes it away.
TEST_F(Bots, LoseEnergyAsEverybodyDoes) {
    // A reference, so that walk returns the energy as it is after the walk.
    std::int32_t& energy = bot->localdata.botData->energy;
    // Gives the bot the buff in the foe's name, walks one block, lets the match run on and takes
    // the buff off again. Without that last step the leaks would add up from call to call.
    const auto walk = [&](const char* leak) {
        if (leak) bot->buffs()->AddBuff(Buff(leak), foe);
        EventRenderManager::Walk::DiractWalking({.playing = bot, .targetBlock = BlockAreaSystem::Around(*bot->block(), 0, 1).back()});
        match.bench.Run(2);
        if (leak) bot->buffs()->DesBuff(Buff(leak));
        return energy;
    };
    // The numbers follow on from one another: "act_15" takes 2 from 7, a plain walk nothing,
    // "bf_32" takes 1 and "bf_24" takes 2, which leaves 2. Changing one step changes all that
    // follow.
    energy = 7;
    EventRenderManager::TakeAction::Call(*foe, *ActionData::GetActionData("act_15"), *bot->block());
    match.bench.Run(6);
    EXPECT_EQ(energy, 5);
    EXPECT_EQ(walk(nullptr), 5);
    EXPECT_EQ(walk("bf_32"), 4);
    EXPECT_EQ(walk("bf_24"), 2);

    foe->playingInfo().playingCompact.Data = foe->playingInfo().playingCompact.Stored();
    // The passive belongs to the foe, who is also the giver of the buffs in walk.
    foe->playingInfo().playingCompact.Data.Passive = core::Json::Object().Set("ab_jez_4", 1);
    foe->playingInfo().playingCompact.Save();
    EXPECT_EQ(walk("bf_32"), 1);
    EXPECT_FALSE(bot->buffs()->isHave(Buff("bf_12")));
    // One is left and "bf_24" takes 2, yet the energy stops at 0. Reaching 0 is also what brings
    // "bf_12", which was still missing at 1.
    EXPECT_EQ(walk("bf_24"), 0);
    EXPECT_TRUE(bot->buffs()->isHave(Buff("bf_12"))) << "drained";
}

}  // namespace
