// The registry: effects appear where they should, and disappear again.
#include <gtest/gtest.h>

#include "gamedata/CatalogueBench.h"
#include "gamedata/store/Store.h"

namespace {

using Part = StoreAnimation::avatarbody;
using Place = StoreAnimation::StepData::spwanType;

// The fixture owns the templates and hands out only raw pointers to them. As a derived-class
// member, the list goes before the bench in the base class does, so nothing may create an effect
// from it after the test body.
class TheStore : public testing::Test, protected CatalogueBench {
protected:
    // Each template is a single node with the given name, so an effect made from it can later be
    // found by that name, as FindNode("dust") does.
    StoreObject Named(const char* name) {
        templates.push_back(engine::ReadTemplate(name, std::string("<Node name=\"") + name + "\"/>"));
        return {engine::Asset<engine::Template>(templates.back().get())};
    }
    // Held through unique_ptr so that a template keeps its address when the vector grows; the
    // assets returned earlier still point at it.
    std::vector<std::unique_ptr<engine::Template>> templates;
};

// A duration of 1 must end an effect within 1.1 seconds, while 0 means that it stays. The scaled
// body tells the ways of creation apart: the pooled effect keeps a scale of 1, the drawn one shows
// the body's 2.
TEST_F(TheStore, MakesEffectsForSomeTime) {
    const StoreObject spark = Named("spark");
    engine::Node* body = engine::CreateNode("body");
    body->SetPosition({1, 2, 3});
    body->SetLocalScale({2, 2, 2});
    engine::Ref<engine::Node> pooled = spark.PoolEffectAt(body, 1), drawn = spark.DrawEffect(body, 1), kept = spark.DrawEffectAt(body, 0);
    EXPECT_EQ(pooled->GetPosition(), body->GetPosition());
    EXPECT_EQ(pooled->GetScale().x, 1);
    EXPECT_EQ(drawn->GetScale().x, 2);
    EXPECT_EQ(kept->GetParent(), body);
    bench.Run(1.1);
    EXPECT_FALSE(pooled || drawn);
    EXPECT_TRUE(kept);
    // A StoreObject without a template answers with null instead of failing, so callers may pass
    // on entries that have no effect.
    EXPECT_EQ(StoreObject().CreatedAt(body), nullptr);
    EXPECT_EQ(StoreObject().PoolEffectAt(body, 1), nullptr);
}

struct Dancer : StoreAnimation::Figure {
    // The order of declaration matters: avatar is created under node, so node must be initialised
    // first.
    engine::Node *node = engine::CreateNode("dancer"), *avatar = engine::CreateNode("avatar", node), *block = nullptr, *target = nullptr;
    std::map<Part, engine::Node*> parts;
    bool hidden = false;

    Dancer() {
        // Each part sits at a height equal to its enumerator's value, so the height of an effect
        // tells which part it was placed at.
        for (const auto& [name, value] : core::Enumerators<Part>()) {
            engine::Node* part = parts[Part(value)] = engine::CreateNode(std::string(name), avatar);
            part->SetLocalPosition({0, float(value), 0});
        }
    }
    engine::Node* GetNode() const override { return node; }
    engine::Node* Avatar() const override { return avatar; }
    engine::Node* Body(Part part) const override { return parts.at(part); }
    // Being in a match is nothing but having a block, so a test switches to a match by setting
    // that pointer.
    bool isInMatch() const override { return block; }
    bool isHidden() const override { return hidden; }
    engine::Node* TargetBlock() const override { return target; }
    engine::Node* Block() const override { return block; }
};

TEST_F(TheStore, ShowsStepsWhereTheyBelong) {
    // The parent is given by name, and no name means that the effect hangs under nothing. The last
    // column is the world height expected in a match.
    const struct { Place place; Part part; const char* inMenu; const char* inMatch; float height; } cases[] = {
        {Place::targetBlock, Part::f_head, "dancer", "target", 0},   {Place::blockstay, Part::f_head, "dancer", "block", 0},
        {Place::originposition, Part::f_head, "", "", 6},            {Place::parentBody, Part::f_head, "f_head", "f_head", 2},
        {Place::parentBody, Part::f_root, "avatar", "f_root", 8},    {Place::parentRotate, Part::f_head, "avatar", "f_rotate", 2},
    };
    for (const auto& c : cases)
        for (const bool isMatch : {false, true}) {
            SCOPED_TRACE(std::string(core::NameOf(c.place)) + (isMatch ? " in a match" : " in a menu"));
            Dancer dancer;
            if (isMatch) {
                dancer.block = engine::CreateNode("block");
                dancer.target = engine::CreateNode("target");
            }
            const StoreAnimation::ChatacterStep set{"fox", {}, {{"slam", {}, Named("dust"), c.place, c.part}}, {}};
            Store::Animation().Event(&set, dancer, "slam");
            const engine::Ref<engine::Node> dust = engine::FindNode("dust");
            ASSERT_TRUE(dust);
            EXPECT_EQ(dust->GetParent() ? dust->GetParent()->name : "", isMatch ? c.inMatch : c.inMenu);
            EXPECT_EQ(dust->GetPosition().y, isMatch ? c.height : dust->GetPosition().y);
            bench.Run(4.1);
            EXPECT_FALSE(dust);

            // The figure stays hidden for all three calls: a known step, an unknown one and no set
            // at all. None may leave an effect behind.
            dancer.hidden = true;
            Store::Animation().Event(&set, dancer, "slam");
            Store::Animation().Event(&set, dancer, "unknown");
            Store::Animation().Event(nullptr, dancer, "slam");
            EXPECT_EQ(engine::FindNode("dust"), nullptr);
            // Dancer has no destructor, so its nodes would outlive it and stay in the scene for
            // the next round.
            engine::Destroy(dancer.node);
        }
}

TEST_F(TheStore, HasAPlaceholderForWhatIsNotAuthored) {
    using Style = StoreArena::VisualDisplayStyle;
    const auto find = [](MapTerrain terrain, Style::VisualBlockDisplayStyleType type) {
        return Store::Arena().FindVisualBlockData(terrain, type);
    };
    EXPECT_EQ(find(MapTerrain::snowfield, Style::VisualBlockDisplayStyleType::Water)->Name, "water");
    EXPECT_EQ(find(MapTerrain::none, Style::VisualBlockDisplayStyleType::Grass),
              find(MapTerrain::greenfield, Style::VisualBlockDisplayStyleType::Grass));
    EXPECT_TRUE(Store::Animation().Find("cha_0"));
    EXPECT_EQ(Store::Action().Find("nothing"), nullptr);
}

}  // namespace
