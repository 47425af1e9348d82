// The screen of docs/screens.md, with the template that stands there.
#include "ProjectPaths.h"
#include "ui/Screen.h"

#include "TestScreen.h"
#include "core/Files.h"
#include "engine/widgets/Grid.h"
#include "ui/widgets/FillList.h"

namespace {

using namespace engine;

class GiftPage : public Screen<GiftPage> {
public:
    static constexpr std::string_view source = "pages/GiftPage";

    Ref<Label> title;
    Ref<Grid> list;
    Ref<Obj> row;  // a hidden sample
    std::vector<std::string> gifts;  // set by whoever opens the page
    std::string taken;

    void OnInit() override {
        title->text = std::to_string(gifts.size()) + " gifts";
        FillList(*list, row->GetNode(), gifts, [this](Obj& each, const std::string& gift) {
            each.label_header->text = gift;
            each.Onclick = [this, gift](Obj&) { taken += gift; };
        });
    }
    FIELDS_AFTER(Page, title, list, row);
    NEEDED(title, list, row);
};

struct Screens : TestScreen {
    Screens() {
        AddBehaviourKinds<GiftPage>();
        UnloadResources();
        AddLoader<Template>([](const std::string& name) {
            if (name != GiftPage::source) return ReadTemplate(name, ReadAsset(name + ".prefab").value()).release();
            const std::string page = core::ReadFile(PROJECT_FOLDER "/docs/screens.md").value();
            const std::size_t from = page.find("<GiftPage "), to = page.find("</GiftPage>");
            return ReadTemplate(name, page.substr(from, to - from) + "</GiftPage>").release();
        });
    }
    ~Screens() override {
        UnloadResources();
        AddTemplateLoader();
    }
};

TEST_F(Screens, AScreenIsOpenedFilledTappedAndClosed) {
    GiftPage::OpenPage()->gifts = {"hat", "coins", "gem"};
    bench.Frame();
    GiftPage* page = GiftPage::Find();
    EXPECT_EQ(page->title->text, "3 gifts");
    const auto rows = page->list->GetArranged();
    ASSERT_EQ(rows.size(), 3u);
    bench.Run(0.1);
    const Vec3 second = Root::Get()->camera->ToScreen(rows[1]->GetPosition());
    bench.Tap(Vec2{second.x, second.y});
    EXPECT_EQ(page->taken, "coins");
    EXPECT_EQ(Obj::currentobj->index, 1);

    GiftPage::OpenPage()->gifts = {"last"};
    bench.Frame();
    EXPECT_EQ(GiftPage::Find(), page) << "the open one begins anew";
    EXPECT_EQ(page->list->GetArranged().size(), 1u) << "and its list is refilled, not added to";

    bench.Tap("back");
    EXPECT_EQ(GiftPage::Find(), nullptr);
    EXPECT_NE(GiftPage::Instant(), nullptr);
}

}  // namespace
