/*
 * Builds flying and short-lived arena objects, lets simulated time pass and checks when and in
 * which order they report. Make turns XML text into an object and hooks its start and its
 * destruction; Hit supplies the callback for the goal. They write into one shared list of words,
 * so a single comparison shows both the order and a call too many or too few. An engine::Ref turns
 * false when its object is destroyed, which is how the tests see that something is gone.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/ArenaBench.h"
#include "arena/action/AirstrikeObj.h"
#include "arena/action/BoomerangObj.h"
#include "arena/action/BulletObj.h"
#include "arena/action/EffectObj.h"
#include "arena/action/StraightMissile.h"

namespace {

using testing::ElementsAre;

class ActionVisuals : public testing::Test, protected ArenaBench {
protected:
    template <class T>
    T* Make(const std::string& text, engine::Node* parent = nullptr) {
        // The fixture owns the parsed template, so it outlives this call and stays until the test
        // ends.
        templates.push_back(engine::ReadTemplate("action", text));
        auto* made = ActionObj::SpawnAction(templates.back()->GetRoot(), parent)->GetAs<T>();
        // The hook is added after the object was spawned and the tests still see "start", so the
        // start functions run later than SpawnAction.
        made->OnStartFunctions.Add("test", [this] { story.push_back("start"); });
        made->OnDesFunctions.Add("test", [this] { story.push_back("end"); });
        return made;
    }
    std::function<void()> Hit() {
        return [this] { story.push_back("hit"); };
    }
    std::vector<std::unique_ptr<engine::Template>> templates;
    std::vector<std::string> story;
    // The two are 4 units apart along x; the positions expected below are measured against that.
    engine::Node *from = Put("from", {0, 0, 0}), *target = Put("target", {4, 0, 0});
};

TEST_F(ActionVisuals, FliesAnArcToItsGoal) {
    engine::Node* hero = Put("hero", {0, 0, 0});
    int arrived = 0;
    const engine::Ref<Projectile> flight = Projectile::AddProjectile(hero, target, 1, 2, false, [&] { ++arrived; });
    float top = 0;
    for (int i = 0; i < 120; ++i) {
        bench.Frame();
        top = std::max(top, hero->GetPosition().y);
        // With t = x / 4 the height is 4 * 2 * t * (1 - t): 0 at both ends and 2 * 4 * 0.25 = 2 in
        // the middle, the top checked below.
        EXPECT_NEAR(hero->GetPosition().y, 4 * 2 * (hero->GetPosition().x / 4) * (1 - hero->GetPosition().x / 4), 0.001f);
    }
    EXPECT_NEAR(top, 2, 0.01f);
    EXPECT_NEAR(hero->GetPosition().x, 4, 0.1f);
    EXPECT_EQ(arrived, 1);
    EXPECT_FALSE(flight) << "it goes when it arrives";
}

TEST_F(ActionVisuals, AFlightThatBeginsAnewReportsOnlyTheLastGoal) {
    engine::Node* hero = Put("hero", {0, 0, 0});
    auto* flight = hero->Add<Projectile>();
    // The same projectile is launched three times, once from its own callback, so it must outlast
    // its arrivals.
    flight->isAutoDestory = false;
    std::vector<std::string> calls;
    flight->Letgo(target, [&] { calls.push_back("first"); });
    bench.Run(0.5);
    // Replaces a flight that is still under way; the callback of the first goal is dropped and not
    // called late.
    flight->Letgo(0, 0, 9, [&] {
        calls.push_back("second");
        flight->Letgo(target, [&] { calls.push_back("from the call"); });
    });
    bench.Run(0.5);
    flight->Pause(true);
    // The 3 seconds after the pause are enough for both flights, so 5 seconds would expose one
    // that flies on while paused.
    bench.Run(5);
    EXPECT_TRUE(calls.empty());
    flight->Pause(false);
    bench.Run(3);
    EXPECT_THAT(calls, ElementsAre("second", "from the call"));
}

TEST_F(ActionVisuals, EachKindStartsHitsAndEndsOnceAndIsGone) {
    const engine::Ref bullet = Make<BulletObj>(R"(<BulletObj name="bullet" isCalEndAngle="true"><Projectile m_speed="2"/></BulletObj>)");
    bullet->LockStartRotate(from, nullptr);
    bullet->Shoot(target, Hit());
    bench.Run(2);
    // The exchange empties the list, so the next kind starts from nothing.
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("start", "hit", "end"));
    EXPECT_FALSE(bullet);

    const engine::Ref missile = Make<StraightMissile>(R"(
        <StraightMissile name="missile" tweenPosition="missile"><TweenPosition enabled="false" onFinished="OnFinish"/></StraightMissile>)");
    missile->Init(from, target, Hit());
    bench.Run(0.3);
    EXPECT_NEAR(missile->GetNode()->GetPosition().x, 3, 0.3f);
    bench.Run(0.3);
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("start", "hit", "end"));
    EXPECT_FALSE(missile);

    const engine::Ref boomerang = Make<BoomerangObj>(R"(
        <BoomerangObj name="boomerang" tweenPosition="boomerang"><TweenPosition enabled="false" onFinished="OnFinish"/></BoomerangObj>)");
    boomerang->Init(from, target, Hit());
    bench.Run(0.6);
    EXPECT_THAT(story, ElementsAre("start")) << "it has to come back first";
    bench.Run(0.6);
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("start", "hit", "end"));
    EXPECT_FALSE(boomerang);

    const engine::Ref plane = Make<AirstrikeObj>(R"(
        <AirstrikeObj name="plane" tween="plane" isRandomPosition="true">
          <TweenPosition enabled="false" duration="0.2" onFinished="OnMoveFinish"/>
        </AirstrikeObj>)",
                                                 target);
    plane->onFinish = Hit();
    bench.Run(1);
    // Here the callback comes after the destruction, the reverse of the kinds above.
    EXPECT_THAT(std::exchange(story, {}), ElementsAre("start", "end", "hit"));
    EXPECT_FALSE(plane);

    const engine::Ref effect = Make<EffectObj>(R"(<EffectObj name="burst" waitingDisplay="0.5" waitingDestory="1"/>)");
    // 0.5 s of display and 1 s until destruction make 1.5 s: still there at 1.4, gone at 1.6.
    bench.Run(1.4);
    EXPECT_TRUE(effect);
    bench.Run(0.2);
    EXPECT_THAT(story, ElementsAre("start", "end"));
    EXPECT_FALSE(effect);
}

TEST_F(ActionVisuals, ABulletLeavesItsTrailWhereItEnds) {
    auto* bullet = Make<BulletObj>(R"(
        <BulletObj name="bullet" t_tail="tail" EndDesTime="1"><Projectile m_speed="5"/><Node name="tail"/></BulletObj>)");
    // Taken before the shot, because the bullet can't be asked for its tail once it has ended.
    const engine::Ref<engine::Node> tail = bullet->t_tail;
    bullet->Shoot(target, {});
    bench.Run(0.5);
    ASSERT_TRUE(tail);
    // The tail was detached from the bullet, or it would have gone with it; it then goes by itself
    // within the next second.
    EXPECT_EQ(tail->GetParent(), nullptr);
    bench.Run(1);
    EXPECT_FALSE(tail);
}

}  // namespace
