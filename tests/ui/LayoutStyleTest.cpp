/*
 * Saves the looks of a few nodes under names, loads them again and checks what comes back. The
 * fixture keeps two looks of one cell, and the tests switch between them. Loading touches only the
 * nodes that the style lists, and its settings can hold back single properties. The last test
 * compares the saved looks of the content with what its templates give today.
 */
#include "ui/layout/LayoutStyle.h"

#include "TestScreen.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/layout/LayoutSaver.h"

namespace {

using namespace engine;

struct Looks : TestScreen {
    // Must stay the first member, because the ones below look up their nodes in it while they are
    // initialised.
    Node* cell = Make(R"(
        <Panel name="cell">
          <LayoutStyle name="layout" nodes="icon title"/>
          <Image name="icon" at="10 20" size="80 60"/>
          <Label name="title" size="200 40" fontSize="32" text="Sword"/>
        </Panel>)");
    LayoutStyle& layout = *cell->GetBelow<LayoutStyle>();
    Node* icon = cell->FindBelow("icon");
    Label* title = cell->FindBelow("title")->Get<Label>();

    // The order matters: "have" is saved from the untouched markup and "nothave" after the
    // changes. Each test therefore starts out looking like "nothave".
    Looks() {
        LayoutStyle::Tools::Save(layout, "have");
        icon->SetLocalPosition({50, 0, 0});
        icon->SetActive(false);
        icon->Get<Image>()->SetSize(30, 30);
        title->fontSize = 44;
        title->text = "Axe";
        title->color = {1, 0, 0, 1};
        LayoutStyle::Tools::Save(layout, "nothave");
    }
};

TEST_F(Looks, ALookRestoresAllButTheTexts) {
    layout.LoadLayout("have");
    EXPECT_TRUE(icon->IsActive());
    EXPECT_EQ(icon->GetLocalPosition(), (Vec3{10, 20, 0}));
    EXPECT_EQ(icon->Get<Image>()->GetSize(), (Size{80, 60}));
    EXPECT_EQ(title->fontSize, 32);
    // The text was "Sword" when this look was saved, yet the present one stays, while the font
    // size goes back from 44 to 32.
    EXPECT_EQ(title->text, "Axe");
    layout.LoadLayout("nothave");
    EXPECT_FALSE(icon->IsActive());
    EXPECT_EQ(title->color, (Color{1, 0, 0, 1}));
}

TEST_F(Looks, SettingsAndIgnoredKeysKeepWhatIsThere) {
    layout.setting.color = layout.setting.texture_size = false;
    layout.setting.ignore = {"activeSelf"};
    layout.LoadLayout("have");
    EXPECT_FALSE(icon->IsActiveSelf());
    EXPECT_EQ(icon->Get<Image>()->GetSize(), (Size{30, 30}));
    EXPECT_EQ(title->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(title->fontSize, 32);
}

TEST_F(Looks, AMissingLookIsReportedForEachNode) {
    LayoutStyle::Tools::RemoveStyle(layout, "have");
    bench.TakeLog();
    layout.LoadLayout("have");
    // One line for the icon and one for the title. Both nodes stay as they were.
    EXPECT_EQ(bench.TakeLog(), "Not Found StyleID : have\nNot Found StyleID : have\n");
    EXPECT_FALSE(icon->IsActiveSelf());
}

TEST_F(Looks, PanelsOfAPageKeepTheirLayer) {
    Node* made =
        Make(R"(<Page name="page" pageLayer="Popup"><LayoutStyle name="layout" nodes="list"/><Panel name="list" depth="3"/></Page>)");
    auto* page = made->Get<Page>();
    page->OnFindPanelReference(false);
    page->manageDepth(0);
    auto& style = *made->GetBelow<LayoutStyle>();
    LayoutStyle::Tools::Save(style, "a");
    style.LoadLayout("a");
    // The markup gives 3 and the page adds 400 for its layer. Loading must neither drop that share
    // nor add it again.
    EXPECT_EQ(made->FindBelow("list")->Get<Panel>()->depth, 403);
}

TEST_F(TestScreen, TheLooksOfAllTemplatesAreSaved) {
    bench.SetScreenSize(1920, 1080);
    constexpr std::string_view ending = ".looks.prefab";
    for (const std::string& file : FindAssets(ending)) {
        // The ending is cut off to get the name: "a/b.looks.prefab" gives "a/b", whose saved looks
        // are in "a/b.looks.json".
        const std::string name = file.substr(0, file.size() - ending.size());
        EXPECT_TRUE(LayoutSaver::Save(name) == ReadAsset(name + ".looks.json"))
            << "build the content, or run build/game/tools/save-looks " << name;
    }
}

}  // namespace
