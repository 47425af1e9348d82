// Lists, carousels, drop-downs and tabs, used as a player does.
#include "TestScreen.h"
#include "engine/Time.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/lists/Obj.h"
#include "ui/lists/ReuseScrollViewFixSize.h"
#include "ui/lists/ScrollViewController.h"
#include "ui/lists/ScrollViewIndicator.h"
#include "ui/lists/UIDropDown.h"
#include "ui/lists/UITaps.h"

namespace {

using namespace engine;
using testing::ElementsAre;

struct Lists : TestScreen {
    // The list asks for count anew through its callback, so a test changes the list by setting
    // count and calling ReloadData. The other number grows with each row that is filled and shows
    // needless work.
    int filled = 0, count = 10000;
    ReuseScrollView* list = nullptr;

    // 500 high, rows of 50; presses on rows are noted in the story.
    ReuseScrollView& Open(int rows) {
        count = rows;
        list = Make(R"(<Panel name="view" clipping="clip" clipRange="0 0 400 500"><ScrollView contentPivot="Top"/>
            <ReuseScrollView ItemTemplate="row" SizeForRow="50" ScrollBar="bar"/>
            <Piece name="row" size="400 48" active="false"><Button/><Label name="text" size="100 40"/></Piece>
            <Piece name="bar" at="300 0" size="16 500"><Slider direction="down" foreground="thumb"/>
              <Piece name="thumb" size="16 50"/></Piece></Panel>)")
                   ->Get<ReuseScrollView>();
        // Outside the clipped panel the bar neither scrolls along with the rows nor is cut off by
        // the view.
        list->GetNode()->FindChild("bar")->SetParent(root);
        list->OnGetNumberOfRow = [this](auto&) { return count; };
        list->OnItemForRowAtIndex = [this](auto&, Node& cell, int row) {
            ++filled;
            cell.FindChild("text")->Get<Label>()->text = std::to_string(row);
            // Set replaces the handler of the row this cell showed before. Cells are used again,
            // so an added handler would note the old row as well.
            cell.Get<Button>()->click.Set([this, row] { story += std::to_string(row) + ' '; });
        };
        list->ReloadData();
        bench.Frame();
        return *list;
    }
    // What a player reads from top to bottom.
    std::vector<int> Seen() const {
        // Sorted by the negated height: y grows upwards, so the topmost row has the smallest key
        // and comes first.
        std::map<float, int> rows;
        // Half a row is 24, so a row counts as seen as soon as any part of it reaches into the
        // view. Cells that are switched off are left out.
        const Rect view = list->ScrollView->GetView();
        for (const auto& cell : list->ItemsOnRow())
            if (const float y = cell->GetLocalPosition().y; cell->IsActive() && y + 24 > view.y && y - 24 < view.y + view.height)
                rows[-y] = std::stoi(cell->FindChild("text")->Get<Label>()->text);
        std::vector<int> seen;
        for (const auto& [y, row] : rows) seen.push_back(row);
        return seen;
    }
    void ExpectNoGaps() const {
        const auto seen = Seen();
        // Leaves only this helper when it fails, not the test that called it; it keeps seen[0] and
        // back() below from reading an empty vector.
        ASSERT_FALSE(seen.empty());
        for (std::size_t i = 1; i < seen.size(); ++i) EXPECT_EQ(seen[i], seen[0] + int(i));
        if (seen.back() != count - 1) {
            // 500 of height over rows of 50 makes 10. Fewer are allowed only when the last row is
            // in sight, since a list may be pulled past its end.
            EXPECT_GE(seen.size(), 10u);  // beyond the end there is room
        }
    }
};

TEST_F(Lists, OnlyTheRowsThatAreSeenExist) {
    Open(10000);
    // Ten rows fill the view, and one more covers the case of a row cut at both ends.
    EXPECT_EQ(list->ItemsOnRow().size(), 11u);
    EXPECT_EQ(filled, 11);
    // The top of the view is at 250 and half a row is 25, so the centre of the first row lies at
    // 225.
    EXPECT_EQ(list->StartPosition, 225);
    bench.Run(1);
    EXPECT_EQ(filled, 11) << "nothing is filled anew at rest";

    Open(3);
    EXPECT_THAT(Seen(), ElementsAre(0, 1, 2)) << "and no row without an entry";
}

TEST_F(Lists, EveryWayOfScrollingReachesTheEndWithoutAGapAndPressesNothing) {
    Open(40);
    for (int i = 0; i < 30; ++i) {
        // 40 rows are 2000 high and 500 of that is seen, which leaves 1500 to scroll. Thirty drags
        // are more than enough, so the later ones pull against the end.
        bench.Drag(Vec2{640, 250}, Vec2{640, 500}, 0.1);
        ExpectNoGaps();
        // The list goes on moving after the release, so the rows are checked again once it has had
        // time to do so.
        bench.Run(0.3);
        ExpectNoGaps();
    }
    EXPECT_EQ(Seen().back(), 39);
    // Each drag starts and ends on the rows, and none of them may count as a press.
    EXPECT_EQ(Story(), "");

    list->MoveToIndex(0);
    for (int i = 0; i < 40; ++i) {
        // A negative amount turns the wheel towards the end. The rows are checked in each frame,
        // because a quick turn could outrun the filling.
        PushInput({.kind = InputEvent::Kind::wheel, .position = {640, 360}, .amount = -1});
        bench.Frame();
        ExpectNoGaps();
    }
    bench.Run(1);
    EXPECT_EQ(Seen().back(), 39);

    list->MoveToIndex(0);
    bench.Frame();
    // One press more than there are rows: the selection must stop at the last one, and enter then
    // presses row 39.
    for (int i = 0; i < 41; ++i) {
        bench.PressKey(Key::down);
        bench.Run(0.5);
    }
    bench.PressKey(Key::enter);
    EXPECT_EQ(Story(), "39 ");
}

TEST_F(Lists, ARowIsBroughtToTheTopOrAsNearAsTheEndAllows) {
    Open(100);
    // With 100 rows and 10 in view, 90 is the last row that can stand at the top. So 95, 99 and
    // 500 end at 90, and -3 ends at 0.
    for (const auto& [asked, top] : {std::pair{20, 20}, {0, 0}, {95, 90}, {99, 90}, {500, 90}, {-3, 0}}) {
        list->MoveToIndex(asked);
        bench.Frame();
        EXPECT_EQ(Seen().front(), top) << "asked for " << asked;
    }
    // The value is a share of all rows, not of the way that can be scrolled: half of 100 is 50,
    // where half of 90 would be 45.
    list->MoveToValue(0.5f);
    EXPECT_EQ(Seen().front(), 50);
}

TEST_F(Lists, AListMayChangeWhileItsRowsAreFilledAndPressed) {
    Open(100);
    list->MoveToIndex(80);
    // The list stands at row 80 when it shrinks, and no frame runs between the reloads, so each
    // one has to cope with a position that no longer exists.
    for (const int rows : {0, 7, 60, 5}) {
        count = rows;
        list->ReloadData();
    }
    bench.Frame();
    EXPECT_THAT(Seen(), ElementsAre(0, 1, 2, 3, 4)) << "a list that got shorter stands at its start";

    // A copy of the first callback. The new one calls it to fill the cell and then puts its own
    // handler in place of the one set there.
    const auto fill = list->OnItemForRowAtIndex;
    list->OnItemForRowAtIndex = [this, fill](auto& view, Node& cell, int row) {
        fill(view, cell, row);
        cell.Get<Button>()->click.Set([this] {
            count = 2;
            // Reloads from within the press of a row: cells may be filled again and get a new
            // handler while the old one is still running.
            list->ReloadData();
        });
    };
    list->ReloadData();
    bench.Tap(Vec2{640, 360 + 150});  // the second row
    EXPECT_THAT(Seen(), ElementsAre(0, 1));
}

TEST_F(Lists, TheBarLeadsTheListWhileItIsDragged) {
    Open(1000);
    const Vec3 at = Root::Get()->camera->ToScreen(FindNode("bar")->GetPosition());
    bench.Press(Vec2{at.x, at.y});
    bench.Frame();
    // The middle of the bar is half of the 990 rows that can be scrolled past, so about 495.
    EXPECT_NEAR(Seen().front(), 495, 6);
    // Far below the end of the bar, where the pointer still leads the list but no further than its
    // last row.
    bench.Point(Vec2{at.x, 0});
    bench.Frame();
    EXPECT_EQ(Seen().back(), 999);
    bench.Release();
    bench.Run(0.3);
    EXPECT_EQ(Seen().back(), 999);
    // Ten of 1000 rows would be a share of 0.01; the thumb is held at 0.1.
    EXPECT_NEAR(FindNode("bar")->Get<Slider>()->GetSize(), 0.1, 0.001) << "never too small to catch";
}

TEST_F(Lists, AListOfFixedCellsWaitsUntilItIsShown) {
    Node* page = Make(R"(<Panel name="view" clipping="clip" clipRange="0 0 400 200" active="false"><ScrollView contentPivot="Top"/>
        <ReuseScrollViewFixSize template="cell" height="50"/><Piece name="cell" size="400 50" active="false"/></Panel>)");
    std::vector<int> rows;
    auto* fixed = page->Get<ReuseScrollViewFixSize>();
    fixed->Init(20, [&](Node&, int row) { rows.push_back(row); });
    // Init only remembers the request while the page is switched off. Rows are filled as soon as
    // it is shown, without waiting for a frame.
    EXPECT_TRUE(rows.empty());
    page->SetActive(true);
    // The view is 200 high and a row 50, so four are seen and one is spare.
    EXPECT_THAT(rows, ElementsAre(0, 1, 2, 3, 4));
    // A second Init changes nothing: its callback never runs, and the list keeps its 20 rows, as
    // the move to row 19 shows.
    fixed->Init(3, [&](Node&, int) { ADD_FAILURE() << "it is built once"; });
    page->Get<ReuseScrollView>()->MoveToIndex(19);
    EXPECT_EQ(rows.back(), 19);
}

TEST_F(Lists, ACarouselGoesRoundAndItsDotsFollow) {
    Node* page = Make(R"(<Node name="page"><ScrollViewController centerOnChild="pages"/>
        <Panel name="cards" clipping="clip" clipRange="0 0 400 200"><ScrollView movement="horizontal"/>
          <Grid name="pages" cellWidth="400" cellHeight="200"><CenterOnChild/>
            <Widget name="a" size="390 190"/><Widget name="b" size="390 190"/><Widget name="c" size="390 190"/></Grid></Panel>
        <Grid name="dots" cellWidth="30"><ScrollViewIndicator centerOnChild="pages" indicatorTemplate="dot"/></Grid>
        <Piece name="dot" size="20 20" active="false"><TweenScale to="2 2 2" duration="0.1" enabled="false"/></Piece></Node>)");
    auto* pages = page->Get<ScrollViewController>();
    bench.Run(0.3);
    // Waits until the move and the growing of the dots are over, then writes the name of the
    // centred card and a star for the chosen dot. Dots grow from 1 to 2, so 1.5 tells them apart.
    const auto shown = [&] {
        bench.Run(0.5);
        std::string dots = pages->currentCenteredObject->name + ' ';
        for (const auto& dot : page->GetBelow<ScrollViewIndicator>()->indicators) dots += dot->GetLocalScale().x > 1.5f ? '*' : '.';
        return dots;
    };
    pages->centerOnChild->CenterOn(FindNode("a"));
    EXPECT_EQ(shown(), "a *..");
    // From the first card this goes round to the last, and the swipe after it comes back over the
    // same seam.
    pages->SwipeLeft();
    EXPECT_EQ(shown(), "c ..*");
    pages->SwipeRight();
    EXPECT_EQ(shown(), "a *..");
}

struct DropDowns : TestScreen {
    UIDropDown* box = Make(R"(
        <Piece name="box" size="200 40"><Button click="Open"/><Label name="chosen" size="180 30"/>
          <Piece name="ground" size="200 10" active="false"/>
          <UIDropDown Contents="red green blue" pivot="Up" ui_lbname="chosen" ui_imgbar="box" ui_imgbg="ground"/></Piece>)")
                          ->Get<UIDropDown>();
    // Told only of choices that are announced, so an empty story means that nobody heard of a
    // change.
    DropDowns() { box->EventChange.Add([this] { story += box->value() + ' '; }); }
    const UIDropDown::ContentObj& Option(std::size_t i) const { return box->ContentObjs()[i]; }
    // Reads where the option is at this moment. The tests give the list 0.4 seconds to open before
    // they ask.
    Vec2 PlaceOf(std::size_t i) const {
        const Vec3 at = Root::Get()->camera->ToScreen(Option(i).Bar->GetPoint(Side::Center));
        return {at.x, at.y};
    }
};

TEST_F(DropDowns, AnOptionIsChosenHoweverLongItIsPressed) {
    EXPECT_EQ(box->ui_lbname->text, "red");
    // Neither a short nor a long press may be lost. The second round chooses blue while it is
    // already chosen, and that is announced again.
    for (const double held : {0.05, 2.0}) {
        bench.Tap("box");
        bench.Run(0.4);
        ASSERT_EQ(box->ContentObjs().size(), 3u);
        EXPECT_EQ(Option(1).Bar->GetNode()->GetLocalPosition().y - Option(2).Bar->GetNode()->GetLocalPosition().y, 45);
        bench.Press(PlaceOf(2));
        bench.Run(held);
        bench.Release();
        EXPECT_EQ(Story(), "blue ");
        EXPECT_FALSE(box->IsActive());
        EXPECT_EQ(box->ui_lbname->text, "blue");
        bench.Run(0.3);
    }
}

TEST_F(DropDowns, AListThatIsSeenLaterKeepsWhatWasChosen) {
    Node* tab = Make(R"(<Widget name="tab" size="200 40" active="false"><Piece name="later" size="200 40"><Label name="word" size="180 30"/>
        <UIDropDown Contents="red green blue" ui_lbname="word" ui_imgbar="later" ui_imgbg="later"/></Piece></Widget>)");
    auto* later = tab->FindBelow("later")->Get<UIDropDown>();
    // Set while the tab has never been shown. Starting up later must not put the first option,
    // red, back.
    later->OnChange("blue", false);
    tab->SetActive(true);
    bench.Run(0.1);
    EXPECT_EQ(later->ui_lbname->text, "blue");
}

TEST_F(DropDowns, ATapElsewhereOrOnADisabledOptionOnlyCloses) {
    box->OnAddDisble(1);
    bench.Tap("box");
    bench.Run(0.4);
    // Option 1 is disabled: the tap closes the list and chooses nothing.
    bench.Tap(PlaceOf(1));
    bench.Run(0.3);
    EXPECT_FALSE(box->IsActive());
    bench.Tap("box");
    bench.Run(0.4);
    EXPECT_TRUE(box->IsActive());
    bench.Tap(Vec2{20, 20});
    bench.Run(0.3);
    EXPECT_FALSE(box->IsActive());
    // The button must work again after closing, or the list could not be opened a second time.
    EXPECT_TRUE(box->GetNode()->Get<Button>()->isEnabled);
    EXPECT_EQ(Story(), "");
    // With false the change is made silently; code may set even the option disabled above. A word
    // that is not among the contents changes nothing, so the index stays at 1 and no event is
    // sent.
    box->OnChange("green", false);
    box->OnChange("none of them", true);
    EXPECT_EQ(box->Index(), 1);
    EXPECT_EQ(Story(), "");
}

// As on a page: anchored to an edge, with a "back" button that has the same key.
TEST_F(DropDowns, EscapeClosesTheListBeforeThePage) {
    Node* page = Make(R"(<Widget name="page" size="800 600">
        <Use template="ui/kit/DropDown" name="kit" size="340 92" right="1 -18" bottom="0 400">
          <UIDropDown Contents="red green blue"/></Use>
        <Widget name="leave" size="40 40" at="-300 0"><Button key="escape"/></Widget></Widget>)");
    auto* list = page->FindBelow("kit")->Get<UIDropDown>();
    page->FindBelow("leave")->Get<Button>()->click.Add([this] { story += "left "; });
    // ASSERT_TRUE leaves only this lambda, so a list that fails to open does not end the test
    // here.
    const auto open = [&] {
        bench.Tap("kit");
        bench.Run(0.4);
        ASSERT_TRUE(list->IsActive());
    };
    open();
    const Vec3 blue = Root::Get()->camera->ToScreen(list->ContentObjs()[2].Bar->GetPoint(Side::Center));
    bench.Tap(Vec2{blue.x, blue.y});
    EXPECT_EQ(list->value(), "blue");
    bench.Run(0.3);
    open();
    // Both the open list and the page's button listen for escape. The first press may reach only
    // the list, and the second one leaves the page.
    bench.PressKey(Key::escape);
    EXPECT_FALSE(list->IsActive());
    EXPECT_EQ(Story(), "");
    bench.PressKey(Key::escape);
    EXPECT_EQ(Story(), "left ");
}

TEST_F(TestScreen, ATapChoosesOneOfManyAndItsButtonHearsOfItAfterwards) {
    Button::playSound = [this](std::string_view sound) { story += "(" + std::string(sound) + ")"; };
    Node* page = Make(R"(<Node name="page">
        <Use template="ui/kit/Tab" name="deals" at="-500 300"><Choice isChosen="true" opens="gold"/></Use>
        <Use template="ui/kit/Tab" name="heroes" at="-200 300" sound="sfx_select"><Choice opens="silver"/></Use>
        <Node name="gold"/><Node name="silver"/>
        <Grid name="grid" cellWidth="300" cellHeight="320"><Use template="ui/kit/Card" name="card" active="false">
          <Choice chosen="card/check" ring="8"/><Obj/></Use></Grid></Node>)");
    // FindNode passes over nodes that are switched off, so this names the contents that are open.
    const auto open = [&] { return std::string(FindNode("gold") ? "gold" : "") + (FindNode("silver") ? "silver" : ""); };
    EXPECT_EQ(open(), "gold");
    page->FindBelow("heroes")->Get<Button>()->click.Set([&] { story += open(); });
    bench.Tap("heroes");
    // The sound comes first, and by the time the button's own handler runs the choice has been
    // made: the handler already finds silver open.
    EXPECT_EQ(Story(), "(sfx_select)silver");
    EXPECT_TRUE(page->FindBelow("heroes")->FindBelow("open")->IsActive() && !page->FindBelow("deals")->FindBelow("open")->IsActive())
        << "the bright one is the open one";

    auto* grid = page->FindBelow("grid")->Get<Grid>();
    FillList(*grid, Ref<Obj>(page->FindBelow("card")->Get<Obj>()), std::vector{1, 2, 3}, [](Obj& card, int number) {
        // Chooses a card while the list is still being filled; the third card, made afterwards,
        // must not disturb that.
        if (number == 2) Choice::Choose(card);
    });
    const auto rings = [&] {
        std::vector<float> all;
        for (const Node* card : grid->GetArranged()) all.push_back(card->Get<Piece>()->ring);
        return all;
    };
    // The ring of 8 marks the chosen card. A click on the third moves it there, since one choice
    // in a group ends the other.
    EXPECT_THAT(rings(), ElementsAre(0, 8, 0));
    grid->GetArranged()[2]->Get<Button>()->Click();
    EXPECT_THAT(rings(), ElementsAre(0, 0, 8));
    // Leaving ends the choice without making another, so the group then has none.
    Choice::Of(*grid->GetNode())->Leave();
    EXPECT_EQ(Choice::Of(*grid->GetNode()), nullptr);
}

TEST_F(TestScreen, OneTabIsOpenAndTheOthersCanBePressed) {
    Node* page = Make(R"(<Node name="page"><UITaps><tapMain TapObjects="a b" IconColor="#ffffff #ff0000"/></UITaps>
        <Piece name="a" at="-100 0" size="90 40"><Button click="OnTap"/>
          <UITaps><tapObject tapID="gold" t_root="goldList" ui_btn="a"/></UITaps></Piece>
        <Piece name="b" at="100 0" size="90 40"><Button click="OnTap"/>
          <UITaps><tapObject tapID="silver" t_root="silverList" ui_btn="b"/></UITaps></Piece>
        <Node name="goldList"/><Node name="silverList"/></Node>)");
    const auto open = [&] { return std::string(FindNode("goldList") ? "gold" : "") + (FindNode("silverList") ? "silver" : ""); };
    bench.Tap("a");
    // Until InitTap has run, a tap on a tab only writes to the log.
    EXPECT_THAT(bench.TakeLog(), testing::HasSubstr("Not Use By Master"));
    page->Get<UITaps>()->InitTap([this](const std::string& id) { story += id + ' '; });
    // InitTap opens the first tab by itself. Gold is noted once in all, although that tab is also
    // tapped afterwards.
    EXPECT_EQ(open(), "gold");
    bench.Tap("a");
    bench.Tap("b");
    EXPECT_EQ(open(), "silver");
    EXPECT_EQ(Story(), "gold silver ");
}

}  // namespace
