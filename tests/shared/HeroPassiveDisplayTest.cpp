/*
 * Checks two displays of the item details, built from the real kit templates: a row of passives
 * with a fixed number of places, and a full description that toggles. The same row object gets
 * lists of different lengths one after another, so each call of Displays must also undo what the
 * one before it left behind.
 */
#include "screens/shared/details/HeroPassiveDisplay.h"

#include "foundation/scene/GameObj.h"
#include "screens/shared/details/ItemBagFullDescription.h"
#include "shared/SharedScreen.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

// The template holds both parts under the names that the tests look up. Created has to run on its
// root before FindNode can reach them.
struct Details : SharedScreen {
    std::unique_ptr<engine::Template> scene = engine::ReadTemplate("scene", R"(<Panel name="all">
        <Use template="ui/kit/Passives" name="passives"/><Use template="ui/kit/FullDescription" name="whole"/></Panel>)");
    Details() { Service::GameObj::Created(scene->GetRoot(), engine::Root::Get()->GetNode()); }
};

TEST_F(Details, SixPassivesHavePlacesAndTheLastOneListsAllThatHaveNone) {
    auto& row = *engine::FindNode("passives")->Get<HeroPassiveDisplay>();
    HeroPassiveDisplay::Passives all;
    // Takes the first eight passives of the ability table, two more than the row has places. The
    // assertion below also guards the iterator ranges begin() + 6 and begin() + 1.
    for (AbilityData* ability : AbilityData::AbilityDatas.All())
        if (ability->AbilityType == AbilityType::Passive && all.size() < 8) all.push_back({ability, 1});
    ASSERT_EQ(all.size(), 8u);
    row.Displays({all.begin(), all.begin() + 6});
    EXPECT_TRUE(row.objs_passive[5]->icon->IsEnabled());
    EXPECT_FALSE(row.objs_passive[5]->label_header->IsEnabled());
    // With eight passives five keep their places, and the sixth place turns from an icon into a
    // label for the rest: 8 - 5 = 3, hence "+3".
    row.Displays(all);
    EXPECT_FALSE(row.objs_passive[5]->icon->IsEnabled());
    EXPECT_EQ(row.objs_passive[5]->label_header->text, "+3");
    // The pointer rests elsewhere first, so that moving to p6 is what opens the list.
    bench.Point(engine::Vec2{5, 5});
    bench.Point("passives/p6");
    bench.Run(1);
    const engine::Node* list = engine::FindNode("OtherPassiveDetails");
    ASSERT_TRUE(list);
    EXPECT_EQ(list->Get<engine::Widget>()->GetHeight(), 195);
    EXPECT_EQ(list->FindBelow("list")->GetChildren().size(), 3u);
    row.Displays({all.begin(), all.begin() + 1});
    EXPECT_FALSE(row.objs_passive[1]->GetNode()->IsActive());
}

// The second init finds the text open and closes it, calling the callback given at opening. Its
// own callback is dropped, so "never" doesn't reach the story.
TEST_F(Details, ALongTextOpensAndClosesByTheSameCall) {
    auto& more = *engine::FindNode("whole")->Get<ItemBagFullDescription>();
    more.init("all of it", Note("closed"));
    EXPECT_TRUE(more.isOpen());
    more.init("all of it", Note("never"));
    EXPECT_FALSE(more.isOpen());
    EXPECT_EQ(Story(), "closed ");
}

}  // namespace
