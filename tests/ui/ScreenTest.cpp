// A screen from its opening to its end.
#include "ui/Screen.h"

#include "engine/Answer.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "ui/lists/FillList.h"
#include "TestScreen.h"

namespace {

using namespace engine;

class GiftRow : public Behaviour {
public:
    Ref<Label> label;
    // Set for each row by the page's OnInit. It must be filled before the row can be tapped, since
    // calling an empty function throws.
    std::function<void()> take;
    void Take() { take(); }
    FIELDS_AFTER(Behaviour, label);
    // Makes Take known by name, as the button in the row's template asks for it with click="Take".
    CALLS(Take);
};

class GiftPage : public Screen<GiftPage> {
public:
    static constexpr std::string_view source = "pages/GiftPage";

    Ref<Label> title;
    Ref<Grid> list;
    Ref<GiftRow> row;
    std::vector<std::string> gifts;  // set by the code that opens the page
    std::string taken;
    // Static, so a test can answer without the page. Each OnLoad overwrites it, so a test that
    // wants to answer an earlier request has to take it out first.
    static inline std::function<void(std::int32_t)> onCounted;  // the server's answer, when it comes

    // Runs in the frame after opening, when the gifts are set, and again on every new opening, so
    // it writes the title and list from scratch.
    void OnInit() override {
        title->text = std::to_string(gifts.size()) + " gifts";
        FillList(*list, row, gifts, [this](GiftRow& each, const std::string& gift) {
            each.label->text = gift;
            // The gift is copied, because the tap comes long after FillList has returned.
            each.take = [this, gift] { taken += gift; };
        });
    }
    Routine OnLoad() override {
        const std::string before = title->text;
        // The routine rests here until the test calls onCounted. The title was kept beforehand and
        // is joined with the count only then.
        const std::int32_t count = co_await Answer<std::int32_t>([&](auto done) { onCounted = done; });
        title->text = before + " of " + std::to_string(count);
    }
    FIELDS_AFTER(Page, title, list, row);
};

struct Screens : TestScreen {
    Screens() {
        AddBehaviourKinds<GiftPage, GiftRow>();
        UnloadResources();
        AddLoader<Template>([](const std::string& name) {
            // Every template but this page's comes from the project's files, so the kit parts used
            // below are the real ones. The loader's caller takes over the released template.
            if (name != GiftPage::source) return ReadTemplate(name, ReadAsset(name + ".prefab").value()).release();
            return ReadTemplate(name, R"(<GiftPage name="GiftPage" pageLayer="ContentPage">
                <Use template="ui/kit/BackButton" name="back" left="0 40" top="1 -40" click="ClosePage"/>
                <Label name="title" at="0 440" size="900 90" fontSize="68"/>
                <Grid name="list" cellWidth="1000" cellHeight="124" arrangement="vertical" pivot="Top" at="0 300">
                  <Use template="ui/kit/ListRow" name="row" active="false"><GiftRow label="row/title"/><Button click="Take"/></Use>
                </Grid></GiftPage>)").release();
        });
    }
    // Loaders and loaded templates are shared by all tests, so the usual loader is put back for
    // those that follow.
    ~Screens() override {
        UnloadResources();
        AddTemplateLoader();
    }
};

TEST_F(Screens, AScreenIsOpenedFilledTappedAndClosed) {
    GiftPage::OpenPage()->gifts = {"hat", "coins", "gem"};
    bench.Frame();
    GiftPage* page = GiftPage::Instant.Get();
    EXPECT_EQ(page->title->text, "3 gifts");
    const auto rows = page->list->GetArranged();
    ASSERT_EQ(rows.size(), 3u);
    bench.Run(0.1);
    // Tapping the second row must take "coins", which shows that each row got its own callback.
    const Vec3 second = Root::Get()->camera->ToScreen(rows[1]->GetPosition());
    bench.Tap(Vec2{second.x, second.y});
    EXPECT_EQ(page->taken, "coins");

    GiftPage::OpenPage()->gifts = {"last"};
    bench.Frame();
    EXPECT_EQ(GiftPage::Instant, page) << "the open one begins anew";
    EXPECT_EQ(page->list->GetArranged().size(), 1u) << "and its list is refilled, not added to";

    bench.Tap("back");
    EXPECT_FALSE(GiftPage::Instant);
    EXPECT_NE(GiftPage::GetOrOpen(), nullptr);
}

TEST_F(Screens, AnAnswerReachesOnlyThePageThatStillWaits) {
    GiftPage* page = GiftPage::OpenPage();
    bench.Frame();
    // Takes out the answer of the first opening before the second one stores its own, so both can
    // be given in turn.
    const auto late = std::exchange(GiftPage::onCounted, nullptr);
    page->gifts = {"hat"};
    GiftPage::OpenPage();
    bench.Frame();
    // The first request belongs to an opening that has been replaced, so its 7 must not reach the
    // title.
    late(7);
    bench.Run(0.1);
    EXPECT_EQ(page->title->text, "1 gifts") << "what was asked at the first opening";
    GiftPage::onCounted(8);
    bench.Run(0.1);
    EXPECT_EQ(page->title->text, "1 gifts of 8");
    GiftPage::OpenPage();
    bench.Frame();
    page->ClosePage();
    // An answer to a closed page: nothing is compared, it only has to pass without harm.
    GiftPage::onCounted(9);
    bench.Run(0.1);
}

}  // namespace
