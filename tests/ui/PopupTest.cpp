/*
 * Checks popups from their content to their end: the texts, icons, cards and buttons they show,
 * the callbacks they make, and what closes them. Content goes through PopupPage::Open, and a frame
 * later the labels are filled and can be compared. Callbacks write words into the story, whose
 * order and number show who was called and how often. Pages::Pages and weak references tell
 * whether a popup is still there.
 */
#include "TestScreen.h"
#include "gamedata/language/Language.h"
#include "ui/popups/ConfirmPopup.h"
#include "ui/popups/InformationPopup.h"
#include "ui/popups/NotificationPopup.h"

namespace {

using namespace engine;
using testing::HasSubstr;

struct Popups : TestScreen {
    // Runs a frame after opening, so the popup has filled its labels when it is returned. The
    // result is null if the type opens another class than T.
    template <class T = ConfirmPopup> T* Open(PopupType type, PopupContent content) {
        auto* popup = dynamic_cast<T*>(PopupPage::Open(type, std::move(content)));
        bench.Frame();
        return popup;
    }
    std::function<void()> Note(std::string what) {
        return [this, what] { story += what + ' '; };
    }
};

TEST_F(Popups, AQuestionClosesBeforeItCallsBackAndTakesOnePress) {
    auto* popup = Open(PopupType::Confirm, {.Header = "Leave?", .Confirm = Note("yes"), .Close = Note("no")});
    const Ref<PopupPage> seen = popup;
    EXPECT_EQ(popup->ui_textHeader->text, "Leave?");
    EXPECT_EQ(popup->ui_textConfirm->text, "ok") << "the key stands for its text here";
    // The callback is read from the content when the button is pressed, so it can still be
    // replaced here. It notes whether the popup was already gone at that moment.
    popup->content.Confirm = [&] { story += seen ? "open " : "closed "; };
    popup->OnConfirmBtn();
    // The question is answered by now, so neither this press nor the close below may add a word.
    popup->OnConfirmBtn();
    popup->OnCloseBtn();
    EXPECT_EQ(Story(), "closed ");

    Open(PopupType::Confirm, {.Confirm = Note("yes"), .Close = Note("no")});
    bench.Run(0.3);
    bench.Tap("no");
    EXPECT_EQ(Story(), "no ");
}

TEST_F(Popups, TheLookFollowsTheContent) {
    EXPECT_FALSE(Open(PopupType::Message, {.Message = "m"})->GetNode()->FindBelow("no")->IsActive());
    auto* question = Open(PopupType::Confirm, {.Message = "m", .Count = 1, .Icon = Asset<Texture>(Texture::Missing())});
    EXPECT_EQ(question->layout->lastcurrent->ID, "confirm-img");
    EXPECT_TRUE(question->GetNode()->FindBelow("no")->IsActive());
    // A count of 1 isn't written out; only from 2 on, as below, does the label show it.
    EXPECT_EQ(question->ui_textCount->text, "");
    EXPECT_EQ(Open(PopupType::Message, {.Count = 2})->ui_textCount->text, "x2");

    const auto heightOf = [&](const char* header) {
        // The parent of the description is what moves with the layout. It must stand higher when
        // there is no header to leave room for.
        const Node* text = Open(PopupType::Confirm, {.Header = header, .Message = "m"})->ui_textDescription->GetNode()->GetParent();
        return text->GetLocalPosition().y;
    };
    EXPECT_GT(heightOf(""), heightOf("h")) << "a hole where others have a headline";
}

TEST_F(Popups, WordsOfAMessageHaveColours) {
    auto* popup = Open(PopupType::Message, {.Message = "Burn: 3, FF", .ParagraphColors = {{"Burn", {1, 0, 0, 1}}, {"FF", {0, 0, 1, 1}}}});
    // The whole message has a base colour and each word its own inside it. The word FF also occurs
    // in the tag FF0000 put around Burn, and must not be coloured there.
    EXPECT_EQ(popup->ui_textDescription->text, "[5F5488][FF0000]Burn[-]: 3, [0000FF]FF[-][-]");
}

TEST_F(Popups, TheFontFollowsTheLanguage) {
    LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::CN), false);
    auto* popup = Open(PopupType::Message, {.Header = "h", .Message = "m"});
    EXPECT_EQ(popup->ui_textHeader->font.GetName(), "header-zh");
    EXPECT_EQ(popup->ui_textDescription->font.GetName(), "body-zh");
}

TEST_F(Popups, RewardsAreCardsAndASingleOneIsDescribed) {
    // The fixture's table has no name for popup_reward, so the header shows the key, while its
    // description "got {$reward}" is filled with the name of the single reward.
    auto* one = Open(PopupType::Reward, {.rewards = {{.Name = "Gems", .Amount = "x20"}}});
    EXPECT_EQ(one->ui_textHeader->text, "popup_reward");
    EXPECT_EQ(one->ui_textDescription->text, "got Gems");
    EXPECT_EQ(one->ui_textCount->text, "x20");

    auto* three =
        Open(PopupType::Reward, {.Message = "Well done", .rewards = {{.Name = "a"}, {.Name = "b", .Amount = "x2"}, {.Name = "c"}}});
    // A message given by the caller wins over the description from the table.
    EXPECT_EQ(three->ui_textDescription->text, "Well done");
    const auto cards = three->ui_grid->GetArranged();
    ASSERT_EQ(cards.size(), 3u);
    EXPECT_EQ(cards[1]->Get<Obj>()->label_count->text, "x2");
    EXPECT_LT(cards[0]->GetLocalPosition().x, cards[1]->GetLocalPosition().x) << "laid out already";
}

TEST_F(Popups, TheNextNotificationEndsTheOneBefore) {
    Open<NotificationPopup>(PopupType::Notification, {.Message = "1", .Confirm = Note("first")});
    // Opening the second ends the first, which calls its Confirm. The second then ends by its own
    // time of 1 s, within the 1.2 s below, and calls back too.
    Open<NotificationPopup>(PopupType::Notification, {.Message = "2", .Confirm = Note("second"), .timetoClose = 1});
    EXPECT_EQ(Story(), "first ");
    EXPECT_EQ(Page::Pages.size(), 1u);
    bench.Run(1.2);
    EXPECT_EQ(Story(), "second ");
    EXPECT_TRUE(Page::Pages.empty());
}

TEST_F(Popups, ThreeButtonsStandSideBySideAndADisabledOneStaysOff) {
    // Opened without the helper above, whose frame would come before the button is disabled.
    auto* popup = dynamic_cast<ConfirmPopup*>(PopupPage::Open(
        PopupType::Confirm,
        {.Message = "Open it now?", .ButtonText = "Open", .OptionText = "Keep", .Confirm = Note("open"), .Option = [this](const auto&) {
             story += "keep ";
         }}));
    popup->ui_buttonConfirm->isEnabled = false;  // before its look is created
    bench.Run(0.4);
    EXPECT_EQ(popup->ui_textOption->text, "Keep");
    std::vector<std::pair<float, float>> parts;
    for (const char* name : {"no", "option", "yes"}) {
        const auto* widget = popup->GetNode()->FindBelow(name)->Get<Widget>();
        // Left and right edges from the middle and half the width; each button must begin to the
        // right of where the one before ends.
        const float x = widget->GetNode()->GetLocalPosition().x, half = float(widget->GetWidth()) / 2;
        if (!parts.empty()) {
            EXPECT_LT(parts.back().second, x - half);
        }
        parts.push_back({x - half, x + half});
    }
    EXPECT_GT(parts.front().first, -430);
    // The disabled button neither calls back nor closes the popup, so the option can still be
    // tapped afterwards.
    bench.Tap("yes");
    EXPECT_EQ(Story(), "");
    bench.Tap("option");
    EXPECT_EQ(Story(), "keep ");
    EXPECT_TRUE(Page::Pages.empty());
}

TEST_F(Popups, ABubbleStaysOnTheScreenAndGoesWithThePointer) {
    // The target spans 900 to 960 across and 470 to 530 upwards, so it touches the right edge of a
    // screen that is 1920 units wide.
    Node* target = Make(R"(<Piece name="target" at="930 500" size="60 60"/>)");
    bench.Point(Vec2{1270, 700});
    const Ref<InformationPopup> bubble = Open<InformationPopup>(
        PopupType::Information, {.Message = "A long text that explains what this little thing at the edge of the screen can do for you",
                                 .timetoClose = 0,
                                 .targetTransform = target});
    // A time of 0 means no limit: the bubble outlasts 3 s.
    bench.Run(3);
    ASSERT_TRUE(bubble);
    // Half a unit of tolerance beyond the right edge at 960.
    EXPECT_LE(root->ToLocal(bubble->popup->GetPoint(Side::TopRight)).x, 960.5f);
    EXPECT_LT(root->ToLocal(bubble->popup->GetPoint(Side::TopRight)).y, 470) << "below its target";
    // Both points still lie on the target, at 922.5 and 913.5 units. What counts is the way from
    // the opening point at 1270: 15 pixels keep the bubble, 21 end it.
    bench.Point(Vec2{1255, 700});
    EXPECT_TRUE(bubble);
    bench.Point(Vec2{1249, 700});
    EXPECT_FALSE(bubble);

    const Ref<InformationPopup> timed = Open<InformationPopup>(PopupType::Information, {.Message = "m", .timetoClose = 1});
    bench.Run(0.8);
    EXPECT_TRUE(timed);
    bench.Run(0.5);
    EXPECT_FALSE(timed);

    const Ref<InformationPopup> first = Open<InformationPopup>(PopupType::Information, {.Message = "m"});
    const Ref<InformationPopup> second = Open<InformationPopup>(PopupType::Information, {.Message = "m"});
    EXPECT_FALSE(first) << "two bubbles lie over each other";
    EXPECT_TRUE(second);
}

}  // namespace
