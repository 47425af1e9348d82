/*
 * Checks the life of pages: opening, replacing a namesake, hiding, fading, stacking in layers and
 * saving on close. Most tests open a small page whose hooks append to one shared text, then
 * compare that text. The hooks run in a later frame than the call that opens the page, so a topic
 * set right after opening is seen by them, and the text is taken only after a frame has run.
 */
#include "ui/Page.h"

#include "TestScreen.h"
#include "engine/Time.h"
#include "player/Machine.h"

namespace {

using namespace engine;

// Notes which of its hooks run, with its topic at that time.
struct Diary : Page {
    // Static, because it has to outlive the pages that write their closing into it.
    static inline std::string story;
    std::string topic;
    void OnInit() override { story += "init:" + topic + ' '; }
    void OnClose() override { story += "close:" + topic + ' '; }
    void OnClick() override { story += "click:" + topic + ' '; }
};

struct Pages : TestScreen {
    // The kind has to be known before a template that names it is read, and the static story may
    // still hold words of the test before.
    Pages() {
        AddBehaviourKinds<Diary>();
        Diary::story.clear();
    }
    // Hides the Story of TestScreen. It runs one frame first, so that waiting hooks get their
    // turn, and leaves the story empty for the next check.
    std::string Story() {
        bench.Frame();
        return std::exchange(Diary::story, {});
    }
    // The root of the source must be a Diary: for anything else the cast gives null, and setting
    // the topic would fail.
    static Diary* Open(const Node* source, std::string topic, Page::OpenAmount amount = Page::OpenAmount::once) {
        auto* page = dynamic_cast<Diary*>(Page::Open(source, amount));
        page->topic = std::move(topic);
        return page;
    }
};

TEST_F(Pages, HooksFindWhatTheOpenerHasSetAndClosesArrive) {
    const Node* mail = Read(R"(<Diary name="mail"/>)");
    const Ref<Diary> first = Open(mail, "a");
    EXPECT_EQ(Story(), "init:a ");
    Open(mail, "b");
    EXPECT_FALSE(first) << "a second one of a name closes the first, and nobody sees it any more";
    EXPECT_EQ(Story(), "close:a init:b ");
    Page::currentPage->onClose();
    EXPECT_TRUE(Page::Pages.empty());
    EXPECT_EQ(Story(), "close:b ");
    Open(mail, "c")->onClose();
    EXPECT_EQ(Story(), "close:c ") << "closed in the frame that opened it, it doesn't begin any more";
}

TEST_F(Pages, APictureOfAClosedPageFadesWithoutWorking) {
    const Node* popup =
        Read(R"(<Diary name="popup" fadeTime="0.1"><Piece name="ok" size="300 100"><Button click="onClick"/></Piece></Diary>)");
    Diary* page = Open(popup, "p");
    bench.Frame();
    bench.Tap("ok");
    const Ref<Node> ok = page->GetNode()->FindBelow("ok");
    // With game time standing still, the fade of 0.1 s still has to end within the 0.2 s run
    // below.
    SetSpeed(0);
    page->onClose();
    // The closed page's button still exists while it fades, but it can't be found by name any
    // more.
    EXPECT_EQ(FindNode("ok"), nullptr);
    EXPECT_TRUE(ok);
    // Tapped by position, since the name finds nothing now. The story must hold just the one click
    // from before.
    bench.Tap(Vec2{640, 360});
    EXPECT_EQ(Story(), "init:p click:p close:p ");
    bench.Run(0.2);
    EXPECT_FALSE(ok);
}

TEST_F(Pages, OnlyTheLastNamesakeCloses) {
    const Node* mail = Read(R"(<Diary name="mail"/>)");
    Open(mail, "a", Page::OpenAmount::many);
    Open(mail, "b", Page::OpenAmount::many);
    // The default amount, once, closes a single namesake: b goes, a stays, and c joins it.
    Open(mail, "c");
    Story();
    std::string open;
    for (const auto& p : Page::Pages) open += dynamic_cast<Diary*>(p.Get())->topic;
    EXPECT_EQ(open, "ac");
}

TEST_F(Pages, AKeptPageIsHiddenAndComesBack) {
    const Node* menu = Read(R"(<Diary name="menu" isDontDestroyOnClose="true"/>)");
    const Node* mail = Read(R"(<Diary name="mail"/>)");
    Diary* first = Open(menu, "m");
    Open(mail, "x");
    first->onClose();
    EXPECT_FALSE(first->isPageActive());
    int opened = 0;
    first->AfterOpen.Add("count", [&] { ++opened; });
    // The same object comes back, and AfterOpen has run by the time Open returns, as no frame
    // passes before the count is checked.
    EXPECT_EQ(Open(menu, "again"), first);
    EXPECT_TRUE(first->isPageActive());
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(Page::Pages.size(), 2u);
    // Showing the kept page again doesn't make it the current one.
    EXPECT_EQ(dynamic_cast<Diary*>(Page::currentPage.Get())->topic, "x");
}

TEST_F(Pages, LayersAndRaisingPlaceThePanels) {
    const Node* popup = Read(R"(<Diary name="popup" pageLayer="Popup"><Panel name="list" depth="3"/></Diary>)");
    const auto depths = [](Page* p) {
        return std::pair(p->GetNode()->Get<Panel>()->depth, p->GetNode()->FindBelow("list")->Get<Panel>()->depth);
    };
    Diary* low = Open(popup, "1", Page::OpenAmount::many);
    Diary* high = Open(popup, "2", Page::OpenAmount::many);
    // The layer puts the page's own panel at 400, and the list keeps its distance of 3 above it.
    EXPECT_EQ(depths(low), std::pair(400, 403));
    // Raising lifts the page to 450 and leaves the other at 400.
    low->OnSendToTop();
    EXPECT_EQ(depths(low), std::pair(450, 453));
    EXPECT_EQ(depths(high), std::pair(400, 403));

    CreateNode("more", low->GetNode())->Add<Panel>()->depth = 7;
    // Takes in the panel added by code, 7 above the page's 400, and brings the raised page back to
    // 400.
    low->OnMergeNewPanelWithPage();
    EXPECT_EQ(depths(low), std::pair(400, 403)) << "the layer counts once";
    EXPECT_EQ(low->GetNode()->FindBelow("more")->Get<Panel>()->depth, 407);

    bench.TakeLog();
    // Three pages are open from here on, but with one hidden only two count towards the warning.
    // Showing it again makes three.
    high->onHide(true);
    Diary* third = Open(popup, "3", Page::OpenAmount::many);
    third->OnSendToTop();
    const std::string warning = "HAVE PAGES IN LAYER {Popup} MORE THAN 2!! ";
    EXPECT_THAT(bench.TakeLog(), testing::Not(testing::HasSubstr(warning))) << "one of them isn't seen";
    high->onHide(false);
    third->OnSendToTop();
    EXPECT_THAT(bench.TakeLog(), testing::HasSubstr(warning));
}

TEST_F(Pages, APageIsSilentInTheFrameOfItsOpeningAlsoWhileGameTimeStands) {
    SetSpeed(0);
    Diary* page = Open(Read(R"(<Diary name="mail"/>)"), "");
    EXPECT_TRUE(page->isMute());
    bench.Frame();
    EXPECT_FALSE(page->isMute());
}

TEST(PagesOfAPlayer, SaveWhatHasChangedWhenTheyClose) {
    const Server server;
    Machine(server).Sit([](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        StartUi();
        const auto page = ReadTemplate("page", "<Page name='mail'/>");
        Page::Open(page->GetRoot())->onClose();
        EXPECT_FALSE(Bucket::UserData::IsSaving()) << "nothing has changed";
        // Changed data is what makes the next closing start a save; the closing above had nothing
        // to write.
        seat.SetCoins(7);
        Page::Open(page->GetRoot())->onClose();
        EXPECT_TRUE(Bucket::UserData::IsSaving());
        EXPECT_TRUE(seat.WaitFor([] { return !Bucket::UserData::IsSaving(); }));
    });
}

TEST_F(Pages, AnythingButAPageIsRefused) {
    EXPECT_EQ(Page::Open(Read(R"(<Panel name="plain"/>)")), nullptr);
    EXPECT_EQ(Page::Open("pages/nowhere"), nullptr);
    EXPECT_THAT(bench.TakeLog(), testing::HasSubstr("there is no page pages/nowhere"));
}

}  // namespace
