/*
 * Checks the behaviours that turn, tip or move a node after something else: a target, a point on a
 * way, other nodes being shown, or the pointer. Each test puts bare nodes into the bench's scene,
 * sets the fields a template would set and compares the transform. Direct calls are checked at
 * once, while behaviours that follow need frames to run first.
 */
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/follow/FollowTransform.h"
#include "arena/follow/ParallaxObj.h"
#include "arena/follow/RotaionManager.h"
#include "arena/follow/RotateLookAt.h"

namespace {

using engine::Vec2;
using engine::Vec3;

class Followers : public testing::Test, protected ArenaBench {};

TEST_F(Followers, TurnTowardsANodeAndKeepWhatIsLocked) {
    auto* look = Put("turret", {})->Add<RotateLookAt>();
    look->LockX = look->LockZ = true;
    engine::Node* target = Put("target", {5, 3, 0});
    // The target lies at +x, which is a yaw of 90, and 3 higher. With X and Z locked that height
    // must not tip the turret.
    look->LootAtTo(target);
    EXPECT_NEAR(look->GetNode()->GetEuler().y, 90, 0.1f);
    EXPECT_NEAR(look->GetNode()->GetEuler().x, 0, 0.1f) << "it stays upright";
    // A node has no direction to itself, so the turret has to keep its 90 degrees.
    look->LootAtTo(look->GetNode());
    EXPECT_NEAR(look->GetNode()->GetEuler().y, 90, 0.1f);
    target->SetPosition({0, 0, -5});
    look->Target = target;
    bench.Run(3);
    EXPECT_NEAR(look->GetNode()->GetEuler().y, 180, 1);
}

TEST_F(Followers, TipOverAlongTheirWay) {
    // The pitch goes from 10 to 50 along the way from x 0 to 4: halfway, at 2, it is 10 + 0.5 * 40
    // = 30. The height of 7 has no influence.
    for (const auto& [x, pitch] : {std::pair{0.f, 10.f}, {2.f, 30.f}, {4.f, 50.f}})
        EXPECT_NEAR(RotaionManager::OnWay({}, {4, 0, 0}, {x, 7, 0}, 10, 50).Euler().x, pitch, 0.01f);
}

TEST_F(Followers, MoveAsideWhileSomethingIsShown) {
    engine::Node *marker = Put("marker", {1, 0, 0}), *list = Put("list", {}), *other = Put("other", {});
    list->SetActive(false);
    other->SetActive(false);
    auto* follow = marker->Add<FollowTransform>();
    follow->Destination = {{.transform = list, .position = {5, 0, 0}}, {.transform = other, .position = {9, 0, 0}}};
    const auto x = [&] {
        bench.Frame();
        bench.Frame();
        return marker->GetLocalPosition().x;
    };
    EXPECT_EQ(x(), 1);
    list->SetActive(true);
    EXPECT_EQ(x(), 5);
    other->SetActive(true);
    EXPECT_EQ(x(), 5) << "it has its place already";
    list->SetActive(false);
    // The place of the list is given up only when the list hides. The other node is still shown,
    // so its 9 comes next, and with neither shown the marker returns to its own 1.
    EXPECT_EQ(x(), 9);
    other->SetActive(false);
    EXPECT_EQ(x(), 1);
}

TEST_F(Followers, LayersGoWithThePointer) {
    auto* root = Put("root", {})->Add<ParallaxRoot>();
    engine::Node* layer = Put("layer", {1, 2, 3}, root->GetNode());
    layer->Add<ParallaxObj>()->range = 2;
    // The layer moves by its range of 2 around its own x of 1: the left edge gives 1 - 2 = -1, the
    // middle 1 and the right edge 1 + 2 = 3.
    for (const auto& [pixel, x] : {std::pair{0.f, -1.f}, {640.f, 1.f}, {1280.f, 3.f}}) {
        bench.Point(Vec2{pixel, 100});
        bench.Run(6);
        EXPECT_NEAR(layer->GetLocalPosition().x, x, 0.01f);
    }
}

}  // namespace
