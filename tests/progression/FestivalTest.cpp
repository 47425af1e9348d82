// Pumpkins in October, snow at New Year.
#include "gamedata/progress/FestivalData.h"

#include "gamedata/match/BlockData.h"
#include "gamedata/progress/DailyLoginData.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/MatchOutcome.h"
#include "match/effects/ArenaReward.h"
#include "match/event/Walk.h"
#include "player/api/BucketShop.h"
#include "screens/progression/festivals/FestivalManager.h"
#include "screens/progression/missions/MissionPage.h"
#include "shared/SharedScreen.h"

namespace {

using Festival::FestivalData;

using Festivals = SharedScreen;

// Without a screen: only the island.
struct FestivalMatches : testing::Test, MatchBench {
    // A fixture is built anew for each test, so the manager has started before any board is laid.
    FestivalMatches() { FestivalManager::Start(); }

    // Keeps the blocks on which the thing named by id lies. The id must name an existing row,
    // because the row is dereferenced for each block. A block is returned once, so the size of the
    // result is a number of blocks.
    static Blocks Lying(std::string_view id) {
        const EnvironmentData* thing = EnvironmentData::GetEnvironmentData(id);
        return BlockAreaSystem::Filter(BlockAreaSystem::All(),
                                       [&](const BlockObj& block) { return block.EnvironmentInBlock.IsHaveEnvironmentData(*thing); });
    }
    // Writes the board as text, so that two boards can be compared with one ==. A grass block with
    // a pumpkin would read "block_grass+env_fest_1 ", and a thing added, moved or missing changes
    // the string.
    static std::string Board() {  // block by block
        std::string board;
        for (const BlockObj* block : BlockAreaSystem::All()) {
            board += block->RoomBlockData.BlockDataID.Text();
            for (const EnvironmentData* thing : block->EnvironmentInBlock.GetEnvironmentData()) board += '+' + thing->ID;
            board += ' ';
        }
        return board;
    }
    // Opens a match and waits until its board is complete. Callers read blocks right afterwards,
    // and a block whose data ID is still empty would be misread.
    void Lay(const std::string& mode, std::int32_t seats, const char* map, std::uint64_t seed) {
        Open(mode, seats, seed, map);
        const auto isLaid = [](const BlockObj* block) { return !block->RoomBlockData.BlockDataID.Text().empty(); };
        // The check for an empty list is needed because all_of is true for no blocks at all, which
        // would end the wait before the first one exists.
        bench.RunUntil([&] { return !BlockAreaSystem::All().empty() && std::ranges::all_of(BlockAreaSystem::All(), isLaid); }, 60, 0.05);
    }
};

// Compares addresses, so the festival must be the row from the table and not a copy. A festival
// listed twice doesn't pass either.
bool IsRunning(const FestivalData& festival) { return std::ranges::count(FestivalData::GetCurrentFestivals(), &festival) == 1; }

TEST_F(Festivals, ComeOnTheirDaysOfEveryYear) {
    const auto isThere = [](const FestivalData& festival, Service::DateTime time) {
        // The wall clock takes milliseconds, while UnixTime() counts seconds. The clock stays
        // where it was put after the call.
        engine::SetWallClock(time.UnixTime() * 1000, 0);
        return IsRunning(festival);
    };
    for (const FestivalData* each : FestivalData::FestivalDatas.All())
        for (const int years : {0, 1, 5}) {
            SCOPED_TRACE(each->ID + " in " + std::to_string(years) + " years");
            // Both ends move by the same number of years, so a festival that runs over New Year
            // stays in one piece.
            const auto start = each->DatetimeStart.AddYears(years), end = each->DatetimeEnd.AddYears(years);
            // Probes one second to either side of each end. The start itself belongs to the
            // festival; the exact moment of the end is not asked about.
            EXPECT_FALSE(isThere(*each, start.AddSeconds(-1)) || isThere(*each, end.AddSeconds(1)));
            EXPECT_TRUE(isThere(*each, start) && isThere(*each, end.AddSeconds(-1)));
        }

    // A reference into the table, not a copy: the dates set below change the row that everyone
    // reads.
    FestivalData& byHand = *FestivalData::FestivalDatas.All().front();
    // This also leaves the clock just past the end, so the festival is off before it is started by
    // hand.
    ASSERT_FALSE(isThere(byHand, byHand.DatetimeEnd.AddSeconds(1)));
    // With a start 5 ahead, it is still off after 4 and on after 4 + 2 = 6. The end, 1 ahead, has
    // passed after 2 more.
    byHand.FixEventStartIn(5);
    bench.Run(4);
    EXPECT_FALSE(IsRunning(byHand));
    bench.Run(2);
    EXPECT_TRUE(IsRunning(byHand));
    byHand.FixEventEndIn(1);
    bench.Run(2);
    EXPECT_FALSE(IsRunning(byHand));
    FestivalData::InitDataTable(GameDataTableManager::GetDataTable("FestivalData"));  // back to its own dates
}

TEST_F(FestivalMatches, PutPumpkinsOnlyWherePlayersCanGo) {
    bench.SetTime("2026-10-28 12:00:00");
    const auto play = [&](const std::string& mode, std::int32_t seats, const char* map, std::size_t least, std::uint64_t matches) {
        // The seed alone tells the matches on one map apart, so the map and seed in a failure
        // message are enough to lay the same board again.
        for (std::uint64_t seed = 1; seed <= matches; ++seed) {
            Lay(mode, seats, map, seed);
            const Blocks found = Lying("env_fest_1");
            EXPECT_GE(found.size(), least) << map << ' ' << seed;
            EXPECT_LE(found.size(), 3u);
            for (const BlockObj* block : found) {
                // The pumpkin must be the only thing on its block, so it never shares one with
                // another environment.
                EXPECT_EQ(block->EnvironmentInBlock.GetEnvironmentData().size(), 1u);
                const BlockType type = BlockData::GetBlockData(block->RoomBlockData.BlockDataID.Text())->BlockType;
                EXPECT_TRUE(type != BlockType::Empty && type != BlockType::Rock);
            }
            // Each match is left before the next is opened, so the blocks found belong to one
            // board only.
            Leave();
        }
    };
    // Six maps with 100 seeds each make 600 boards, each with two or three pumpkins. The duel map
    // below may have just one.
    for (const char* map : {"green_1", "green_2", "dry_1", "dry_2", "snow_1", "snow_2"}) play("mode_ffa", 4, map, 2, 100);
    play("mode_duel", 2, "duel_freestyle", 1, 100);
}

TEST_F(FestivalMatches, GiveAPumpkinToThePlayerWhoStepsOnIt) {
    const SamplePlayer sample;
    bench.SetTime("2026-10-28 12:00:00");
    MatchView::Get().console = std::make_unique<BattleConsole>();  // nobody walks on their own
    Lay("mode_ffa", 4, "green_1", 3);
    FirstTurn();
    const Blocks pumpkins = Lying("env_fest_1");
    // Seed 3 was chosen for a board with three pumpkins. The assertion also keeps front() below
    // from being called on an empty list.
    ASSERT_EQ(pumpkins.size(), 3u);
    // Sends the player straight to the block of the first pumpkin with a forced move, so the test
    // depends on neither dice nor a chosen path.
    EventRenderManager::Walk::DiractWalking(
        {.playing = &*PlayingData::player, .targetBlock = pumpkins.front(), .walk = WalkType::forcemove});
    bench.Run(5);
    EXPECT_EQ(Lying("env_fest_1").size(), 2u);
    const auto outcome = MatchOutcome::Book();
    ASSERT_TRUE(outcome);
    // Vanishing from the board is not enough: the pumpkin must also be among the special items of
    // the match.
    EXPECT_TRUE(std::ranges::any_of(MatchEvent::SpecialItems(), [](const auto& one) { return one.ItemBagData->ID == "event_pumpkin"; }));
}

TEST_F(FestivalMatches, HideSweetsInTheGrassOnly) {
    bench.SetTime("2026-10-28 12:00:00");
    Lay("mode_ffa", 4, "green_1", 3);
    FirstTurn();
    int grass = 0;
    for (const BlockObj* block : BlockAreaSystem::All()) {
        const ArenaReward::Drops found = ArenaReward::OpenBlock(*block, 0, *PlayingData::player);
        // A block that gives nothing has no last drop, so back() below may only be reached past
        // this line.
        if (found.empty()) continue;
        const bool isGrass = block->RoomBlockData.BlockDataID.Text() == "block_grass";
        grass += isGrass;
        if (isGrass) {
            // The sweets come after whatever else the grass gives, so the last drop is the one to
            // look at.
            EXPECT_EQ(found.back().action, ActionData::GetActionData("act_24"));
        }
    }
    // Without this the test would also pass on a board where no grass gave anything, as the check
    // in the loop would never run.
    EXPECT_GT(grass, 0);
}

TEST_F(FestivalMatches, ChangeEveryBoardButTheFirstLessons) {
    const auto open = [&](const std::string& mode) {
        // Seats and seed are the same in every call, so for one mode the date is the only thing
        // that can change the board.
        Lay(mode, 2, mode == "mode_train" ? "training2" : "green_1", 7);
        const std::string board = Board();
        Leave();
        return board;
    };
    bench.SetTime("2026-07-01 12:00:00");
    // Both July boards are taken before the clock moves on, to be compared with those of October.
    const std::string usual = open("mode_duel"), lesson = open("mode_train");
    bench.SetTime("2026-10-28 12:00:00");
    EXPECT_NE(open("mode_duel"), usual);
    EXPECT_EQ(open("mode_train"), lesson) << "the first lesson knows no festivals";
}

TEST_F(Festivals, HalfOfTheMatchesAreOnSnow) {
    const auto onSnow = [](const char* mode) {
        int count = 0;
        // The map is drawn by chance, so one call proves nothing; 400 draws give a share that can
        // be measured.
        for (int i = 0; i < 400; ++i) count += PlayModeData::GetPlayModeData(mode)->FindingMap(true, 5)->ID.starts_with("snow");
        return count;
    };
    bench.SetTime("2026-07-01 12:00:00");
    EXPECT_EQ(onSnow("mode_ffa"), 0);
    bench.SetTime("2026-12-28 12:00:00");
    // Half of 400 is 200, with a standard deviation of 10. A margin of 60 is six deviations, so
    // chance alone practically never fails the test.
    EXPECT_NEAR(onSnow("mode_ffa"), 200, 60);
    for (const char* mode : {"mode_duel", "mode_train"}) EXPECT_EQ(onSnow(mode), 0) << mode;
    // These two modes keep their own map even while the snow is out.
    EXPECT_EQ(PlayModeData::GetPlayModeData("mode_duel")->FindingMap(true, 5)->ID, "duel_freestyle");
    EXPECT_EQ(PlayModeData::GetPlayModeData("mode_train")->FindingMap(true, 5)->ID, "training2");
}

TEST_F(Festivals, ChangeADaysGiftOnlyWhileTheyRun) {
    const auto gift = [&](const char* day) {
        bench.SetTime(day);
        // The third day is asked for each time, so only the date decides. On 3 November no
        // festival replaces the gift, and the usual one comes back.
        return DailyLoginData::GetDailyLoginData(3)->Reward(0)->Row()->ID;
    };
    EXPECT_EQ(gift("2026-10-28 12:00:00"), "box_pumpkin");
    EXPECT_EQ(gift("2026-11-03 12:00:00"), "pocket_surprise");
    EXPECT_EQ(gift("2026-12-28 12:00:00"), "box_snow");
}

TEST_F(Festivals, TenPumpkinsOpenTheChestOnce) {
    const auto chests = [&] {
        // The page is opened afresh because its chests depend on the date that was just set.
        MissionPage::OpenAnew();
        bench.Run(0.5);
        // Counts only chests that are shown, since the list can also hold hidden ones.
        return std::ranges::count_if(MissionPage::Instant->chestObjs, [](const auto& chest) { return chest->GetNode()->IsActive(); });
    };
    bench.SetTime("2026-07-01 12:00:00");
    EXPECT_EQ(chests(), 3);
    bench.SetTime("2026-10-28 12:00:00");
    EXPECT_EQ(chests(), 4);
    EXPECT_EQ(MissionPage::Instant->chestObjs.back()->Id, "chest_pumpkin");
    const ItemBag::ItemBagData& pumpkin = *ItemBag::ItemBagData::GetItemBagData("event_pumpkin");
    // Tops the bag up to exactly 12, whatever the player had. The chest takes 10, which leaves 2,
    // too few for a second opening.
    Owner::Tools()->ItemBag->AddItemBag(pumpkin, 12 - pumpkin.UserItemBag(), GameReward::GetMethod::Unknown);
    const OpeningAction open{.gachaData = Gacha::GachaData::GetGachaData("chest_pumpkin")};
    EXPECT_FALSE(Bucket::UserItemBag::OpenGacha(open).empty());
    EXPECT_EQ(pumpkin.UserItemBag(), 2);
    EXPECT_TRUE(Bucket::UserItemBag::OpenGacha(open).empty());
}

}  // namespace
