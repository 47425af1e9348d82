/*
 * Uses the interface as a player does, with taps, drags, keys and typed text, and checks what is
 * clicked, laid out, scrolled, written or drawn. The fixture Interface makes a root, opens pages
 * from templates and notes the name of each clicked button in taps; List, Drawn and Kit add a
 * scrolling list, a look at the draw items and the assets in content/. Input and time pass through
 * the Bench, and most effects show only after a frame, so tests run frames before they look.
 * Places in a page count from the middle of the screen with y upwards, so the origin is the
 * pointer position (640, 360).
 */
#include <gtest/gtest.h>

#include "engine/Bench.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Anchor.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ButtonFeel.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextEntry.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Typewriter.h"
#include "engine/widgets/inside/Focus.h"
#include "engine/widgets/inside/PanelPainter.h"
#include "engine/widgets/inside/Pick.h"
#include "ProjectPaths.h"

namespace {

using namespace engine;

// An interface of 1280x720 units, one for each pixel, with a page read from a template.
struct Interface : testing::Test {
    Bench bench;
    Node* root = CreateNode("interface");
    std::string taps;

    Interface() {
        root->Add<Root>()->height = 720;
    }
    Node* Open(std::string page) {
        static std::vector<std::unique_ptr<Template>> pages;  // their copies live as long as the test
        pages.push_back(ReadTemplate("page.prefab", std::move(page)));
        Node* n = Instantiate(pages.back().get());
        n->SetParent(root, false);
        // Only buttons that exist now are noted. List creates its rows later and therefore
        // connects them itself.
        for (Button* b : n->GetAllBelow<Button>(true)) b->click.Add([this, b] { taps += b->GetNode()->name + ' '; });
        // Gives the new page a few frames, so that a test finds it laid out and ready for input.
        bench.Run(0.05);
        return n;
    }
    // Empties the notes as it returns them, so each check sees only the clicks since the one
    // before.
    std::string Tapped() { return std::exchange(taps, {}); }
};

TEST_F(Interface, ATapReachesTheTopmostColliderThatCanBeSeen) {
    Node* page = Open(R"(
        <Panel name="page">
          <Piece name="low" size="200 100"><Button/></Piece>
          <Piece name="high" size="200 100" depth="1"><Button/></Piece>
          <Panel name="popup" depth="2" at="0 200"><Piece name="ok" size="200 100"><Button/></Piece></Panel>
        </Panel>)");
    // The tap goes to the place of low, which high covers completely: both have the same size and
    // centre, and high has the greater depth.
    bench.Tap("low");
    EXPECT_EQ(Tapped(), "high ");

    page->FindBelow("high")->Get<Button>()->isEnabled = false;
    bench.Tap("low");
    EXPECT_EQ(Tapped(), "") << "a disabled button swallows the tap";

    page->FindBelow("high")->SetActive(false);
    bench.Tap("low");
    EXPECT_EQ(Tapped(), "low ");

    Node* mask = CreateNode("mask", page->FindBelow("popup"));
    mask->Add<Widget>()->SetSize(2000, 2000);
    mask->Get<Widget>()->color.a = 0;
    // Where depths are equal, later siblings lie on top. The mask was added last, so without this
    // it would cover ok as well.
    mask->SetFirst();
    mask->Add<Collider>();
    bench.Tap("low");
    EXPECT_EQ(Tapped(), "") << "a clear widget masks what lies below it";
    bench.Tap("ok");
    EXPECT_EQ(Tapped(), "ok ");

    // The alpha of a panel differs from the colour of a widget: the mask took taps at colour alpha
    // 0, but under a panel of alpha 0 neither it nor ok does, and the tap falls through to low.
    page->FindBelow("popup")->Get<Panel>()->alpha = 0;
    bench.Tap("ok");
    bench.Tap("low");
    EXPECT_EQ(Tapped(), "low ") << "nothing below alpha 0 takes the pointer";

    Root::Get()->camera->SetEnabled(false);
    bench.Tap(Vec2{640, 360});
    EXPECT_EQ(Tapped(), "") << "nor what a switched-off camera draws";
}

TEST_F(Interface, TheWorldIsHitOnlyWhereNoInterfaceLies) {
    auto* camera = CreateNode("camera")->Add<Camera>();
    camera->isMain = true;
    struct Block : Behaviour, PointerHooks {
        int clicks = 0;
        void OnClick() override { ++clicks; }
    };
    Node* node = CreateNode("block");
    node->SetPosition({0, 0, 10});
    node->Add<Collider>()->shape = Collider::Shape::hexagon;
    auto* block = node->Add<Block>();
    bench.Tap("block");
    EXPECT_EQ(block->clicks, 1);
    // The piece lies in the middle of the screen, just where the camera sees the block, so the
    // same tap now has two possible targets and the interface must win.
    Node* page = Open(R"(<Panel name="page"><Piece name="over" size="200 100"><Button/></Piece></Panel>)");
    bench.Tap("block");
    EXPECT_EQ(block->clicks, 1);
    page->FindBelow("over")->SetActive(false);
    bench.Tap("block");
    EXPECT_EQ(block->clicks, 2);

    // The ray falls straight down onto the block. Its node is at y 0 and the hexagon reaches half
    // a unit up, so the hit lies at y 0.5.
    const Hit hit = PickAlong({0, 5, 10}, {0, -5, 10});
    EXPECT_EQ(hit.node, node);
    EXPECT_NEAR(hit.point.y, 0.5, 1e-5);
    // This ray ends at y 3, above the top of the block, so the pick stops at the end point and
    // does not run on. The next one covers the whole way, but its mask leaves the block out.
    EXPECT_FALSE(PickAlong({0, 5, 10}, {0, 3, 10}).node);
    EXPECT_FALSE(PickAlong({0, 5, 10}, {0, -5, 10}, 1 << 3).node);
}

TEST_F(Interface, AClippedWidgetTakesNoTap) {
    Open(R"(
        <Panel name="page" clipping="clip" clipRange="0 0 200 200">
          <Piece name="in" size="100 50"><Button/></Piece>
          <Piece name="out" size="100 50" at="0 300"><Button/></Piece>
        </Panel>)");
    // A clip range is a centre and a size, so this one spans -100 to 100 both ways. The button at
    // y 300 lies outside although it is active.
    bench.Tap("in");
    bench.Tap("out");
    EXPECT_EQ(Tapped(), "in ");
}

TEST_F(Interface, APanelThatIsKeptOverASceneLoadIsDrawnByTheNextRoot) {
    Node* page = Open(R"(<Panel name="curtain"><Piece name="stop" size="200 100" at="100 0"><Button/></Piece></Panel>)");
    // Without this the page would go with the old scene. It has to find the root of the next one,
    // with which it has had no contact so far.
    Keep(page);
    AddScene("next", [] { CreateNode("interface")->Add<Root>()->height = 720; });
    LoadScene("next");
    bench.Run(0.1);
    // 740 is the middle of the screen, 640, plus the offset of 100 that the button has in its
    // page.
    bench.Tap(Vec2{740, 360});
    EXPECT_EQ(Tapped(), "stop ");
}

TEST_F(Interface, EdgesAndAnchorsFollowTheirTargetsOnEveryScreen) {
    // An edge is a fraction of the target and an offset. On a screen 1280 wide the bar runs from 0
    // + 20 to 1280 - 20, which makes it 1240 wide. Its bottom is 10 above the lower edge, so with
    // a height of 60 its centre is 10 + 30 above it.
    Node* page = Open(R"(
        <Panel name="page">
          <Anchor name="corner" side="TopRight" pixelOffset="-40 -30"/>
          <Piece name="bar" size="10 60" left="0 20" right="1 -20" bottom="0 10"/>
          <Label name="text" overflow="grow" text="Hello" fontSize="40"/>
          <Piece name="bubble" left="0 -16" right="1 16" bottom="0 -8" top="1 8" anchorTarget="text"/>
        </Panel>)");
    const auto* bar = page->FindBelow("bar")->Get<Widget>();
    const auto* text = page->FindBelow("text")->Get<Label>();
    const auto* bubble = page->FindBelow("bubble")->Get<Widget>();
    // In the second screen 960 pixels hold 1280 units, so 720 pixels hold 960. In the third, 720
    // pixels still hold 720 units and the extra width is simply added.
    struct {
        Size pixels, units;
    } const screens[] = {
        {{1280, 720}, {1280, 720}}, {{960, 720}, {1280, 960}}, {{1680, 720}, {1680, 720}}};  // a narrow screen gets more height
    for (const auto& [pixels, screen] : screens) {
        bench.SetScreenSize(pixels.width, pixels.height);
        bench.Frame();
        const Vec3 corner = page->FindBelow("corner")->GetLocalPosition();
        EXPECT_EQ(corner.x, float(screen.width) / 2 - 40);
        EXPECT_EQ(corner.y, float(screen.height) / 2 - 30);
        EXPECT_EQ(bar->GetWidth(), screen.width - 40);
        EXPECT_EQ(bar->GetNode()->GetLocalPosition().y, -float(screen.height) / 2 + 10 + 30);
        // The bubble reaches 16 beyond the text on either side, which makes 32.
        EXPECT_EQ(bubble->GetWidth(), text->GetWidth() + 32);
    }
    const int before = bubble->GetWidth();
    // The label grows with its text, and the bubble has to follow within the same frame, whatever
    // the order in which the two are updated.
    page->FindBelow("text")->Get<Label>()->text = "Hello, everybody";
    bench.Frame();
    EXPECT_GT(bubble->GetWidth(), before);
}

TEST_F(Interface, WidgetsAnchoredOnceStayWhereTheFirstLayoutPutThem) {
    const Node* page = Open(R"(
        <Panel name="page">
          <Piece name="edge" size="10 10" right="1 -20" isAnchoredOnce="true"/>
          <Widget name="whole" left="0 0" right="1 0" bottom="0 0" top="1 0">
            <Anchor name="corner" side="TopRight" runsOnlyOnce="true"/></Widget>
        </Panel>)");
    const Node *edge = page->FindBelow("edge"), *corner = page->FindBelow("corner");
    // The first layout is made at 1280. At 1680 the edge would move to 840 - 25 = 815 if its
    // anchors ran again. The widget around the corner does grow, but the corner must not go with
    // it.
    for (const int width : {1280, 1680}) {
        bench.SetScreenSize(width, 720);
        bench.Frame();
        EXPECT_EQ(edge->GetLocalPosition().x, 640 - 20 - 5);
        EXPECT_EQ(corner->GetLocalPosition(), (Vec3{640, 360, 0}));
    }
}

TEST_F(Interface, ANewPivotLeavesTheRectangleWhereItIs) {
    auto* w = Open(R"(<Panel name="page"><Widget name="w" size="100 40" at="10 20"/></Panel>)")->FindBelow("w")->Get<Widget>();
    const Vec3 corner = w->GetPoint(Side::TopRight);
    // Each step starts from the pivot of the step before, so the changes add up. The node moves to
    // the new pivot, and the far corner shows whether the rectangle has moved with it by mistake.
    for (const Side side : {Side::BottomLeft, Side::Top, Side::Right, Side::Center}) {
        w->SetPivot(side);
        EXPECT_LT(Distance(w->GetPoint(Side::TopRight), corner), 1e-5f);
        EXPECT_LT(Distance(w->GetPoint(side), w->GetNode()->GetPosition()), 1e-5f);
    }
}

TEST(LooseWidgets, AcceptWritesAndShowNothing) {
    // Nothing here was added to a node, so there is no panel, root or sibling to be found. Writes
    // have to be kept and everything that would need a node has to be skipped.
    Image image;
    image.SetPivot(Side::Left);
    image.UseNativeSize();
    image.SetWidth(30);
    EXPECT_EQ(image.GetWidth(), 30);
    EXPECT_EQ(image.GetFinalAlpha(), 1);
    EXPECT_FALSE(image.UpdateAnchors());
    Label label;
    label.text = "nobody reads this";
    label.Measure();
    Button button;
    button.isEnabled = true;
    button.ApplyNow();
    button.Click();
    // Being enabled is not enough: a button without a node counts as disabled.
    EXPECT_EQ(button.GetState(), ButtonColor::State::disabled);
    Grid grid;
    grid.LayOut();
    Table table;
    table.LayOut();
    Slider slider;
    slider.SetValue(0.5f);
    slider.SetAlpha(0);
    EXPECT_EQ(slider.GetValue(), 0.5f);
    Panel panel;
    panel.alpha = 0.5f;
    panel.Refresh();
    EXPECT_EQ(panel.GetFinalAlpha(), 0.5f);
    EXPECT_EQ(panel.GetViewSize(), Vec2{});
    ScrollView view;
    view.ScrollToStart();
    view.SetBarValue(0, 1);
    view.SpringTo({1, 2});
    EXPECT_EQ(view.GetBarValue(), Vec2{});
}

TEST_F(Interface, AnImageKeepsTheAspectOfItsPicture) {
    Texture picture(200, 100);
    auto* image = Open(R"(<Panel name="page"><Image name="i"/></Panel>)")->FindBelow("i")->Get<Image>();
    image->texture = &picture;
    image->UseNativeSize();
    EXPECT_EQ(image->GetSize(), (Size{200, 100}));
    // The picture is twice as wide as high. By height, 33 gives a width of 66; by width, 51 gives
    // 25.5, which becomes 25.
    image->aspect = Widget::Aspect::byHeight;
    image->SetHeight(33);
    EXPECT_EQ(image->GetSize(), (Size{66, 33}));
    image->aspect = Widget::Aspect::byWidth;
    image->SetWidth(51);
    EXPECT_EQ(image->GetSize(), (Size{51, 25}));
}

TEST_F(Interface, AGridThatIsEmptiedAndFilledInOneCallIsLaidOutLikeAFreshOne) {
    Node* page = Open(R"(<Panel name="page"><Grid name="grid" cellWidth="100" cellHeight="50" maxPerLine="2" pivot="Top"/></Panel>)");
    auto* grid = page->FindBelow("grid")->Get<Grid>();
    const auto fill = [&] {
        // In the second round the three old cells are destroyed and three new ones created before
        // the layout, with no frame between. Old cells that still counted would push the new ones
        // into later places.
        for (Node* n : grid->GetNode()->GetChildren()) Destroy(n);
        for (int i = 0; i < 3; ++i) CreateNode(std::to_string(i), grid->GetNode());
        grid->LayOut();
    };
    for (int round = 0; round < 2; ++round) {
        fill();
        ASSERT_EQ(grid->GetNode()->GetChildCount(), 3u);
        // Two columns of 100 are centred around a pivot at the top, at -50 and 50. The third cell
        // starts the second line, one cell height of 50 further down.
        const Vec3 expected[] = {{-50, 0, 0}, {50, 0, 0}, {-50, -50, 0}};
        for (std::size_t i = 0; i < 3; ++i) EXPECT_EQ(grid->GetNode()->GetChild(i)->GetLocalPosition(), expected[i]) << i;
    }
}

TEST_F(Interface, AMarkedGridIsLaidOutEvenWhileItIsHidden) {
    Node* page =
        Open(R"(<Panel name="page"><Grid name="grid" cellWidth="100" active="false"><Node name="a"/><Node name="b"/></Grid></Panel>)");
    auto* grid = page->FindBelow("grid")->Get<Grid>();
    int times = 0;
    grid->laidOut = [&] { ++times; };
    // The grid is inactive, so the layout must not depend on an update of its own. Several frames
    // pass, but one mark gives one layout.
    grid->Mark();
    bench.Run(0.1);
    EXPECT_EQ(times, 1);
    EXPECT_EQ(page->FindBelow("b")->GetLocalPosition(), (Vec3{100, 0, 0}));
}

TEST_F(Interface, ATableGivesEachRowTheHeightOfItsContent) {
    Node* page = Open(R"(
        <Panel name="page"><Table name="table" padding="0 5">
          <Piece name="a" size="100 40"/><Piece name="b" size="60 100"/><Piece name="hidden" active="false"/><Piece name="c" size="80 20"/>
        </Table></Panel>)");
    const auto y = [&](const char* name) { return page->FindBelow(name)->GetLocalPosition().y; };
    // The padding adds 5 above and below each row. Row a is 40 + 10 = 50 high with its centre at
    // -25, b is 110 high and starts at -50, and c is 30 high and starts at -160. The hidden piece
    // takes no row, so the total is 190.
    EXPECT_EQ(y("a"), -25);
    EXPECT_EQ(y("b"), -50 - 55);
    EXPECT_EQ(y("c"), -160 - 15);
    EXPECT_EQ(page->FindBelow("table")->Get<Table>()->GetTotalSize(), (Vec2{100, 190}));
}

// Ten rows of 50 in a view of 200.
const char* list = R"(
    <Panel name="page">
      <Panel name="list" clipping="clip" clipRange="0 0 300 200">
        <ScrollView verticalBar="bar"/>
        <Grid name="rows" cellWidth="300" cellHeight="50" maxPerLine="1" pivot="Top" at="0 76"/>
      </Panel>
      <Piece name="bar" size="20 200" at="200 0"><Slider direction="down"/></Piece>
    </Panel>)";

// The view spans -100 to 100. The first row has its centre at 76 and is 48 high, so its top lies
// exactly at the upper edge of the view.
struct List : Interface {
    Node* page = Open(list);
    ScrollView* view = page->FindBelow("list")->Get<ScrollView>();
    Slider* bar = page->FindBelow("bar")->Get<Slider>();
    List() {
        Node* rows = page->FindBelow("rows");
        for (int i = 0; i < 10; ++i) {
            auto* row = CreateNode("row" + std::to_string(i), rows)->Add<Piece>();
            // Rows are 2 lower than their cells, so the content is 9 * 50 + 48 = 498 high and not
            // 500. The expected values in the tests below rest on this.
            row->SetSize(300, 48);
            row->GetNode()->Add<Button>()->click.Add([this, row] { taps += row->GetNode()->name + ' '; });
        }
        // The rows need their places before the view goes to its start, because the start depends
        // on where the content lies.
        rows->Get<Grid>()->LayOut();
        view->ScrollToStart();
    }
    // How far the list has moved up: 0 at the start, about 298 at the end.
    float Shift() const { return view->GetNode()->GetLocalPosition().y; }
};

TEST_F(List, BarPositionAndClipOffsetAgree) {
    EXPECT_EQ(Shift(), 0);
    int changes = 0;
    bar->change.Add([&] { ++changes; });
    // The bar shows which part of the content is visible, 200 of 498 or about 0.4.
    EXPECT_NEAR(bar->GetSize(), 200.f / 498, 0.01f);
    view->SetBarValue(0, 1);
    EXPECT_EQ(changes, 1) << "the change list runs for changes by code too";
    EXPECT_EQ(bar->GetValue(), 1);
    const float end = Shift();
    // 498 of content less 200 of view leaves 298 to scroll.
    EXPECT_NEAR(end, 298, 1);
    // Scrolling moves the node of the panel, so the clip area has to move the other way by the
    // same amount to stay in place on the screen.
    EXPECT_EQ(view->GetPanel()->clipOffset.y, -end);

    bar->SetValue(0.5f);
    EXPECT_NEAR(Shift(), 149, 1);
    EXPECT_EQ(view->GetPanel()->clipOffset.y, -Shift());
    view->ScrollToStart();
    EXPECT_EQ(view->GetBarValue().y, 0);

    Node* rows = page->FindBelow("rows");
    // Goes from the back, so the indices still to come stay valid. The three rows that remain are
    // 148 high and fit into 200.
    for (std::size_t i = rows->GetChildCount(); i > 3; --i) Destroy(rows->GetChild(i - 1));
    rows->Get<Grid>()->Mark();
    bench.Run(0.1);
    EXPECT_EQ(bar->GetAlpha(), 0) << "all can be seen";
}

TEST_F(List, AThrowMovesOnAndComesToRestAndIsNoClick) {
    std::string story;
    view->dragStarted = [&] { story += "start "; };
    view->stoppedMoving = [&] { story += "stop "; };
    // The drag begins on row3, at 360 + 76 - 150 = 286, and goes up by 174 in a tenth of a second.
    // The view is thus still fast when it is let go, and the button under the finger must not take
    // this for a click.
    bench.Drag("row3", Vec2{640, 460}, 0.1);
    const float released = Shift();
    EXPECT_GT(released, 40);
    EXPECT_EQ(Tapped(), "");
    bench.Run(4);
    // The view runs on by itself after the release, yet the story has one start and one stop for
    // the whole movement.
    EXPECT_GT(Shift(), released);
    EXPECT_EQ(story, "start stop ");

    // Pulls the content down by 400, more than the throw can have left above the view in most
    // cases, so the view has to spring back to its start.
    bench.Drag(Vec2{640, 440}, Vec2{640, 40}, 0.1);  // far beyond the start
    bench.Run(4);
    EXPECT_NEAR(view->GetBarValue().y, 0, 1e-3f);
    bench.Tap("row0");
    EXPECT_EQ(Tapped(), "row0 ");
}

TEST_F(List, CanBeScrolledAfterTheWindowHasLostTheFingerThatHeldIt) {
    bench.Press("row3");
    bench.Point(Vec2{640, 460});
    // Drops the held finger without a release. The view must not go on waiting for one, or it
    // would ignore the wheel.
    ResetInput();
    bench.Run(4);
    EXPECT_EQ(Tapped(), "");
    view->ScrollToStart();
    // The wheel acts on what lies under the pointer, so the pointer goes over the list first.
    bench.Point(Vec2{640, 360});
    PushInput({.kind = InputEvent::Kind::wheel, .amount = -1});
    bench.Run(1);
    EXPECT_GT(Shift(), 0);
}

TEST_F(List, TheKeyboardScrollsToWhatItFocuses) {
    // The first press only gives the focus to row0, so eight presses end on row7. That row starts
    // at 76 - 350 = -274, far below the lower edge of the view at -100, so it is visible only if
    // the view has followed.
    for (int i = 0; i < 8; ++i) bench.PressKey(Key::down);
    bench.Run(1);
    EXPECT_EQ(GetFocus()->name, "row7");
    EXPECT_TRUE(view->GetPanel()->IsVisibleAt(GetFocus()->GetPosition()));
    bench.PressKey(Key::enter);
    EXPECT_EQ(Tapped(), "row7 ");
}

TEST_F(Interface, ACarouselCentersTheChildThatIsNearest) {
    Node* page = Open(R"(
        <Panel name="page"><Panel name="cards" clipping="clip" clipRange="0 0 400 200"><ScrollView movement="horizontal"/>
          <CenterOnChild name="center"><Grid cellWidth="300"/>
            <Piece name="a" size="280 100"/><Piece name="b" size="280 100"/><Piece name="c" size="280 100"/>
          </CenterOnChild></Panel></Panel>)");
    auto* center = page->FindBelow("center")->Get<CenterOnChild>();
    std::string seen;
    center->onCenter.push_back([&](Node* n) { seen += n->name; });
    // The cards are 300 apart, so c has to travel 600 to the middle. The callback must name c
    // alone and not the cards that pass on the way.
    center->CenterOn(page->FindBelow("c"));
    bench.Run(2);
    EXPECT_EQ(seen, "c");
    EXPECT_NEAR(root->ToLocal(page->FindBelow("c")->GetPosition()).x, 0, 1);
}

TEST_F(Interface, KeysStayInsideThePopupThatLiesOnTop) {
    Open(R"(
        <Panel name="page"><Piece name="play" size="100 50" at="300 0"><Button key="enter"/></Piece>
          <Piece name="shop" size="100 50"><Button/></Piece>
          <Panel name="popup" depth="5"><Widget name="mask" size="3000 3000"><Collider/></Widget>
            <Piece name="no" size="100 50" at="-100 100" depth="1"><Button key="escape"/></Piece>
            <Piece name="yes" size="100 50" at="100 100" depth="1"><Button key="enter"/></Piece>
          </Panel></Panel>)");
    // Both play and yes listen to enter. The mask of the popup covers play, so yes gets the key.
    bench.PressKey(Key::enter);
    bench.PressKey(Key::escape);
    EXPECT_EQ(Tapped(), "yes no ");
    // Tab walks through the popup alone and wraps around: no, yes, no. It never stops at play or
    // shop below.
    for (int i = 0; i < 3; ++i) {
        bench.PressKey(Key::tab);
        bench.PressKey(Key::space);
    }
    EXPECT_EQ(Tapped(), "no yes no ");
}

// Also if it opens over the button that was pressed last, or over a text entry in use.
TEST_F(Interface, APopupTakesTheKeysFromWhatLiesBelowIt) {
    const Node* page = Open(R"(
        <Panel name="page"><Piece name="buy" size="100 50"><Button/></Piece>
          <Piece name="line" size="200 40" at="0 -100"><Label name="text" size="190 40"/><TextEntry/></Piece></Panel>)");
    const std::string popup = R"(
        <Panel name="popup" depth="5"><Widget name="mask" size="3000 3000"><Collider/></Widget>
          <Piece name="yes" size="100 50" at="100 100" depth="1"><Button key="enter"/></Piece></Panel>)";
    // Tab gives the focus to buy and enter presses it. The popup then opens while buy still has
    // the focus, and the next enter must go to yes.
    bench.PressKey(Key::tab);
    bench.PressKey(Key::enter);
    Node* question = Open(popup);
    bench.PressKey(Key::enter);
    EXPECT_EQ(Tapped(), "buy yes ");
    Destroy(question);

    auto* entry = page->FindBelow("line")->Get<TextEntry>();
    entry->submit.Add([this] { taps += "submit "; });
    // The entry is in use when the popup opens, so it would normally take enter as a submit.
    entry->Select();
    bench.Type("a");
    question = Open(popup);
    bench.PressKey(Key::enter);
    EXPECT_EQ(Tapped(), "yes ");
    // Once the popup is gone the entry goes on where it was, without a new tap: b follows a, and
    // enter submits.
    Destroy(question);
    bench.Type("b");
    bench.PressKey(Key::enter);
    EXPECT_EQ(Tapped(), "submit ");
    EXPECT_EQ(entry->GetText(), "ab");
}

TEST_F(Interface, AHeldKeyPressesOnce) {
    Open(R"(<Panel name="page"><Piece name="buy" size="100 50"><Button key="enter"/></Piece></Panel>)");
    for (int i = 0; i < 5; ++i) {
        // No release comes between the presses, as when a system repeats a held key.
        PushInput({.kind = InputEvent::Kind::keyPressed, .key = Key::enter});
        bench.Frame();
    }
    EXPECT_EQ(Tapped(), "buy ");
}

TEST_F(Interface, AClickInASlowFrameCountsWhereItWasMade) {
    Open(R"(
        <Panel name="page"><Piece name="a" size="100 50"><Button/></Piece>
          <Piece name="b" at="300 0" size="100 50"><Button/></Piece></Panel>)");
    using Kind = InputEvent::Kind;
    // All four events wait for the same frame. The click has to be judged at 640, where it was
    // made, and the hover at 940, where the pointer ended; 940 is the middle plus the 300 of b.
    for (const auto& [kind, x] :
         {std::pair{Kind::pointerMoved, 640.f}, {Kind::pointerPressed, 640.f}, {Kind::pointerReleased, 640.f}, {Kind::pointerMoved, 940.f}})
        PushInput({.kind = kind, .position = {x, 360}});
    bench.Run(0.1);
    EXPECT_EQ(Tapped(), "a ");
    EXPECT_EQ(GetHoveredNode()->name, "b");
}

TEST_F(Interface, ADoubleClickDoesNotAnswerTheQuestionThatItOpens) {
    const Node* page = Open(R"(<Panel name="page"><Piece name="buy" size="100 50"><Button/></Piece></Panel>)");
    // The popup opens right under the pointer, so its button lies where the second tap of a double
    // click lands.
    page->FindBelow("buy")->Get<Button>()->click.Add([this] {
        Open(R"(<Panel name="popup" depth="5"><Piece name="yes" size="200 100"><Button/></Piece></Panel>)");
    });
    // The second tap must reach neither yes, which has only just appeared, nor buy, which now lies
    // below it. After a pause of 0.3 seconds the same tap counts.
    for (int i = 0; i < 2; ++i) bench.Tap(Vec2{640, 360});
    EXPECT_EQ(Tapped(), "buy ");
    bench.Run(0.3);
    bench.Tap(Vec2{640, 360});
    EXPECT_EQ(Tapped(), "yes ");
}

TEST_F(Interface, TheOnlyButtonOfAMessageAlsoTakesTheKeyForBack) {
    Open(R"(
        <Panel name="message"><Piece name="no" size="100 50" at="-100 0"><Button key="escape"/></Piece>
          <Piece name="yes" size="100 50" at="100 0"><Button key="enter" spareKey="escape"/></Piece></Panel>)");
    // Escape is the main key of no and only a spare one of yes, so yes stays silent as long as no
    // can be pressed.
    bench.PressKey(Key::escape);
    EXPECT_EQ(Tapped(), "no ");
    FindNode("no")->SetActive(false);
    bench.PressKey(Key::escape);
    EXPECT_EQ(Tapped(), "yes ");
}

TEST_F(Interface, ATextIsShownWholeAlsoWhenItComesBeforeThePageHasItsMeasures) {
    Node* page = Open(R"(
        <Panel name="page"><Piece name="entry" size="300 60" active="false"><TextEntry/>
          <Label name="text" left="0 10" right="1 -10"/></Piece></Panel>)");
    // The page was hidden until now, so the label has had no layout with its final width. The text
    // comes before the next frame and must not stay cut to a width that was not yet known.
    page->FindBelow("entry")->SetActive(true);
    page->FindBelow("entry")->Get<TextEntry>()->SetText("li-wei@forest.org");
    bench.Run(0.05);
    EXPECT_EQ(page->FindBelow("text")->Get<Label>()->text, "li-wei@forest.org");
}

TEST_F(Interface, TextIsTypedSelectedPastedAndSubmitted) {
    Node* page = Open(R"(
        <Panel name="page"><Piece name="entry" size="300 60"><TextEntry limit="8" hint="Say something"/>
          <Label name="text" size="280 50"/></Piece></Panel>)");
    auto* entry = page->FindBelow("entry")->Get<TextEntry>();
    const auto* label = page->FindBelow("text")->Get<Label>();
    std::string submitted;
    entry->submit.Add([&](const Cause& c) { submitted = c.text; });
    // The entry is empty, so its label shows the hint, which is not part of the text.
    EXPECT_EQ(label->text, "Say something");
    PushInput({.kind = InputEvent::Kind::pointerPressed, .position = {640, 360}});
    PushInput({.kind = InputEvent::Kind::pointerReleased, .position = {640, 360}});
    bench.Frame();
    EXPECT_TRUE(entry->IsSelected()) << "however short the tap";
    bench.Type("ไทย[b]한");
    EXPECT_EQ(entry->GetText(), "ไทย[b]한");
    EXPECT_EQ(label->text, entry->GetText()) << "no marks act in it";
    // The seven letters so far are three of Thai, three for "[b]" and one of Korean. The limit is
    // 8, so only the 1 still fits.
    bench.Type("12345");
    EXPECT_EQ(entry->GetText(), "ไทย[b]한1") << "the limit counts letters";
    // Removes the 1 and the Korean syllable.
    for (int i = 0; i < 2; ++i) bench.PressKey(Key::backspace);
    // A letter that is still being composed is drawn but does not belong to the text. Enter then
    // takes it over before the text is submitted.
    PushInput({.kind = InputEvent::Kind::composing, .text = "ㅎ"});
    bench.Frame();
    EXPECT_EQ(label->text, "ไทย[b]ㅎ");
    EXPECT_EQ(entry->GetText(), "ไทย[b]");
    bench.PressKey(Key::enter);
    EXPECT_EQ(submitted, "ไทย[b]ㅎ");
    bench.Type("ㅎ");
    EXPECT_EQ(entry->GetText(), submitted) << "the input method reports that letter a second time";
    // The repeated letter was swallowed once only, so a single backspace removes the ㅎ and the x
    // takes its place.
    bench.PressKey(Key::backspace);
    bench.Type("x");

    std::string clipboard;
    bench.GetDevice().writeClipboard = [&](const std::string& s) { clipboard = s; };
    // The added line break must be dropped on pasting, as the entry has one line. The 7 letters
    // that were cut and the "!" then fill the limit of 8 exactly.
    bench.GetDevice().readClipboard = [&] { return clipboard + "\n!"; };
    PushInput({.kind = InputEvent::Kind::keyPressed, .key = Key::control});
    // With control held these select all, cut and paste, so the text makes a full trip through the
    // clipboard.
    for (const Key k : {Key::a, Key::x, Key::v}) bench.PressKey(k);
    PushInput({.kind = InputEvent::Kind::keyReleased, .key = Key::control});
    EXPECT_EQ(entry->GetText(), "ไทย[b]x!");
    bench.PressKey(Key::enter);
    EXPECT_EQ(submitted, "ไทย[b]x!");
    bench.Tap(Vec2{10, 10});
    EXPECT_FALSE(entry->IsSelected());
}

TEST_F(Interface, TheCaretPassesMarksWithTheirLetterAndTypingOverASelectionIsOneChange) {
    Node* page = Open(R"(
        <Panel name="page"><Piece name="entry" size="300 60"><TextEntry text="น้ำ"/><Label name="text" size="280 50"/></Piece></Panel>)");
    auto* entry = page->FindBelow("entry")->Get<TextEntry>();
    std::string changes;
    entry->change.Add([&](const Cause& c) { changes += c.text + '|'; });
    entry->Select();
    // The text has three code points but two stops for the caret, since the tone mark belongs to
    // the first letter. Two steps to the left from the end therefore reach the start.
    bench.PressKey(Key::left);
    bench.PressKey(Key::left);
    bench.Type("a");
    // Removes the letter behind the caret together with its tone mark, which leaves the a and the
    // vowel.
    bench.PressKey(Key::remove);
    EXPECT_EQ(changes, "aน้ำ|aำ|");
    PushInput({.kind = InputEvent::Kind::keyPressed, .key = Key::shift});
    // With shift held, home selects the a. Typing b over it must report "bำ" once, without a
    // change in between for the text that had lost its a.
    bench.PressKey(Key::home);
    PushInput({.kind = InputEvent::Kind::keyReleased, .key = Key::shift});
    bench.Type("b");
    EXPECT_EQ(changes, "aน้ำ|aำ|bำ|");
}

TEST_F(Interface, InOneFrameEachLetterGoesIntoTheLineForWhichItWasTyped) {
    Node* page = Open(R"(
        <Panel name="page"><Piece name="name" size="300 60" at="0 50"><TextEntry/><Label size="280 50"/></Piece>
          <Piece name="password" size="300 60" at="0 -50"><TextEntry/><Label size="280 50"/></Piece></Panel>)");
    page->FindBelow("name")->Get<TextEntry>()->Select();
    // The events share a frame, so they have to be handled strictly in order. If the letters were
    // gathered first, both words would land in the same entry.
    PushInput({.kind = InputEvent::Kind::text, .text = "fox"});
    PushInput({.kind = InputEvent::Kind::keyPressed, .key = Key::tab});
    PushInput({.kind = InputEvent::Kind::keyReleased, .key = Key::tab});
    PushInput({.kind = InputEvent::Kind::text, .text = "secret"});
    bench.Frame();
    EXPECT_EQ(page->FindBelow("name")->Get<TextEntry>()->GetText(), "fox");
    EXPECT_EQ(page->FindBelow("password")->Get<TextEntry>()->GetText(), "secret");
}

TEST_F(Interface, ASliderIsDraggedAndSteppedByKeys) {
    auto* slider = Open(R"(<Panel name="page"><Piece name="way" size="200 20"><Slider value="0.25"/></Piece></Panel>)")
                       ->FindBelow("way")
                       ->Get<Slider>();
    // The track runs from 540 to 740, so 690 is 150 / 200 = 0.75 of the way. The pointer ends far
    // above the slider, which must not break the drag.
    bench.Drag("way", Vec2{640 + 50, 500});
    EXPECT_NEAR(slider->GetValue(), 0.75f, 0.01f);
    bench.PressKey(Key::tab);
    // One key press is a step of 0.05, from 0.75 to 0.8.
    bench.PressKey(Key::right);
    EXPECT_NEAR(slider->GetValue(), 0.8f, 0.01f);
    // Values beyond the range are held at its end.
    slider->SetValue(7);
    EXPECT_EQ(slider->GetValue(), 1);
}

TEST_F(Interface, TypingShowsLettersInRealTimeAndATapFinishesIt) {
    // Game time stands still for this test, so letters can appear only if the typewriter follows
    // real time.
    SetSpeed(0);
    Node* page = Open(R"(
        <Panel name="page"><Label name="story" size="500 50" text="[FF0000]Once[-] upon">
          <Typewriter lettersPerSecond="10"/></Label></Panel>)");
    auto* type = page->FindBelow("story")->Get<Typewriter>();
    auto* label = type->GetNode()->Get<Label>();
    int finished = 0;
    type->finished.Add([&] { ++finished; });
    // Opening the page has already used up some time, so the count starts afresh.
    type->Restart();
    bench.Run(0.45);
    // 0.45 seconds at 10 letters a second give 4 whole letters. The colour mark does not count, so
    // these are the letters of "Once".
    EXPECT_EQ(label->shownLetters, 4);
    type->FinishNow();
    // The text is already complete, so this must not report the end a second time.
    type->FinishNow();
    EXPECT_EQ(finished, 1);
    // -1 stands for no limit: the whole text is shown.
    EXPECT_EQ(label->shownLetters, -1);
    SetSpeed(1);
}

// What the renderer gets for the interface.
struct Drawn : Interface {
    // Collects anew on each call from what the last frame prepared, so a change in the scene needs
    // a frame before it shows here.
    std::vector<FlatItem> Items() {
        std::vector<FlatItem> items;
        CollectPanels(*Root::Get()->camera, items);
        return items;
    }
    static Node* Dot(const char* name, Node* parent, Texture* t) {
        auto* image = CreateNode(name, parent)->Add<Image>();
        image->texture = t;
        return image->GetNode();
    }
};

TEST_F(Drawn, WidgetsLieInTheOrderOfPanelsThenDepthThenTree) {
    Texture red(2, 2), green(2, 2), blue(2, 2);
    Node* page = Open(R"(<Panel name="page" depth="7"/>)");
    // Is added first but has the greater depth, so it must still be drawn last. The other two
    // share a depth and keep the order of the tree.
    Dot("high", page, &blue)->Get<Image>()->depth = 2;
    Dot("first", page, &red);
    Dot("second", page, &green);
    bench.Frame();
    const auto pictures = [&] {
        std::vector<Texture*> list;
        // Each picture needs a batch of its own, so the list of textures shows the order of
        // drawing.
        for (const FlatItem& i : Items()) list.push_back(i.batch->texture.Get());
        return list;
    };
    EXPECT_EQ(pictures(), (std::vector<Texture*>{&red, &green, &blue}));
    EXPECT_EQ(Items()[0].order, 7);
    page->FindBelow("second")->SetFirst();
    bench.Frame();
    EXPECT_EQ(pictures(), (std::vector<Texture*>{&green, &red, &blue}));
}

TEST_F(Drawn, AlphaPassesDownAndAFreedPictureShowsNothing) {
    auto picture = std::make_unique<Texture>(2, 2);
    Node* page = Open(R"(<Panel name="page" alpha="0.5"><Widget name="group" color="#ffffff80"/></Panel>)");
    Dot("dot", page->FindBelow("group"), picture.get())->Get<Image>()->color = {1, 1, 1, 0.8f};
    bench.Frame();
    ASSERT_EQ(Items().size(), 1u);
    // Alpha is in the top byte of the colour. The panel gives 0.5, the group 0x80 or about 0.5 and
    // the dot 0.8, together 0.2 of 255 or about 51.
    EXPECT_NEAR(float(Items()[0].batch->vertices[0].color >> 24), 255 * 0.5f * 0.5f * 0.8f, 2);
    picture.reset();
    // No frame has run since the picture was freed, so the batch made before still exists and has
    // to be left out when items are collected.
    EXPECT_TRUE(Items().empty());
    bench.Frame();
    EXPECT_TRUE(Items().empty());
}

TEST_F(Drawn, APanelInsideAClippedOneIsClippedToo) {
    Texture dot(2, 2);
    Node* page = Open(R"(
        <Panel name="page" clipping="clip" clipRange="0 0 100 100">
          <Panel name="inner" at="40 0" clipping="clip" clipRange="0 0 100 60"/></Panel>)");
    Dot("dot", page->FindBelow("inner"), &dot);
    bench.Frame();
    // In units of the page the outer area spans -50 to 50 and the inner one -10 to 90. They share
    // -10 to 50, which is -50 to 10 as seen from the inner panel at x 40. The height is the
    // smaller one, 60.
    const Rect clip = Items()[0].batch->clip.value();
    EXPECT_NEAR(clip.x, -50, 0.1f);
    EXPECT_NEAR(clip.x + clip.width, 10, 0.1f);
    EXPECT_NEAR(clip.height, 60, 0.1f);
}

TEST_F(Drawn, TheEdgesOfAClippingPanelFadeForAllBelowIt) {
    Texture dot(2, 2), shape(2, 2);
    Node* page = Open(
        R"(<Panel name="page" clipping="clip" clipRange="0 0 100 100" clipSoftness="8 4"><Panel name="inner" scale="0.5 0.5 1"/></Panel>)");
    Dot("dot", page->FindBelow("inner"), &dot);
    page->Get<Panel>()->clipTexture = &shape;
    bench.Frame();
    // The inner panel has half the scale, so the 100 units of the outer area are 200 of its own,
    // and the softness of 8 becomes 16.
    const FlatMask mask = Items()[0].batch->mask.value();
    EXPECT_NEAR(mask.area.width, 200, 0.1f) << "in the units of the inner panel";
    EXPECT_NEAR(mask.softness.x, 16, 0.1f);
    EXPECT_EQ(mask.picture.Get(), &shape);
}

TEST_F(Interface, ATextStandsInTheWorldUnderItsCamera) {
    ASSERT_TRUE(OpenPicture(96, 64));
    auto* camera = CreateNode("eye")->Add<Camera>();
    camera->GetNode()->SetPosition({0, 0, -3});
    camera->background = {0, 0, 1, 1};
    // The sign has a panel but lies outside the interface, so the camera draws it as part of the
    // world. At a scale of 0.02 its label of 150 by 80 is 3 by 1.6 world units in size.
    Node* sign = CreateNode("sign");
    sign->Add<Panel>();
    sign->SetLocalScale({0.02f, 0.02f, 0.02f});
    auto* label = CreateNode("text", sign)->Add<Label>();
    label->SetSize(150, 80);
    label->text = "MM";
    label->fontSize = 70;
    label->color = {1, 0, 0, 1};
    // Red letters on a blue background: the limits leave out the background and pixels at the rims
    // of letters that are a strong mix of both.
    const auto countRed = [this] {
        bench.Frame();
        return std::ranges::count_if(CaptureScreen()->GetPixels(), [](Pixel p) { return p.r > 200 && p.b < 60; });
    };
    EXPECT_GT(countRed(), 100);
    // The distance grows from 3 to 33, eleven times as far, so the text covers about 1/121 of the
    // area.
    sign->SetPosition({0, 0, 30});
    EXPECT_LT(countRed(), 30) << "further away it is smaller";
    CloseWindow();
}

// The components that all screens are made of, as they are in content/.
struct Kit : Interface {
    Kit() { AddAssetFolder(PROJECT_FOLDER "/content"); }
    // Takes the folder out again, so tests that follow do not find these assets.
    ~Kit() override { RemoveAssetSources(); }
};

TEST_F(Kit, TextsNameTheirColours) {
    const Paint& sun = *Load<Paint>("sun");
    // A bare name means the face of a paint and ".outline" its outline. An unknown part, an
    // unknown name and an empty text have to fail and leave the colour as it was.
    const std::pair<const char*, std::optional<Color>> cases[] = {
        {"sun", sun.face}, {"sun.outline", sun.outline}, {"#ff0000", Color{1, 0, 0, 1}}, {"sun.hat", {}}, {"nothing", {}}, {"", {}}};
    for (const auto& [name, expected] : cases) {
        Color color;
        EXPECT_EQ(ReadText(name, color), expected.has_value()) << name;
        EXPECT_EQ(color, expected.value_or(Color{})) << name;
    }
}

TEST_F(Kit, AButtonSinksTurnsGreyAndTakesTheInkOfItsPaint) {
    Node* page = Open(
        R"(<Panel name="page"><Use template="ui/kit/Button" name="ok" paint="leaf"><Change node="caption" text="Yes"/></Use></Panel>)");
    auto* piece = page->FindBelow("ok")->Get<Piece>();
    auto* button = piece->GetNode()->Get<Button>();
    const auto* caption = page->FindBelow("caption")->Get<Label>();
    const auto* face = page->FindBelow("face")->Get<Widget>();
    EXPECT_EQ(caption->effectColor, Load<Paint>("leaf")->outline);
    // The face is 13 lower than the piece, which leaves room for the side that shows below it.
    EXPECT_EQ(face->GetHeight(), piece->GetHeight() - 13);

    const float rest = face->GetPoint(Side::Top).y;
    bench.Press("ok");
    bench.Run(0.1);
    // A pressed button sinks until 4 units of its side are left.
    EXPECT_EQ(piece->sunk, piece->side - 4);
    EXPECT_LT(face->GetPoint(Side::Top).y, rest);
    bench.Release();
    EXPECT_EQ(Tapped(), "ok ");

    bench.Run(0.5);  // the pointer is still over it
    EXPECT_GT(piece->GetNode()->GetLocalScale().x, 1.02f);
    // The button has grown under the pointer and would shrink back when the pointer leaves. A
    // scale that other code has set in the meantime must not be overwritten by that.
    piece->GetNode()->SetLocalScale({2, 2, 2});  // set by other code
    bench.Point(Vec2{1, 1});
    bench.Run(1);
    EXPECT_EQ(piece->GetNode()->GetLocalScale(), (Vec3{2, 2, 2}));
    piece->GetNode()->SetLocalScale({1, 1, 1});

    // Changes the paint while the button is in use. The caption follows it and loses its outline.
    piece->paint = Load<Paint>("white");
    bench.Frame();
    EXPECT_EQ(caption->effect, Label::Effect::none);
    // A disabled button wears "slate" in place of its own paint. Once enabled it has to return to
    // white, the paint it had last, and not to the leaf it began with.
    button->isEnabled = false;
    bench.Run(0.5);
    EXPECT_EQ(piece->paint, Load<Paint>("slate"));
    EXPECT_EQ(piece->sunk, 0);
    bench.Tap("ok");
    EXPECT_EQ(Tapped(), "");
    button->isEnabled = true;
    bench.Frame();
    EXPECT_EQ(piece->paint, Load<Paint>("white"));
}

}  // namespace
