/*
 * Puts figures of players on a row of blocks and checks their movement, visibility, props and
 * callbacks. Make creates a figure, prepares it on the blocks, shows it and lets a moment pass, so
 * tests begin with one that is ready and visible. Calls may interrupt each other, yet each
 * callback that was handed over has to come exactly once. The last test goes through the game's
 * tables and tries each weapon and model they name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/figure/CharacterFigure.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/store/Store.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Sight = CharacterFigure::Sight;

class Figures : public testing::Test, protected ArenaBench {
protected:
    Figures() {
        // The blocks are 2 apart and each is 0.1 higher than the one before, so a figure that ends
        // at the wrong height is noticed as well.
        for (int i = 0; i < 7; ++i) blocks.push_back(Put("block " + std::to_string(i), {2.f * float(i), 0.1f * float(i), 0}));
        figure = Make({.character = "cha_0", .name = "Mochi"});
    }
    CharacterFigure* Make(CharacterFigure::Player player) {
        CharacterFigure* made = CharacterFigure::Create(std::move(player), nullptr);
        made->Ready(blocks[0], blocks[3]);
        made->Show(Sight::visible);
        bench.Run(0.1);
        return made;
    }
    std::vector<engine::Node*> blocks;
    CharacterFigure* figure;
};

TEST_F(Figures, EveryCallbackRunsOnceAndFiguresEndAtTheirLastTarget) {
    std::vector<int> calls;
    engine::Node* last = blocks[0];
    // Adds a counter and returns the callback that raises it. The callback keeps the index and not
    // an address, because the list moves in memory as it grows.
    const auto count = [&] {
        calls.push_back(0);
        return [&calls, i = calls.size() - 1] { ++calls[i]; };
    };
    for (int i = 0; i < 1000; ++i) {
        // The upper bound is excluded: seven blocks have the indices 0 to 6.
        engine::Node* block = blocks[std::size_t(engine::RandomWhole(0, 7))];
        switch (engine::RandomWhole(0, 7)) {
            case 0:
            // The target is noted in passing, so last is the goal of the newest movement,
            // whichever kind it was. Actions, hits and changes of visibility leave it alone.
            case 1: figure->Run({.target = last = block, .speed = 3, .height = 1}, count()); break;
            case 2: figure->Run({.target = last = block, .speed = 1, .height = 5, .isJump = true}, count()); break;
            case 3: figure->Run({.target = last = block, .anim = AnimState::none, .speed = 0, .height = 0}, count()); break;
            case 4: figure->OnTakeAction(AnimState(20 + engine::RandomWhole(0, 5)), "sword", block, count()); break;
            case 5: figure->Show(Sight(engine::RandomWhole(0, 3))); break;
            default: figure->OnHit(true);
        }
        // Time passes only after odd steps; an even one is followed at once by the next call,
        // which cuts into it.
        if (i % 2) bench.Run(engine::RandomReal(0, 0.7f));  // half of them overlap
    }
    bench.Run(5);
    // Interrupted movements and actions must report too, and none of them twice.
    EXPECT_THAT(calls, testing::Each(1));
    EXPECT_FALSE(figure->IsWalking());
    // The position is compared exactly, so the figure has to be set on the block at the end and
    // not merely come close.
    EXPECT_EQ(figure->GetNode()->GetPosition(), last->GetPosition());
    int fallen = 0;
    figure->OnDead("", [&] { ++fallen; });
    bench.Run(4);
    EXPECT_EQ(fallen, 1);
    EXPECT_FALSE(figure->isVisiblePhysicalBody());
}

TEST_F(Figures, RunsTakeTheirTimeAndEndOnTheBlock) {
    // A speed of 0 means no journey at all: the figure is there at once.
    for (const auto& [speed, height, seconds] : {std::tuple{3.f, 1.f, 0.34f}, {1.f, 5.f, 1.25f}, {0.f, 0.f, 0.f}}) {
        // Back to the start, so that each run covers the same 10 units.
        figure->Stand(blocks[0]);
        // Stays negative if the callback never comes, which makes the time below fail.
        double arrived = -1;
        const double start = engine::GameTime();
        figure->Run({.target = blocks[5], .anim = AnimState::none, .speed = speed, .height = height},
                    [&] { arrived = engine::GameTime(); });
        bench.Run(2);
        EXPECT_NEAR(arrived - start, seconds, 0.07) << speed;
        EXPECT_EQ(figure->GetNode()->GetPosition(), blocks[5]->GetPosition());
    }
}

TEST_F(Figures, HidingShowsOnlyWhatThisPlayerMaySee) {
    CharacterFigure* friendly = Make({.character = "cha_1", .isTeam = true});
    // As a ghost, the figure of another side gets a different material, while one of the own team
    // keeps its own. Both become translucent.
    for (const auto& [who, materialChanges] : {std::pair{figure, true}, {friendly, false}}) {
        const auto material = [&] { return who->avatar->body->figure->GetMaterial(); };
        const engine::Material* own = material();
        who->Show(Sight::ghost);
        EXPECT_TRUE(who->isVisiblePhysicalBody());
        EXPECT_EQ(material() != own, materialChanges);
        EXPECT_LT(who->avatar->body->CurrentColor().a, 1);
        who->Show(Sight::hidden);
        EXPECT_FALSE(who->isVisiblePhysicalBody());
        who->Show(Sight::visible);
        // The very same material has to return, not one that looks like it.
        EXPECT_EQ(material(), own);
        EXPECT_EQ(who->avatar->body->CurrentColor(), engine::Color());
    }
}

TEST_F(Figures, AnIdStandsForOneProp) {
    const engine::Node* shield = Store::Action().Find("worn_shield");
    // Without a prop to copy nothing is added and the result is null.
    EXPECT_EQ(figure->OnAddGraphicParent(nullptr, "bf_1"), nullptr);
    const engine::Ref first = figure->OnAddGraphicParent(shield, "bf_1");
    const engine::Ref second = figure->OnAddGraphicParent(shield, "bf_1");
    // The second prop with this id has replaced the first, which is gone at once.
    EXPECT_FALSE(first);
    EXPECT_EQ(figure->OnGetGraphicParent("bf_1"), second.Get());
    EXPECT_TRUE(second->GetNode()->IsBelow(figure->avatar->body->FindCostumeHierarchy("f_body")));
    // The extra argument adds a further prop to the same id. One removal by that id then ends
    // both, and the prop of the other id stays.
    const engine::Ref third = figure->OnAddGraphicParent(shield, "bf_1", true), other = figure->OnAddGraphicParent(shield, "bf_2");
    figure->OnDesGraphicParent("bf_1");
    EXPECT_FALSE(second || third);
    EXPECT_TRUE(other);
    // Without an id all props that are left are removed.
    figure->OnDesGraphicParent({});
    EXPECT_FALSE(other);
}

TEST_F(Figures, WeaponsAndModelsOfActionsAndBuffsExist) {
    // Names are gathered from three passes over the tables, so a failure lists all that is missing
    // and not just the first. Empty cells are skipped, as not each row has a weapon or model.
    std::vector<std::string> missing;
    for (const ActionData* action : ActionData::ActionDatas.All())
        if (const std::string& weapon = action->RowData.GetValue("Weapon"); !weapon.empty() && !figure->avatar->body->OnTakeWeapon(weapon))
            missing.push_back(weapon);
    for (const ActionData* action : ActionData::ActionDatas.All())
        if (const std::string& model = action->RowData.GetValue("Model"); !model.empty() && !Store::Action().Find(model))
            missing.push_back(model);
    for (const BuffData* buff : BuffData::BuffDatas.All())
        if (const std::string& model = buff->RowData.GetValue("Model");
            !model.empty() && !figure->OnAddGraphicParent(Store::Action().Find(model), buff->ID))
            missing.push_back(model);
    EXPECT_THAT(missing, IsEmpty());
}

}  // namespace
