// Behaviours that only templates use: flip books, rows and lines of nodes, and those that notice a touch.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/camera/RenderPackage.h"
#include "arena/layout/Circles.h"
#include "arena/layout/GridTable.h"
#include "arena/layout/Links.h"
#include "arena/probe/Hold.h"
#include "arena/probe/Ray3d_obj.h"
#include "arena/probe/Timer.h"
#include "arena/visual/FrameAnimations.h"
#include "arena/visual/MoveTo.h"
#include "engine/widgets/Collider.h"
#include "foundation/settings/ZarnikSetting.h"

namespace {

using engine::Vec3;

// Puts nodes into the bench's scene and collects in one string what their callbacks report.
// Comparing that string checks the calls, their number and their order at once.
class SceneTools : public testing::Test, protected ArenaBench {
protected:
    std::string said;
    // Makes a callback that appends its word and a space. It holds a pointer to the fixture, so it
    // must not be called after the test.
    auto Say(std::string word) {
        return [this, word = std::move(word)] { said += word + ' '; };
    }
};

TEST_F(SceneTools, AFlipBookShowsEachPictureAndEndsOrBeginsAnew) {
    engine::Texture pictures[] = {{1, 1}, {1, 1}, {1, 1}};
    // A digit stands for a newly shown picture and a dot for the end of the book. Without a loop
    // nothing may follow the first dot, and with one the pictures begin again after it.
    for (const auto& [isLoop, expected] : {std::pair{false, "012."}, {true, "012.012"}}) {
        auto* shown = Put("elsewhere", {})->Add<engine::FlatSprite>();
        auto* book = Put("book", {})->Add<SpriteAnimation_>();
        // The book draws into a sprite on another node, so it must use this field and not look for
        // a sprite on its own node.
        book->SpriteRenderer_ = shown;
        for (engine::Texture& picture : pictures) book->spr.emplace_back(&picture);
        book->speed = 10;
        book->loop = isLoop;
        std::string seen;
        book->onEndAnimation.Add([&] { seen += '.'; });
        const engine::Texture* last = nullptr;
        for (int i = 0; i < 45; ++i) {
            bench.Frame();
            // The exchange returns the picture of the frame before, so a digit is added only when
            // the picture changes. The digit is the distance of the pointer from the start of the
            // array.
            if (std::exchange(last, shown->texture.Get()) != shown->texture.Get()) seen += std::to_string(last - pictures);
        }
        EXPECT_EQ(seen, expected);
    }
}

TEST_F(SceneTools, ChildrenStandInRowsThatMayBePushedAside) {
    const struct {
        GridTable::Pivot pivot;
        std::vector<Vec3> places;
    } cases[] = {
        {GridTable::Pivot::Left, {{0, 0, 0}, {10, 0, 0}, {0, -4, 0}, {10, -4, 0}, {0, -8, 0}}},
        {GridTable::Pivot::Right, {{-10, 0, 0}, {0, 0, 0}, {-10, -4, 0}, {0, -4, 0}, {0, -8, 0}}},
        {GridTable::Pivot::Center, {{-5, 4, 0}, {5, 4, 0}, {-5, 0, 0}, {5, 0, 0}, {0, -4, 0}}},
    };
    // Five children in two columns fill three rows, 10 apart across and 4 down. Centred, a full
    // row stands at -5 and 5, the single child of the last row at 0, and the rows at 4, 0 and -4.
    for (const auto& c : cases) {
        auto* table = Put("table", {})->Add<GridTable>();
        table->pivot = c.pivot;
        table->CellWidth = 10;
        table->CellHight = 4;
        table->Column = 2;
        // The children start away from every expected place, also in z, so each coordinate has to
        // be written.
        for (int i = 0; i < 5; ++i) Put("child", {9, 9, 9}, table->GetNode());
        table->Reposition();
        std::vector<Vec3> places;
        for (const engine::Node* child : table->GetNode()->GetChildren()) places.push_back(child->GetLocalPosition());
        EXPECT_EQ(places, c.places) << core::NameOf(c.pivot);
        EXPECT_EQ(table->linefull, 3);
    }
    auto* row = Put("row", {})->Add<GridTable>();
    engine::Node *first = Put("first", {}, row->GetNode()), *second = Put("second", {}, row->GetNode());
    // The extra width of 2 belongs to the first child: it moves by half of it, to 1, and whatever
    // follows moves by all of it, so the second goes from 1 to 3.
    row->AddOffect(*first, 2, 0);
    row->Reposition();
    EXPECT_EQ(first->GetLocalPosition().x, 1);
    EXPECT_EQ(second->GetLocalPosition().x, 3);
    EXPECT_EQ(row->AddChild(second)->GetLocalPosition().x, 4);
    EXPECT_EQ(row->AddChild(*Put("chest", {})->Add<engine::Collider>())->GetNode()->GetParent(), row->GetNode());
}

TEST_F(SceneTools, ALineFliesInAnArcToItsTarget) {
    auto* line = Put("hand", {0, 1, 0})->Add<engine::FlatLine>();
    auto* link = line->GetNode()->Add<Line_linker>();
    link->type = Line_linker::lineTyle::projectile;
    link->target = Put("target", {10, 1, 0});
    link->Flcating = 2;
    link->points = 5;
    bench.Run(0.1);
    ASSERT_EQ(line->GetPoints().size(), 5u);
    // Point 2 of 5 lies at 2/5 of the way, so x is 4. The arc adds 4 * 0.4 * 0.6 = 0.96 of its
    // height of 2 to the line's own y of 1.
    EXPECT_NEAR(line->GetPoints()[2].x, 4, 1e-4f);
    EXPECT_NEAR(line->GetPoints()[2].y, 1 + 0.96f * 2, 1e-4f);
}

TEST_F(SceneTools, AProbeReportsWhatEntersAndLeavesItsWay) {
    auto* probe = Put("probe", {})->Add<probe::Ray3d_obj>();
    probe->TypeIgnoreMask_ = probe::TypeIgnoreMask::ignore_collisions_with_layerX;
    probe->OnHit.Add(Say("in"));
    probe->OnOut.Add(Say("out"));
    engine::Node *wall = Put("wall", {9, 0, 5}), *door = Put("door", {9, 0, 3});
    wall->Add<engine::Collider>();
    door->Add<engine::Collider>();
    // Both start beside the ray at x 9. The door is nearer than the wall, so it takes over as what
    // is hit, and when it leaves the wall is hit again: both count as entering. Only the last step
    // leaves the way empty and reports out.
    const std::tuple<engine::Node*, float, const char*> steps[] = {
        {wall, 0.f, "in "}, {door, 0.f, "in "}, {door, 9.f, "in "}, {wall, 9.f, "out "}};
    bench.Run(0.1);
    for (const auto& [node, x, expected] : steps) {
        said.clear();
        node->SetPosition({x, 0, node->GetPosition().z});
        bench.Run(0.1);
        EXPECT_EQ(said, expected) << node->name << " at " << x;
    }
}

TEST_F(SceneTools, AHoldIsCompleteOrCancelled) {
    auto* hold = Put("button", {})->Add<probe::Hold>();
    hold->timehold_toComplete = 0.5f;
    hold->Init(Say("done"), Say("let go"), {});
    // Completion needs 0.5 s. A hold of 0.3 s is only let go, while one of 0.7 s is completed
    // first and still reports the release.
    for (const auto& [seconds, expected] : {std::pair{0.3, "let go "}, {0.7, "done let go "}}) {
        said.clear();
        hold->OnHold();
        bench.Run(seconds);
        hold->OnExit();
        // The second after the release shows that a broken hold doesn't complete later on its own.
        bench.Run(1);
        EXPECT_EQ(said, expected);
    }
}

TEST_F(SceneTools, MovesAndClocksReportWhenTheyAreDone) {
    engine::Node* spark = Put("spark", {});
    // The move is not yet over after 0.4 s but is after 0.6 s, so the 2 can't be a duration in
    // seconds.
    Move::MoveTo::LetGo(spark, {}, {10, 0, 0}, 2, Say("there"));
    auto* clock = Put("clock", {})->Add<probe::Timer>();
    // The clock starts 2 s before its first full minute, so the test needs seconds instead of a
    // minute to see the tick.
    clock->Sec = 58;
    clock->FixMin = 1;
    clock->OnTick.Add(Say("a minute"));
    bench.Run(0.4);
    EXPECT_EQ(said, "");
    bench.Run(0.2);
    EXPECT_EQ(said, "there ");
    EXPECT_NEAR(spark->GetPosition().x, 10, 0.4f);
    bench.Run(5);
    EXPECT_EQ(said, "there a minute ");
}

TEST_F(SceneTools, EffectsCanBeSwitchedOnPCsAndAreRemovedOnPhones) {
    auto& device = ZarnikSetting::Instance().DeviceType;
    // The device type is shared by the whole program, so it is put back at the end. The checks are
    // EXPECT and not ASSERT, because an early return would skip that.
    const DeviceType before = device;
    engine::Node *eye = Put("eye", {}), *haze = Put("haze", {});
    auto* effects = eye->Add<RenderPackage>();
    effects->Effects.emplace_back(haze);
    device = DeviceType::PC;
    effects->Enable(false);
    EXPECT_FALSE(haze->IsActive());
    effects->Enable(true);
    EXPECT_TRUE(haze->IsActive());
    device = DeviceType::Mobile;
    effects->Enable(true);
    // On a phone the node is destroyed even by Enable(true). It is looked up by name, as the
    // pointer is no longer valid.
    EXPECT_FALSE(engine::FindNode("haze"));
    device = before;
}

}  // namespace
