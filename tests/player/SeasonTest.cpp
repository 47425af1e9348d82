// Players who play, win, buy, open and claim through a season of the game that ships.
#include "builder/CatalogueOfTheGame.h"
#include "engine/Random.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"
#include "player/views/Inventory.h"
#include "player/views/Resource.h"
#include "trial/SeasonTrial.h"

namespace {

class ASeason : public CatalogueOfTheGame {
protected:
    // The player of the last season is still in Owner::User when a test ends, so it is cleared
    // here and doesn't leak into the next test.
    ~ASeason() override { User::UserData::Clear(); }

    // Returns the record at the end.
    std::string Play(std::uint64_t seed, std::function<void()> evening, std::vector<SeasonTrial::Week>* weeks = nullptr) {
        // Clock and random seed start afresh in each run, so two runs with the same seed can
        // differ only through what the evening callback does.
        bench.SetTime("2026-12-02 18:00:00");
        engine::SeedRandom(seed);
        const auto played = SeasonTrial::Run({.evening = std::move(evening)});
        if (weeks) *weeks = played;
        Owner::User->RawData(true);
        return Owner::User->m_userproperty->Serialize();
    }
};

TEST_F(ASeason, IsTheSameForAPlayerWhoClosesTheGameEveryEvening) {
    const auto closeAndStart = [] {
        Owner::User->RawData(true);
        const std::string saved = Owner::User->m_userproperty->Serialize();
        // The record has to be text before this call, because it is read through Owner::User. The
        // new player is then built from that text alone.
        User::UserData::Clear();
        User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Deserialize(saved)), true);
    };
    for (const std::uint64_t seed : {1, 2}) {
        const std::string closed = Play(seed, closeAndStart), open = Play(seed, [] {});
        // For equal records this is their length, and both substr calls below give empty text. If
        // one record is merely longer, its remainder is compared with empty text and the test
        // fails.
        const auto at = std::size_t(std::ranges::mismatch(closed, open).in1 - closed.begin());
        // The message starts up to 200 characters before the difference: at position 1000 it
        // starts at 800, at position 50 it starts at 0.
        EXPECT_EQ(closed.substr(at, 100), open.substr(at, 100)) << seed << ": " << closed.substr(at - std::min<std::size_t>(at, 200), 200);
    }
}

TEST_F(ASeason, NeverLeavesDebtsAndGivesEnoughToGoOnWith) {
    const auto noDebts = [] {
        const auto& me = *Owner::User;
        for (const auto what : {me.Resource->Coin(), me.Resource->Gem(), me.Resource->LeafPoint(), me.Resource->Jigsaw()})
            EXPECT_GE(what, 0);
        for (const auto& item : me.Inventory->ItemBags) EXPECT_GE(item.Count(), 0) << item.ItemID();
    };
    for (const std::uint64_t seed : {3, 4}) {
        std::vector<SeasonTrial::Week> weeks;
        Play(seed, noDebts, &weeks);
        // Both calls need a season of at least one week.
        const SeasonTrial::Week &first = weeks.front(), &last = weeks.back();
        SCOPED_TRACE('\n' + SeasonTrial::ToText(weeks));
        EXPECT_THAT(first.heroes, testing::Ge(2));  // something new in the first week
        EXPECT_THAT(last.heroes, testing::AllOf(testing::Ge(5), testing::Lt(14)));  // and something left to wish for
        EXPECT_THAT(last.passLevel, testing::AllOf(testing::Ge(5), testing::Le(10)));
        EXPECT_LT(last.coins, 15'000);
        EXPECT_GE(last.abilities, 2);
        EXPECT_GE(last.missions, 50);
    }
}

}  // namespace
