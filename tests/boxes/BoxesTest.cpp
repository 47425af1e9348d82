// Boxes and chests: what they contain, what they cost, and the timer of the wooden chest.
#include "engine/Random.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/time/Time.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/gacha/GachaSystem.h"
#include "player/views/Inventory.h"
#include "screens/boxes/ChestObj.h"
#include "screens/boxes/GachaPage.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/shared/opening/CharacterOpeningScene.h"
#include "screens/shared/opening/ChestService.h"
#include "screens/shared/opening/GachaAction.h"
#include "screens/shared/opening/GachaOpeningScene.h"
#include "shared/SharedScreen.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Gacha::GachaData, GameReward::RewardData, GameReward::RewardType;
using Chance = GachaData::ChanceData;

struct Boxes : SharedScreen {
    static const GachaData& Box(const char* id) { return *GachaData::GetGachaData(id); }
    static std::int32_t Has(const char* item) { return SignedInPlayer::Get().ItemCount(item); }
};

// Whether the reward matches this entry of the page.
bool Fits(const Chance& chance, const RewardData& reward) {
    if (chance.rewardType != reward.Type) return false;
    // Both ends belong to the range, and fewer than two numbers mean no limit: with {10, 20}, 20
    // fits and 21 doesn't, while {} accepts any value.
    const auto isBetween = [](const std::vector<double>& range, double value) {
        return range.size() < 2 || (value >= range[0] && value <= range[1]);
    };
    const bool isGroup = chance.kind == Chance::Kind::group;
    switch (reward.Type) {
        case RewardType::Resource:
            // A fixed value and a range each count only where the entry has one. An entry with
            // neither fits any amount of its resource.
            return chance.resourceType == reward.ResourceType && (!chance.value || chance.value == reward.Amount) &&
                   isBetween(chance.values, reward.Amount);
        case RewardType::ItemBag:
            // A group entry stands for all items of a type whose rate lies in its range; any other
            // entry names one single item.
            return isGroup ? chance.itemType == reward.ItemBagData->ItemBagType && isBetween(chance.rate, reward.ItemBagData->Rate())
                           : chance.specificID == reward.ItemBagData->ID;
        case RewardType::Costume:
            return chance.rarity == reward.CostumeData->Rarity && chance.costumeType == reward.CostumeData->CostumeType;
        case RewardType::Expertise: return chance.value == reward.Amount;
        // Types not listed here never fit, so a box that gives one fails the search in the test
        // below.
        default: return false;
    }
}

TEST_F(Boxes, GiveRewardsWithTheChancesOnTheirPage) {
    constexpr int times = 100'000;
    Owner::User->Inventory->Costumes.clear();  // costumes that the player already owns would be paid out
    for (const GachaData* box : GachaData::GachaDatas.All()) {
        // A box without listed chances promises nothing that could be compared.
        if (box->ChanceDatas.empty()) continue;
        std::vector<int> drawn(box->ChanceDatas.size());
        for (int i = 0; i < times; ++i) {
            const RewardData::List rewards = GachaSystem::Open(*box);
            ASSERT_EQ(rewards.size(), std::size_t(box->Count)) << box->ID;
            for (std::size_t card = 0; card < rewards.size(); ++card) {
                // Takes the first entry that fits. If two entries fit the same reward, the earlier
                // one gets the count.
                const auto found = std::ranges::find_if(box->ChanceDatas, [&](const Chance& each) { return Fits(each, rewards[card]); });
                ASSERT_NE(found, box->ChanceDatas.end()) << box->ID << " gave " << rewards[card].Information().ID();
                // Each card has to match the page, but only the first is counted. That makes one
                // count per opening, so dividing by times gives the share directly.
                if (card == 0) ++drawn[std::size_t(found - box->ChanceDatas.begin())];
            }
        }
        for (std::size_t i = 0; i < drawn.size(); ++i)
            EXPECT_NEAR(drawn[i] * 100.0 / times, box->ChanceDatas[i].chance, 0.7) << box->ID << ' ' << i;
    }
}

TEST_F(Boxes, AreUsedUpAndOpenedOnceHoweverFastThePlayerTaps) {
    const GachaData& box = Box("box_toy");
    Owner::Tools()->ItemBag->AddItemBag(*box.ItemBagData(), 200, GameReward::GetMethod::Unknown);
    const float music = Sound::MusicVolume();
    int told = 0, opened = 0;
    for (int i = 0; i < 60; ++i) {
        const std::int32_t before = Has("box_toy");
        // Counts only a report with exactly three rewards, so a missing, repeated or incomplete
        // report makes told differ from opened.
        GachaPage* page = GachaPage::OpenPage(box, [&](const RewardData::List& rewards) { told += rewards.size() == 3; });
        bench.Run(0.1);
        // 0 to 3 taps with no time in between. A tap may end the page, so it is checked for life
        // before each one.
        for (int tap = engine::RandomWhole(0, 4); tap > 0 && page->IsAlive(); --tap) page->OnOpenGacha();
        if (i % 3 == 1) SystemAlertPopup::OpenPage();
        // Waits 0 to 3.9 seconds, so that the clearing below hits the opening at ever different
        // stages.
        bench.Run(engine::RandomWhole(0, 40) / 10.0, 0.05);
        if (i % 4 == 2) bench.PressKey(engine::Key::space);
        Page::Clear(std::vector(Page::Pages));
        bench.Run(0.1);
        const std::int32_t taken = before - Has("box_toy");
        ASSERT_LE(taken, 1);
        opened += taken;
        // Holds after every round, even where the opening was cut off: a box that was taken has
        // reported its rewards by the time the pages are gone.
        ASSERT_EQ(told, opened) << i;
        ASSERT_FLOAT_EQ(Sound::MusicVolume(), music);
        ASSERT_FALSE(GachaOpeningScene::Instant);
    }
    // Guards against a test that passes because nothing was opened. About three rounds in four tap
    // at least once, some 45 of 60.
    EXPECT_GT(opened, 20);
}

TEST_F(Boxes, AHeroTicketBringsAHero) {
    const std::size_t heroes = Owner::User->Inventory->Characters.size();
    const std::int32_t tickets = Has("character_recipe");
    GachaAction::OpenGacha(Box("character_recipe"), [&](const auto& rewards) { story += rewards.front().CharacterData ? "hero" : "none"; });
    bench.Run(0.1);
    ASSERT_TRUE(CharacterOpeningScene::Instant);
    CharacterOpeningScene::Instant->Des();
    EXPECT_EQ(Story(), "hero");
    EXPECT_EQ(Has("character_recipe"), tickets - 1);
    // Not strictly more, because the drawn hero may be one the player already has.
    EXPECT_GE(Owner::User->Inventory->Characters.size(), heroes);
}

TEST_F(Boxes, AppearBesideTheMissionsOnceTheyAreUnlocked) {
    // Sets the experience before the page opens and returns only the chests that are active in the
    // scene, since FindAll may also return hidden ones.
    const auto shown = [this](std::int32_t exp) {
        Owner::Tools()->Progression->SetUserExp(exp);
        MissionPage::OpenPage();
        bench.Run(0.3);
        std::vector<ChestObj*> chests;
        for (ChestObj* each : engine::FindAll<ChestObj>())
            if (each->GetNode()->IsActive()) chests.push_back(each);
        return chests;
    };
    EXPECT_TRUE(shown(0).empty());
    // The page is closed in between, so that the second call opens it anew with the higher
    // experience.
    MissionPage::Instant->onClose();
    bench.Run(0.1);
    const auto chests = shown(100000);
    ASSERT_GE(chests.size(), 3u);  // festivals add another one
    const auto gold = *std::ranges::find(chests, std::string("chest_gold"), &ChestObj::Id);
    const auto& key = *ItemBag::ItemBagData::GetItemBagData("key_gold");
    // Takes away all keys first, so that the two added later are the whole stock and the badge
    // must read 2.
    Owner::Tools()->ItemBag->UseItemBag(key, key.UserItemBag());
    ResourcePage::UpdateResourcePage();
    EXPECT_FALSE(gold->t_available->IsActive());
    Owner::Tools()->ItemBag->AddItemBag(key, 2, GameReward::GetMethod::Unknown);
    ResourcePage::UpdateResourcePage();
    EXPECT_TRUE(gold->t_available->IsActive());
    EXPECT_EQ(gold->lb_redNotif->text, "2");
}

// ---- the wooden chest

struct WoodenChest : Boxes {
    // The service is const, so claims below go through a temporary copy. They still show in this
    // one, because the state is kept in the player's settings and not in the object.
    const ChestService chest{Box("chest_wood")};
    const std::int64_t period = Box("chest_wood").option.ChestData->duration, start = 1'800'000'000;
    std::int64_t now = start;
    std::string user = "mia";
    // Sets the server's clock and the fixture's own copy together. Left subtracts that copy, so
    // time must be moved only through here.
    void Be(std::int64_t time) { Service::Time::TimeServer::master.Init(now = time); }
    std::int64_t Left() const { return chest.timeNext().UnixTime() - now; }
    WoodenChest() {
        // Settings are looked up for whatever user holds at that moment, so assigning another name
        // switches the player.
        PlayerConfigs::Specific::signedInUser = [this] { return user; };
        Be(start);
    }
};

TEST_F(WoodenChest, FillsWhileNobodyLooks) {
    EXPECT_EQ(chest.Stack(), 0);
    Be(start + period - 10);
    EXPECT_EQ(chest.Stack(), 0);
    // The clock began at start. Ten seconds into the second period one chest is ready, and period
    // - 10 seconds remain for the next.
    Be(start + period + 10);
    EXPECT_EQ(chest.Stack(), 1);
    EXPECT_NEAR(double(Left()), double(period - 10), 2);
    // Nine periods would give nine chests, but the stack ends at 2.
    Be(start + 9 * period);
    EXPECT_EQ(chest.Stack(), 2);
    ChestService(chest).ClaimTimeChest();
    EXPECT_EQ(chest.Stack(), 1);
    EXPECT_NEAR(double(Left()), double(period), 2) << "the clock of a full chest stood";
    // Claiming from a chest that isn't full leaves its clock running: half a period has passed
    // since the last claim, so half remains.
    Be(now + period / 2);
    ChestService(chest).ClaimTimeChest();
    EXPECT_NEAR(double(Left()), double(period / 2), 2);
    EXPECT_EQ(chest.Stack(), 0);
    GachaAction::OpenGacha(chest.GachaData(), [this](const auto& rewards) { story += rewards.empty() ? "nothing" : "something"; });
    EXPECT_EQ(Story(), "nothing");
    // More than the remaining half period, so one chest is ready again. Opening it takes it from
    // the stack, which is back at 0.
    Be(now + period);
    GachaAction::OpenGacha(chest.GachaData(), {});
    EXPECT_EQ(chest.Stack(), 0);
    EXPECT_TRUE(GachaOpeningScene::Instant) << "it costs nothing";
}

TEST_F(WoodenChest, IsNeverStuckAndNeverFullerThanFull) {
    for (int i = 0; i < 3000; ++i) {
        // Gives 0 to 5. Half of the rounds move time forward by less than three periods; the
        // others jump up to 400 days either way, claim, or claim as the other player.
        const int what = engine::RandomWhole(0, 6);
        if (what < 3) Be(now + engine::RandomWhole(0, std::int32_t(3 * period)));
        if (what == 3) Be(start + engine::RandomWhole(-400, 400) * 86400);  // the device's clock is set
        if (what == 4) ChestService(chest).ClaimTimeChest();
        if (what == 5) {
            const std::int32_t mine = chest.Stack();
            user = user == "mia" ? "leo" : "mia";
            ChestService(chest).ClaimTimeChest();
            // The second switch returns to the first player, whose stack must be what it was
            // before the other one claimed.
            user = user == "mia" ? "leo" : "mia";
            ASSERT_EQ(chest.Stack(), mine) << "other players have their own";
        }
        ASSERT_GE(chest.Stack(), 0);
        ASSERT_LE(chest.Stack(), 2);
        // After the clock was set back, the wait must still not exceed one period, with a second
        // to spare. A full chest is left out, as its clock stands.
        if (!chest.isFullStack()) {
            ASSERT_LE(Left(), period + 1);
        }
    }
    // Unreadable or impossible stored values must not get through: a stack of 700 still has to
    // come out as at most 2.
    PlayerConfigs::Specific::Set(PlayerConfigs::key::timeChest_nextupdate, "soon");
    PlayerConfigs::Specific::Set(PlayerConfigs::key::timeChest_stack, 700);
    EXPECT_LE(chest.Stack(), 2);
}

}  // namespace
