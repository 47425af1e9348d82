/*
 * Follows nodes and behaviours from creation to removal, with hooks writing into a shared story
 * that Told() returns for comparison. Destroying something empties its references at once, but the
 * object itself stays until a later point of the frame, so calls already posted can still reach
 * it. Further tests cover delayed ends, the change of scenes with kept nodes, and how places
 * survive a new parent.
 */
#include <gmock/gmock.h>

#include "engine/Bench.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/files/Assets.h"
#include "Story.h"

namespace {

using namespace engine;

struct Teller : Behaviour {
    std::string label = "?";
    void Wake() override { story += "wake "; }
    void Enabled() override { story += "enabled "; }
    void Disabled() override { story += "disabled "; }
    void Start() override {
        // Telling the label here shows whether the creator had set it before the start.
        story += "start:" + label + " ";
        Run(Wait());
    }
    void Step() override { story += "step "; }
    void Removed() override {
        story += "removed ";
        Later(this, "OnClose");  // too late: the behaviour is gone by then
    }
    void OnClose() { story += "close:" + label + " "; }
    Routine Wait() {
        co_await Seconds(0.35);
        story += "waited ";
    }
    // The field can be set by an attribute in a prefab, and OnClose can be posted by its name.
    FIELDS_AFTER(Behaviour, label);
    CALLS(OnClose);
};

struct LifeCycle : testing::Test {
    // The bench is a member and so already built here; this drops whatever was told until then.
    LifeCycle() { Told(); }
    Bench bench;
};

TEST_F(LifeCycle, WakeComesBeforeTheCreatorsFieldsAndStartAfterThem) {
    Node* n = CreateNode("page");
    auto* t = n->Add<Teller>();
    t->label = "a";
    EXPECT_EQ(Told(), "wake enabled ");
    bench.Frame(0.1);
    EXPECT_EQ(Told(), "start:a step ");
    n->SetActive(false);  // its routine ends for good
    // 0.5 s is more than the routine's 0.35 s, so "waited" would show up here if hiding had only
    // paused it.
    bench.Run(0.5, 0.1);
    EXPECT_EQ(Told(), "disabled ");
    n->SetActive(true);
    // Showing the node again brings "enabled" but no second "start", and so no new routine.
    bench.Frame(0.1);
    EXPECT_EQ(Told(), "enabled step ");
    t->SetEnabled(false);
    bench.Frame(0.1);
    t->SetEnabled(true);
    EXPECT_EQ(Told(), "disabled enabled ");
}

TEST_F(LifeCycle, AnInactiveBehaviourWakesWhenItIsShown) {
    Node* page = CreateNode("page");
    // Hidden before the behaviour is added, so even the wake is put off until the page is shown.
    page->SetActive(false);
    auto* t = CreateNode("cell", page)->Add<Teller>();
    t->label = "late";
    bench.Frame(0.1);
    EXPECT_EQ(Told(), "");
    page->SetActive(true);
    bench.Frame(0.1);
    EXPECT_EQ(Told(), "wake enabled start:late step ");
    t->SetEnabled(false);  // only its steps stop, the routine goes on
    bench.Run(0.4, 0.1);
    EXPECT_EQ(Told(), "disabled waited ");
}

TEST_F(LifeCycle, ReferencesToADestroyedNodeAreEmptyButItsPendingCallsStillRun) {
    for (const bool isWhole : {true, false}) {  // the node with all below it, or one behaviour
        Node* n = CreateNode("page", CreateNode("root"));
        Ref<Teller> t = n->Add<Teller>();
        t->label = "x";
        bench.Frame(0.1);
        Told();
        // Posted before the destruction, so the call still runs in the next frame, ahead of
        // "disabled" and "removed".
        Later(t.Get(), "OnClose");
        if (isWhole) Destroy(n->GetParent());
        else Destroy(t.Get());
        // From here until the next frame the reference counts as empty and throws on use, yet
        // Peek() still reaches the object and IsLeaving() tells this state from a reference to
        // nothing.
        EXPECT_FALSE(t);
        EXPECT_EQ(t, nullptr);
        EXPECT_TRUE(t.IsLeaving());
        EXPECT_EQ(t.Peek()->label, "x");
        EXPECT_EQ(FindFirst<Teller>(), nullptr);
        // Destroying only the behaviour leaves its node in place.
        EXPECT_EQ(FindNode("page"), isWhole ? nullptr : n);
        EXPECT_THROW(t->OnClose(), std::logic_error);
        bench.Frame(0.1);
        EXPECT_EQ(Told(), "close:x disabled removed ");
        EXPECT_EQ(t.Peek(), nullptr);
        EXPECT_FALSE(t.IsLeaving());
        if (!isWhole) Destroy(n->GetParent());
    }
}

TEST_F(LifeCycle, RemovedNodesAreStillLeavingWhenTheFrameEnds) {
    // Static because the frame work added below outlives this test; the reference is cleared at
    // the end for the same reason.
    static Ref<Node> bubble;
    static std::string seen;
    AddFrameWork(Phase::frameEnd, +[] { seen += bubble.Peek() ? "there " : bubble.IsLeaving() ? "leaving " : "gone "; });
    bubble = CreateNode("bubble");
    Later(CreateNode("tap")->Add<Teller>(), [] { Destroy(bubble); });
    seen.clear();
    bench.Frame();
    // Should the old reference find this new node by mistake, the second frame would add "there".
    CreateNode("next");
    bench.Frame();
    EXPECT_EQ(seen, "leaving gone ");
    bubble = nullptr;
}

TEST_F(LifeCycle, NodesPutBelowADestroyedNodeGoWithIt) {
    Node* page = CreateNode("page");
    Destroy(page);
    const Ref<Node> made = CreateNode("made", page), moved = CreateNode("moved");
    const Ref<Teller> added = page->Add<Teller>();
    // This node was alive until now; the new parent alone makes it leave.
    moved->SetParent(page);
    EXPECT_FALSE(made || moved || added);
    bench.Run(0.3, 0.1);
    EXPECT_EQ(Told(), "");
    EXPECT_TRUE(GetRootNodes().empty());
}

TEST_F(LifeCycle, ADelayedEndCountsGameTimeAlsoWhileHidden) {
    Ref<Node> n = CreateNode("effect");
    n->SetActive(false);
    DestroyAfter(n.Get(), 0.25);
    SetSpeed(0.5);
    // At half speed 0.4 s count as 0.2 s of game time, short of 0.25; the next 0.2 s bring it to
    // 0.3.
    bench.Run(0.4, 0.1);
    EXPECT_TRUE(n);
    bench.Run(0.2, 0.1);
    EXPECT_FALSE(n);
}

TEST_F(LifeCycle, ASceneReplacesAllThatIsNotKept) {
    AddBehaviourKinds<Teller>();
    core::WriteFile(bench.GetFolder() / "assets/menu.prefab",
                    "<Node name='menu world'><Teller name='first' label='1'/><Teller name='second' label='2'/></Node>");
    core::WriteFile(bench.GetFolder() / "assets/broken.prefab", "<Nod name='menu world'/>");
    AddAssetFolder(bench.GetFolder() / "assets");
    AddScene("menu", "menu");
    AddScene("broken", "broken");

    Ref<Node> old = CreateNode("old"), service = CreateNode("service", old.Get());
    auto* kept = service->Add<Teller>();
    // The service lies below a node that is not kept, yet must survive it.
    Keep(service.Get());
    bench.Frame(0.1);
    Told();
    SetSpeed(0);
    LoadScene("broken");
    // Scenes can be loaded by name or by index; 0 is the first one added, "menu".
    LoadScene(0);  // the later call counts
    EXPECT_TRUE(old) << "the caller goes on with live nodes";
    bench.Frame(0.1);
    EXPECT_FALSE(old);
    EXPECT_EQ(GetSpeed(), 1);
    EXPECT_EQ(GetSceneName(), "menu");
    // Two new behaviours wake and start, but three step: the kept one goes on without waking
    // again.
    EXPECT_EQ(Told(), "wake enabled wake enabled start:1 start:2 step step step ");
    bench.Run(0.4, 0.1);
    EXPECT_THAT(Told(), testing::HasSubstr("waited")) << "routines of what is kept go on";
    EXPECT_EQ(service->Get<Teller>(), kept);

    LoadScene("broken");
    bench.Frame(0.1);
    EXPECT_TRUE(FindNode("menu world")) << "a faulty scene is refused, the old one stays";
    EXPECT_THAT(bench.TakeLog(), testing::HasSubstr("broken.prefab:1:2: menu world: there is no behaviour named Nod"));
    // Undoes the asset setup so that later tests do not find these files.
    RemoveAssetSources();
    UnloadResources();
}

TEST(Places, ANewParentKeepsThePlaceUnderTurnedAndScaledParents) {
    Bench bench;
    struct Case {
        Vec3 euler, forward;
    };
    // Forward is where the local z axis points after the turn: {30, 40, 50} gives (sin 40 cos 30,
    // -sin 30, cos 40 cos 30), and the roll has no part in it. Pitches of 90 and 270 look straight
    // down and up, where yaw and roll turn about the same axis, so the angles are hardest to get
    // back.
    for (const Case& c :
         {Case{{0, 90, 0}, {1, 0, 0}}, Case{{90, 40, 0}, {0, -1, 0}}, Case{{270, 300, 0}, {0, 1, 0}}, Case{{0, 0, 90}, {0, 0, 1}},
          Case{{30, 40, 50}, {0.5567f, -0.5f, 0.6634f}}, Case{{350, 180, 0}, {0, 0.1736f, -0.9848f}}}) {
        Node *a = CreateNode("a"), *b = CreateNode("b");
        a->SetPosition({1, 2, 3});
        a->SetEuler(c.euler);
        a->SetLocalScale({2, 2, 2});
        b->SetPosition({5, 0, 0});
        b->SetEuler(c.euler);
        // By default the place in the world is kept, so the parent's shift, turn and scale of 2
        // must all be undone in the local values.
        b->SetParent(a);
        EXPECT_LT(Distance(b->GetRotation() * Vec3{0, 0, 1}, c.forward), 1e-3f);
        EXPECT_LT(Distance(b->GetPosition(), {5, 0, 0}), 1e-4f);
        EXPECT_LT(Distance(b->GetEuler(), c.euler), 1e-2f);
        EXPECT_LT(Distance(b->GetScale(), {1, 1, 1}), 1e-4f);
        EXPECT_LT(Distance(a->ToLocal(a->ToWorld({1, 2, 3})), {1, 2, 3}), 1e-4f);
        b->LookAt({5, 0, 10});
        EXPECT_LT(Distance(b->GetRotation() * Vec3{0, 0, 1}, {0, 0, 1}), 1e-4f);
        b->LookAt(b->GetPosition());
        EXPECT_LT(Distance(b->GetRotation() * Vec3{0, 0, 1}, {0, 0, 1}), 1e-4f) << "no direction, no turn";
        // With false the place is not kept: the node lands at the origin instead of staying at (5,
        // 0, 0).
        b->SetParent(nullptr, false);
        EXPECT_EQ(b->GetPosition(), Vec3{});
    }
}

}  // namespace
