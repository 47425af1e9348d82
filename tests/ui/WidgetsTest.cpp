/*
 * Checks small interface parts one by one: pictures, labels, bars, counters, buttons, dragging and
 * bubbles over the arena. A test makes a part from a short template, changes it through its own
 * methods or through pushed input, and compares what the widgets on the same node then show. Parts
 * that work over time get their time from the bench, so a result counts only after enough frames
 * have run. Some tests replace the language table or set static state, which they do before the
 * part depends on it.
 */
#include "foundation/scene/TouchZoom_.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "foundation/time/Time.h"
#include "ui/overlays/UI3DInterface.h"
#include "ui/widgets/DoubleClick.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/FillScaleTexture.h"
#include "ui/widgets/LabelAutoAddDot.h"
#include "ui/widgets/LabelNumberRun_.h"
#include "ui/widgets/LastDotParagraphRuning.h"
#include "ui/widgets/NguiService.h"
#include "ui/widgets/ServiceButtonColor.h"
#include "ui/widgets/ServiceButtonTexture.h"
#include "ui/widgets/TiledOffset.h"
#include "ui/widgets/TimeCountDown.h"
#include "ui/widgets/UIArrowBar.h"
#include "TestScreen.h"

namespace {

using namespace engine;

struct Widgets : TestScreen {
    // Finds the part on the made node itself or below it; null if there is none.
    template <class T> T* Part(const std::string& text) { return Make(text)->GetBelow<T>(true); }
    std::string Name(const Asset<Texture>& t) { return t ? t->name : "none"; }
};

TEST_F(Widgets, PicturesFitAndWordsAreColoured) {
    Texture wide(200, 100);
    auto* image = Part<Image>(R"(<Image name="i"/>)");
    image->texture = &wide;
    const auto size = [&] { return std::pair(image->GetWidth(), image->GetHeight()); };
    // The picture of 200 by 100 gets a height of 50 and so a width of 100; a limit of 0 doesn't
    // bind. With the limit of 60 below, the width is cut to 60 and the height follows to 30.
    NguiService::UITextureFixSize(image, 50, 0);
    EXPECT_EQ(size(), std::pair(100, 50));
    NguiService::UITextureFixSize(image, 50, 60, false);
    EXPECT_EQ(size(), std::pair(60, 30));
    image->SetSize(40, 40);
    // Keeps the width of 40 and derives the height: 40 * 100 / 200 = 20.
    NguiService::UITextureFixSizeByKeepAspectRatio(image, NguiService::AspectRatio::Width);
    EXPECT_EQ(size(), std::pair(40, 20));
    // The tag holds red, green and blue only; the alpha of 0.2 is dropped.
    EXPECT_EQ(NguiService::LabelColor("abc", {1, 0, 0, 0.2f}), "[FF0000]abc[-]");
}

TEST_F(Widgets, NamedNodesAreFoundAndMissingOnesAcceptWrites) {
    NguiService::Container row;
    // Only the node whose name ends in a colon is collected. Asking for another name, or for a
    // button the node doesn't have, gives an object that takes writes without effect.
    row.Init(Make(R"(<Panel name="row"><Label name="count:"/><Label name="plain"/></Panel>)"));
    row["count:"].label().text = "3";
    row["plain"].label().text = "nothing happens";
    row["count:"].btn().isEnabled = false;
    EXPECT_EQ(root->FindBelow("count:")->Get<Label>()->text, "3");
    EXPECT_EQ(root->FindBelow("plain")->Get<Label>()->text, "");
    EXPECT_EQ(row["plain"].gameObject(), nullptr);
}

TEST_F(Widgets, AnArrowBarEndsOrGoesRound) {
    auto* bar = Part<UIArrowBar>(R"(<UIArrowBar name="bar" Contents="low middle high" ui_lbname="name"><Label name="name"/></UIArrowBar>)");
    bench.Frame();
    int changes = 0;
    bar->EventChange.Add([&] { ++changes; });
    EXPECT_EQ(bar->ui_lbname->text, "low");
    // At the first entry, with the style that ends, this neither moves the bar nor reports a
    // change.
    bar->OnLeft();
    EXPECT_EQ(bar->GetIndex(), 0);
    EXPECT_EQ(changes, 0);
    bar->barStyle = UIArrowBar::BarStyle::Loop;
    bar->OnLeft();
    EXPECT_EQ(bar->GetValue(), "high");
    bar->OnRight();
    EXPECT_EQ(bar->ui_lbname->text, "low");
    // With the Loop style an unknown value lands on the last entry. It is the third change, after
    // the steps left and right.
    bar->SetValue("unknown");
    EXPECT_EQ(bar->GetValue(), "high");
    EXPECT_EQ(changes, 3);
    // Without contents a step must not fail, and the value is empty.
    bar->Contents.clear();
    bar->OnRight();
    EXPECT_EQ(bar->GetValue(), "");
}

TEST_F(Widgets, AStripShowsItsMarksWithinTheirLimit) {
    auto* hearts = Part<TiledOffset>(R"(<Image name="hearts" size="34 30" kind="tiled"><TiledOffset/></Image>)");
    const auto* image = hearts->GetNode()->Get<Image>();
    // At most 5 marks, each 34 wide: asking for 8 shows 5 * 34 = 170. The eighth mark is held to
    // the fifth, whose middle lies at 4 * 34 + 17 = 153, and the strip moves left by half its
    // width, 85.
    hearts->Init(5, 0);
    hearts->RefreshTiled(8);
    EXPECT_EQ(image->GetWidth(), 170);
    EXPECT_EQ(hearts->GetTransform(8)->GetLocalPosition().x, 153);
    EXPECT_EQ(hearts->GetNode()->GetLocalPosition().x, -85);
    // Ten marks in the room of five: the strip is 340 wide and scaled by 5 / 10.
    hearts->Init(10, 5);
    hearts->RefreshTiled(10);
    EXPECT_EQ(hearts->GetNode()->GetLocalScale().x, 0.5f);
    EXPECT_EQ(image->GetWidth(), 340) << "one mark is as wide as before";
    // The scale has to return to 1 when the marks fit again.
    hearts->Init(5, 5);
    EXPECT_EQ(hearts->GetNode()->GetLocalScale().x, 1);
}

TEST_F(Widgets, ABarKeepsItsEnds) {
    auto* bar = Part<FillScaleTexture>(R"(<Image name="bar" size="200 20" kind="sliced" border="10 4 10 4"><FillScaleTexture/></Image>)");
    const auto* image = bar->GetNode()->Get<Image>();
    // Values above 1 are held to the full width of 200.
    bar->SetValue(1.5f);
    EXPECT_EQ(image->GetWidth(), 200);
    // 0.05 * 200 is 10, less than the two side borders of 10 together, so both are set to 0 while
    // the upper and lower ones stay.
    bar->SetValue(0.05f);
    EXPECT_EQ(image->GetWidth(), 10);
    EXPECT_EQ(image->border, (Vec4{0, 4, 0, 4}));
    // The borders come back at a width of 100, so the bar must remember the original ones.
    bar->SetValue(0.5f);
    EXPECT_EQ(image->border, (Vec4{10, 4, 10, 4}));
    // A bar of no width is switched off rather than drawn.
    bar->SetValue(0);
    EXPECT_FALSE(image->IsEnabled());
    bar->isAnim = true;
    // At 2 per second, 0.25 s lead from 0 to half of the width, 100. The tolerance of 10 allows
    // for the length of a frame.
    bar->Speed = 2;
    bar->SetValue(1);
    bench.Run(0.25);
    EXPECT_NEAR(image->GetWidth(), 100, 10);
}

TEST_F(Widgets, NumbersCountToTheirEnd) {
    auto* run = Part<LabelNumberRun_>(
        R"(<Label name="n"><LabelNumberRun_ ui_text="n" CountRunning="10" TimeingPerCount="0" textEnd=" pts"/></Label>)");
    struct Case { int from, to; std::string shown; };
    // The way is split into 10 steps, one a frame. 2200 gives steps of 220; 1005 gives whole steps
    // of 100, and the last one jumps from 900 to 1005 to meet the end. A way of 3 is shorter than
    // 10 steps, so it goes by 1, also downwards.
    for (const Case& c : {Case{0, 2200, "220 440 660 880 1100 1320 1540 1760 1980 2200 "},
                          Case{0, 1005, "100 200 300 400 500 600 700 800 900 1005 "}, Case{100, 97, "99 98 97 "}, Case{7, 7, ""}}) {
        bool isDone = false;
        std::string seen;
        // For equal numbers the callback comes within this call, so the loop below never runs a
        // frame.
        run->Run(c.from, c.to, [&] { isDone = true; });
        while (!isDone) {
            bench.Frame();
            seen += std::to_string(run->GetCurrentValue()) + ' ';
        }
        EXPECT_EQ(seen, c.shown);
    }
    // The end is written with its sign, with commas between thousands and with the suffix of the
    // template.
    run->Run(0, -1234567);
    bench.Run(1);
    EXPECT_EQ(run->ui_text->text, "-1,234,567 pts");
}

TEST_F(Widgets, ALabelReadsTheTextOfItsKeyUnlessCodeHasWrittenOne) {
    LanguageData::InitDataTable(GameDataTable::ReadData("ID\tName\tDescription\tOption\nbuy\tซื้อ\t\t\n"));
    Node* all = Make(R"(<Node name="all"><Label name="shown" key="buy"/><Label name="hidden" key="buy" active="false"/>
        <Label name="written" key="buy" active="false"/></Node>)");
    const auto text = [&](const char* name) { return all->FindBelow(name)->Get<Label>()->text; };
    // Written while the label is still hidden. Showing it must not put the text of its key over
    // this one.
    all->FindBelow("written")->Get<Label>()->text = "Hat";
    for (const char* name : {"hidden", "written"}) all->FindBelow(name)->SetActive(true);
    EXPECT_EQ(text("shown") + text("hidden") + text("written"), "ซื้อซื้อHat");
    // The table above doesn't hold this key, yet it has a text of its own.
    EXPECT_EQ(engine::Label::textOfKey("btn_retry"), "Try again") << "before the tables are there";
}

TEST_F(Widgets, LongTextsEndInDots) {
    auto* label =
        Part<Label>(R"(<Label name="l" size="200 40" fontSize="32" text="[FF0000]A text that is much longer[-] than its place"/>)");
    // The text is cut to fit its width, and the colour tag at its start stays whole. The result
    // tells whether anything was cut, so a second call and a null label give false.
    EXPECT_TRUE(LabelAutoAddDot::LetsAddDot(label, false));
    EXPECT_THAT(label->text, testing::AllOf(testing::StartsWith("[FF0000]A text"), testing::EndsWith("...")));
    EXPECT_FALSE(LabelAutoAddDot::LetsAddDot(label, false)) << "it fits now";
    EXPECT_FALSE(LabelAutoAddDot::LetsAddDot(nullptr, false));
}

TEST_F(Widgets, DotsComeAndGo) {
    auto* label = Part<Label>(R"(<Label name="l" text="Wait"><LastDotParagraphRuning Speed="0.2" DotCount="2"/></Label>)");
    std::string seen;
    for (int i = 0; i < 120; ++i) {
        bench.Frame();
        // Notes a text only when it differs from the last one. The blank behind it keeps "Wait"
        // and "Wait." apart.
        if (!seen.ends_with(label->text + ' ')) seen += label->text + ' ';
    }
    EXPECT_THAT(seen, testing::StartsWith("Wait Wait. Wait.. Wait Wait. Wait.. "));
}

TEST_F(Widgets, DeadlinesCountDown) {
    LanguageData::InitDataTable(GameDataTable::ReadData("ID\tName\tDescription\tOption\nday\t{$count} day\t\t\ndays\t{$count} days\t\t\n"));
    auto* label = Part<Label>(R"(<Label name="l"/>)");
    const auto now = Service::Time::TimeServer::master.Time();
    std::string ends;
    // The first callback is for a deadline that passes while counting, the second for one that has
    // passed before the start. All deadlines are measured from the same moment, not from each
    // call.
    const auto start = [&](std::int64_t seconds) {
        TimeCountDown::InitLabelTimeExpire(label, now.AddSeconds(seconds), [&] { ends += "now "; }, [&] { ends += "before "; });
        bench.Frame();
        return label->text;
    };
    // Days are rounded up, so 36 hours are 2 days, and exactly 24 hours use the singular key.
    // Below a day the label turns to hours.
    EXPECT_EQ(start(36 * 3600), "2 days");
    EXPECT_EQ(start(24 * 3600), "1 day");
    EXPECT_THAT(start(23 * 3600), testing::StartsWith("2"));
    start(5);
    start(3);
    // Long enough for both deadlines, at 3 and 5 s, so a first countdown that still ran would add
    // a second word.
    bench.Run(6.5);
    EXPECT_EQ(ends, "now ") << "a second start ends the first";
    start(-1);
    EXPECT_EQ(ends, "now before ");

    ends.clear();
    // Both starts fall on a hidden node. Once it is shown, only the later one may run out and call
    // back.
    label->GetNode()->SetActive(false);
    start(8);
    start(9);
    label->GetNode()->SetActive(true);
    bench.Run(12);
    EXPECT_EQ(ends, "now ") << "also on a node that was hidden meanwhile";
}

TEST_F(Widgets, ButtonsChangeTheirPictureWithTheirState) {
    Texture normal(4, 4), grey(4, 4), chosen(4, 4);
    auto* textures = Part<ServiceButtonTexture>(R"(<Image name="b"><Button/><ServiceButtonTexture/></Image>)");
    auto* image = textures->GetNode()->Get<Image>();
    // The image's own picture, set before Init, is the one it returns to at the end.
    image->texture = &normal;
    using S = ServiceButtonTexture::StateTexture;
    textures->customize_states = {S{true, "", S::State::Disabled, &grey, {}}, S{true, "chosen", S::State::Custom, &chosen, {}}};
    textures->Init();
    Button& button = *image->GetNode()->Get<Button>();
    button.isEnabled = false;
    ServiceButton::UpdateTextureByEnableState(button);
    EXPECT_EQ(image->texture.Get(), &grey);
    ServiceButton::UpdateTexture(button, "chosen");
    // A state without a picture changes nothing, so the chosen one stays.
    ServiceButton::UpdateTexture(button, "unknown");
    EXPECT_EQ(image->texture.Get(), &chosen);
    button.isEnabled = true;
    ServiceButton::UpdateTextureByEnableState(button);
    EXPECT_EQ(image->texture.Get(), &normal);
}

TEST_F(Widgets, ButtonsTakeTheColoursOfTheirGroup) {
    auto* red = Part<Button>(R"(<Piece name="b"><Button fadeTime="1"/><ServiceButtonColor ColorGroup="hueRed"/></Piece>)");
    auto* own = Part<Button>(R"(<Piece name="b"><Button normal="#00ff00" hover="#0000ff"/><ServiceButtonColor/></Piece>)");
    // Moves the pointer into a corner, away from both buttons, so that neither shows its hover
    // colour.
    PushInput({.kind = InputEvent::Kind::pointerMoved, .position = {5, 5}});
    bench.Run(0.1);
    Color expected;
    ReadText("#ff5a4d", expected);
    EXPECT_EQ(red->normal, expected);
    // The button fades for 1 s, but only 0.1 s have passed: the colour of the group must not be
    // faded in.
    EXPECT_EQ(red->GetColorTarget()->color, expected) << "at once";
    // Without a group the button keeps the colour of its template.
    EXPECT_EQ(own->normal, (Color{0, 1, 0, 1}));
}

TEST_F(Widgets, TwoQuickClicksAreADoubleClick) {
    // The clicks come 0.2, 0.05, 0.5 and 0.2 s after one another. The second makes a pair, the
    // third starts a new one, the fourth comes later than 0.3 s and is a first click again, and
    // the fifth completes it.
    auto* click = Part<DoubleClick>(R"(<DoubleClick name="d" delay="0.3"/>)");
    int count = 0;
    click->OnDoubleClick.Add([&] { ++count; });
    const auto after = [&](double seconds) {
        bench.Run(seconds);
        click->Click();
        return count;
    };
    EXPECT_EQ(after(0), 0);
    EXPECT_EQ(after(0.2), 1);
    EXPECT_EQ(after(0.05), 1) << "the third begins anew";
    EXPECT_EQ(after(0.5), 1);
    EXPECT_EQ(after(0.2), 2);
}

TEST_F(Widgets, ThingsAreDraggedButNotAlongLockedAxes) {
    Camera* camera = CreateNode("eye")->Add<Camera>();
    camera->GetNode()->SetPosition({0, 0, -10});
    Node* thing = CreateNode("thing");
    auto* drag = thing->Add<DragObject>();
    drag->camera = camera;
    drag->DragThis = thing;
    drag->isLock_y = true;
    PushInput({.kind = InputEvent::Kind::pointerMoved, .position = {640, 360}});
    bench.Frame();
    // Pressed with the pointer in place, so the drag starts from here. The pointer then moves by
    // 100 pixels on both axes, and OnDrag gets an empty argument, so the way comes from the
    // pointer itself.
    drag->OnPress();
    PushInput({.kind = InputEvent::Kind::pointerMoved, .position = {740, 460}});
    bench.Frame();
    // While the view is zoomed the drag must do nothing. The flag is static, so it has to be set
    // back below, also for later tests.
    TouchZoom_::isZooming = true;
    drag->OnDrag({});
    EXPECT_EQ(thing->GetPosition(), (Vec3{}));
    TouchZoom_::isZooming = false;
    drag->OnDrag({});
    EXPECT_GT(thing->GetPosition().x, 1);
    // The pointer moved as far on y as on x, but y is locked.
    EXPECT_EQ(thing->GetPosition().y, 0);
}

TEST_F(Widgets, BubblesOverTheArenaGoWithWhatTheyWatch) {
    Node* block = CreateNode("block");
    block->SetPosition({3, 0, 0});
    auto* bubble = Part<UI3DInterface>(
        R"(<UI3DInterface name="b" ID="confirm"><Piece name="yes"><Button click="OnSelectBtn"/></Piece></UI3DInterface>)");
    std::string chosen;
    bubble->init(block, [&](const std::string& what) { chosen = what; });
    // Ties the bubble to the block: once the block is destroyed, a frame is enough to take the
    // bubble out of the search by ID.
    bubble->AutoDestoryOnParentLoss(block);
    bench.Frame();
    EXPECT_EQ(bubble->GetNode()->GetPosition().x, 3);
    // The callback gets the name of the node whose button was clicked.
    bubble->GetNode()->FindBelow("yes")->Get<Button>()->Click();
    EXPECT_EQ(chosen, "yes");
    EXPECT_EQ(UI3DInterface::Find("confirm"), bubble);
    Destroy(block);
    bench.Frame();
    EXPECT_EQ(UI3DInterface::Find("confirm"), nullptr);
}

}  // namespace
