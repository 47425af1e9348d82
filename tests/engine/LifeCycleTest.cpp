#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace {

using namespace engine;

std::string story;  // what the behaviours below were told, in order

struct Teller : Behaviour {
    std::string label = "?";
    void Wake() override { story += "wake "; }
    void Enabled() override { story += "enabled "; }
    void Disabled() override { story += "disabled "; }
    void Start() override { story += "start:" + label + " "; }
    void Step() override { story += "step "; }
    void Removed() override {
        story += "removed ";
        Later(this, "OnClose");  // too late: nobody is there any more
    }
    void OnClose() { story += "close:" + label + " "; }
    CALLS(OnClose);
};

std::string Told() { return std::exchange(story, {}); }

TEST(LifeCycle, WakeComesBeforeTheCreatorsFieldsAndStartAfterThem) {
    Node* n = CreateNode("page");
    auto* t = n->Add<Teller>();
    t->label = "a";
    EXPECT_EQ(Told(), "wake enabled ");
    RunFrame(0.1);
    EXPECT_EQ(Told(), "start:a step ");
    n->SetActive(false);
    RunFrame(0.1);
    EXPECT_EQ(Told(), "disabled ");
    n->SetActive(true);
    RunFrame(0.1);
    EXPECT_EQ(Told(), "enabled step ");
    Destroy(n);
}

TEST(LifeCycle, ADestroyedNodeReadsNoneAtOnceAndStillHearsItsClose) {
    Node* n = CreateNode("page");
    Ref<Teller> t = n->Add<Teller>();
    t->label = "x";
    RunFrame(0.1);
    Told();
    Later(t.Get(), "OnClose");
    Destroy(n);
    EXPECT_FALSE(t);
    EXPECT_EQ(t, nullptr);
    EXPECT_TRUE(t.IsLeaving());
    EXPECT_EQ(t.Peek()->label, "x");
    EXPECT_EQ(FindNode("page"), nullptr);
    EXPECT_THROW(t->OnClose(), std::logic_error);
    RunFrame(0.1);
    EXPECT_EQ(Told(), "close:x disabled removed ");
    EXPECT_EQ(t.Peek(), nullptr);
}

struct Waiter : Behaviour {
    bool isReady = false;
    Routine Tale() {
        story += "a ";
        co_await NextFrame();
        story += "b ";
        co_await Seconds(0.2);
        story += "c ";
        co_await Until([this] { return isReady; });
        story += "d ";
        co_await FrameEnd();
        story += "e ";
    }
    Routine HidesItself() {
        co_await NextFrame();
        GetNode()->SetActive(false);
        story += "rest ";
        co_await NextFrame();
        story += "NEVER ";
    }
};

TEST(Routines, ResumeInTheFrameTheirWaitAsksFor) {
    auto* w = CreateNode("host")->Add<Waiter>();
    const Running r = w->Run(w->Tale());
    const char* expected[] = {"b ", "", "c ", "", "d ", "e "};
    EXPECT_EQ(Told(), "a ");
    for (int i = 0; i < 6; ++i) {
        if (i == 4) w->isReady = true;
        RunFrame(0.1);
        EXPECT_EQ(Told(), expected[i]) << i;
    }
    EXPECT_FALSE(r);
    const Running hidden = w->Run(w->HidesItself());
    RunFrame(0.1);
    w->GetNode()->SetActive(true);
    RunFrame(0.1);
    EXPECT_EQ(Told(), "rest ");
    EXPECT_FALSE(hidden);
    Destroy(w->GetNode());
}

TEST(Places, ANewParentKeepsThePlaceUnderTurnedAndScaledParents) {
    Node* a = CreateNode("a");
    a->SetPosition({1, 2, 3});
    a->SetEuler({0, 90, 0});
    a->SetLocalScale({2, 2, 2});
    Node* b = CreateNode("b");
    b->SetPosition({5, 0, 0});
    b->SetEuler({30, 40, 50});
    b->SetParent(a);
    EXPECT_LT(Distance(b->GetPosition(), {5, 0, 0}), 1e-4f);
    EXPECT_LT(Distance(b->GetEuler(), {30, 40, 50}), 1e-2f);
    EXPECT_LT(Distance(b->GetScale(), {1, 1, 1}), 1e-4f);
    a->LookAt({1, 2, 10});
    EXPECT_LT(Distance(a->GetRotation() * Vec3{0, 0, 1}, {0, 0, 1}), 1e-5f);
    EXPECT_LT(Distance(a->ToLocal(a->ToWorld({1, 2, 3})), {1, 2, 3}), 1e-4f);
    Destroy(a);
}

TEST(Scenes, ALoadKeepsWhatIsKeptAndResetsTheSpeed) {
    AddScene("menu", [] { CreateNode("menu world"); });
    Ref<Node> old = CreateNode("old"), kept = CreateNode("service");
    Keep(kept.Get());
    SetSpeed(0);
    LoadScene("menu");
    EXPECT_TRUE(old);
    RunFrame(0.1);
    EXPECT_FALSE(old);
    EXPECT_TRUE(kept);
    EXPECT_TRUE(FindNode("menu world"));
    EXPECT_EQ(GetSpeed(), 1);
    EXPECT_EQ(GetSceneName(), "menu");
}

}  // namespace
