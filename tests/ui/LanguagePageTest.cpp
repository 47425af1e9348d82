/*
 * Checks when a player is asked for a language, in which order the choices stand and what is
 * remembered. Each test sets the language of the device, opens the page and reads the result from
 * the page, the story and LanguageTools. The build's settings are shared by the whole program, so
 * the fixture keeps a copy and puts it back at the end.
 */
#include "TestScreen.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/language/Language.h"
#include "ui/language/LanguagePage.h"

namespace {

using testing::ElementsAre;

struct LanguageChoice : TestScreen {
    ZarnikSetting build = ZarnikSetting::Instance();
    ~LanguageChoice() override { ZarnikSetting::Instance() = build; }

    LanguagePage* Open(std::string device) {
        bench.GetDevice().language = [device] { return device; };
        // Gives null when there is nothing to ask. The callback runs in that case too, so whoever
        // waits for a choice can go on.
        LanguagePage* page = LanguagePage::OpenPage([this] { story += "chosen "; });
        bench.Run(0.3);
        return page;
    }
    static std::vector<std::string> Names(const LanguagePage& page) {
        std::vector<std::string> names;
        for (const engine::Node* n : page.grid_language->GetArranged()) names.push_back(n->Get<LanguageObj>()->language->Name);
        return names;
    }
};

TEST_F(LanguageChoice, TheBuildsLanguageStandsFirstThenThatOfTheDevice) {
    LanguagePage* page = Open("zh-CN");
    EXPECT_THAT(Names(*page), ElementsAre("English", "中文", "ไทย", "한국어"));
    EXPECT_EQ(page->m_languageObj, page->languageDefault);
    // The list is not in the order seen on screen: Chinese stands second there but is at index 3
    // here.
    EXPECT_EQ(page->languageObjs[3]->lb_language->font.GetName(), "header-zh") << "each in its own letters";
}

TEST_F(LanguageChoice, ConfirmedItIsNeverAskedAgain) {
    LanguagePage* page = Open("ko-KR");
    // Index 1 is Thai, as the check below shows. A name of its own lets the bench find and tap
    // this entry.
    page->languageObjs[1]->GetNode()->name = "wanted";
    bench.Tap("wanted");
    bench.Tap("ok");
    EXPECT_EQ(Story(), "chosen ");
    EXPECT_EQ(LanguageTools::LanguageUsingType(), LanguageType::TH);
    EXPECT_EQ(Open("ko-KR"), nullptr);
    EXPECT_EQ(Story(), "chosen ");
}

TEST_F(LanguageChoice, ClosedItComesBackAtTheNextStart) {
    Open("");
    bench.Tap("close");
    EXPECT_EQ(Story(), "chosen ");
    EXPECT_EQ(LanguageTools::LanguageUsingType(), LanguageType::EN);
    // Closing takes the build's language for now but does not count as a choice, so the page opens
    // again.
    EXPECT_NE(Open(""), nullptr);
}

TEST_F(LanguageChoice, ABuildWithOneLanguageTakesItWhateverWasChosenBefore) {
    LanguageTools::ChangeLanguage(*LanguageTools::GetLanguage(LanguageType::TH), false);
    ZarnikSetting::Instance().BuildData().LanguageList = {LanguageType::CN};
    ZarnikSetting::Instance().BuildData().DefaultLanguage = LanguageType::CN;
    LanguageTools::Reset();
    EXPECT_EQ(Open("en-GB"), nullptr);
    EXPECT_EQ(LanguageTools::LanguageSaved()->languageType, LanguageType::CN);
}

TEST_F(LanguageChoice, ALongListScrollsFromItsTop) {
    auto* page = Open("");
    EXPECT_FALSE(page->isMax);
    page->height_max = 500;
    page->OnInit();
    // With the limit lowered to 500 the list no longer fits, and the background stops growing
    // there.
    EXPECT_TRUE(page->isMax);
    EXPECT_EQ(page->img_bg->GetHeight(), 500);
}

}  // namespace
