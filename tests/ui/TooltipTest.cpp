/*
 * Checks when an explaining bubble opens and closes over a widget: by a resting pointer, a held
 * finger, a click, a time limit, or the end of what it explains. A test picks a device type, makes
 * a coin that carries the service, moves the pointer and lets time pass. There is one open bubble
 * at most to look at, kept in a static reference that the checks read.
 */
#include "TestScreen.h"
#include "engine/input/Input.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/manual/ManualData.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/overlays/TooltipsGraphic.h"

namespace {

using namespace engine;
using OpenType = PopupInfoService::OpenType;

struct Tooltips : TestScreen {
    // Taken before a test changes the shared setting and put back in the destructor, so the next
    // tests start with the same device.
    const DeviceType device = ZarnikSetting::Instance().DeviceType;
    Node* coin = nullptr;

    ~Tooltips() override { ZarnikSetting::Instance().DeviceType = device; }
    void UseDevice(DeviceType type) {
        ZarnikSetting::Instance().DeviceType = type;
        coin = Make(R"(<Piece name="coin" at="300 0" size="80 80"><PopupInfoService text_key="popup_reward" openType="hover"/></Piece>)");
    }
    static bool IsOpen() { return bool(PopupInfoService::popupinfo); }
};

TEST_F(Tooltips, APointerThatRestsGetsABubbleUntilItLeaves) {
    UseDevice(DeviceType::PC);
    bench.Point("coin");
    // The bubble is still missing after 0.15 s and there after 0.25 s, so the wait ends between
    // the two.
    bench.Run(0.15);
    EXPECT_FALSE(IsOpen());
    bench.Run(0.1);
    ASSERT_TRUE(IsOpen());
    // Nothing fills {$reward} here, so the name of the gap itself is shown.
    EXPECT_EQ(PopupInfoService::popupinfo->content.Message, "got reward");
    EXPECT_TRUE(PopupInfoService::popupinfo->content.isIgnoreBG);
    bench.Run(4);
    EXPECT_TRUE(IsOpen()) << "it has no time";
    bench.Point(Vec2{100, 100});
    EXPECT_FALSE(IsOpen());

    bench.Point("coin");
    // Shorter than the wait, so the press comes before any bubble. The 0.5 s after it would have
    // been enough to open one.
    bench.Run(0.1);
    bench.Press("coin");
    bench.Run(0.5);
    EXPECT_FALSE(IsOpen()) << "pressing it asks for no explanation";
}

TEST_F(Tooltips, WhatAppearsBelowAPointerExplainsNothingUntilItMoves) {
    UseDevice(DeviceType::PC);
    bench.Point("coin");
    coin->SetActive(false);
    bench.Run(0.1);
    coin->SetActive(true);
    bench.Run(1);
    EXPECT_FALSE(IsOpen());
    // Two pixels are enough to count as a move and start the wait.
    bench.Point(GetPointer() + Vec2{2, 0});
    bench.Run(0.3);
    EXPECT_TRUE(IsOpen());
}

TEST_F(Tooltips, AFingerHasToStay) {
    UseDevice(DeviceType::Mobile);
    bench.Press("coin");
    bench.Run(0.1);
    // Let go after 0.1 s, the finger was too short. Held for 0.3 s it opens the bubble, and
    // letting go closes it at once.
    bench.Release();
    bench.Run(0.3);
    EXPECT_FALSE(IsOpen());
    bench.Press("coin");
    bench.Run(0.3);
    EXPECT_TRUE(IsOpen());
    bench.Release();
    EXPECT_FALSE(IsOpen());
}

TEST_F(Tooltips, AClickOpensAndTheNextOneOnlyCloses) {
    Node* gem = Make(R"(<Piece name="gem" at="-300 0" size="80 80"><PopupInfoService text_key="gem" openType="closebyclicking"/></Piece>)");
    int asked = 0;
    gem->Get<PopupInfoService>()->OnActiveTrigger = [&](auto&) { ++asked; };
    bench.Tap("gem");
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(PopupInfoService::popupinfo->content.Message, "gem") << "a key without a text stands for itself";

    // The coin is null in this test, as no device was chosen. This call only closes the gem's
    // bubble; a new one can open from the next frame on.
    EXPECT_EQ(PopupInfoService::OpenPopupInfo("other", coin, OpenType::closebytiming), nullptr);
    EXPECT_EQ(PopupInfoService::OpenPopupInfo("other", coin, OpenType::closebytiming), nullptr)
        << "still the frame in which the first one went";
    bench.Frame();
    EXPECT_NE(PopupInfoService::OpenPopupInfo("other", coin, OpenType::closebytiming), nullptr);
    // Open after 2.9 s and gone after 3.3 s: this kind of bubble ends by itself in between.
    bench.Run(2.9);
    EXPECT_TRUE(IsOpen());
    bench.Run(0.4);
    EXPECT_FALSE(IsOpen());
}

TEST_F(Tooltips, AHiddenWidgetTakesItsBubbleAlong) {
    UseDevice(DeviceType::PC);
    bench.Point("coin");
    bench.Run(0.3);
    ASSERT_TRUE(IsOpen());
    // Checked without a frame in between: hiding the widget must close the bubble at once.
    coin->SetActive(false);
    EXPECT_FALSE(IsOpen());
}

TEST_F(Tooltips, ABubbleClosesWithThePageThatItExplains) {
    Node* card = Make(R"(<Page name="page"><Piece name="card" size="80 80"/></Page>)");
    PopupInfoService::OpenPopupInfo("popup_reward", card->FindBelow("card"), OpenType::closebyclicking);
    bench.Run(0.5);
    ASSERT_TRUE(IsOpen());
    card->Get<Page>()->ClosePage();
    bench.Run(0.1);
    EXPECT_FALSE(IsOpen());
}

TEST_F(Tooltips, TheManualFillsWordsIntoItsPicture) {
    // The property names the graphic first and then the words for its labels, in order. With two
    // words the third label stays empty.
    ManualData::InitDataTable(
        GameDataTable::ReadData("ID\tisEnable\tProperty\tExampleType\tExampleUrl\ndig\ttrue\ttooltips_big,A,B\ttexture\t\n"));
    PopupInfoService::OpenPopupInfoWidget("dig", coin, OpenType::closebyclicking);
    // A manual bubble doesn't open within the call; it is there 0.2 s later.
    EXPECT_FALSE(IsOpen());
    bench.Run(0.2);
    ASSERT_TRUE(IsOpen());
    const auto* shown = PopupInfoService::popupinfo->t_content->GetBelow<TooltipsGraphic>();
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->lb_textOnImgs[0]->text, "A");
    EXPECT_EQ(shown->lb_textOnImgs[1]->text, "B");
    EXPECT_EQ(shown->lb_textOnImgs[2]->text, "");
    EXPECT_EQ(shown->widget->GetWidth(), 960) << "the large one";
    EXPECT_GT(PopupInfoService::popupinfo->popup->GetWidth(), 960) << "the bubble goes around it";
}

}  // namespace
