/*
 * Checks names from typing to the closing of the page: how they are cut to a width, which ones are
 * settled without the server, and how the page takes keys and lets go. Callbacks write into the
 * story, which the tests compare as text.
 */
#include "screens/account/RenamePage.h"

#include "player/SamplePlayer.h"
#include "player/views/Profile.h"
#include "screens/account/StartAccount.h"
#include "screens/flow/FlowParts.h"
#include "screens/shared/CharacterPreview.h"
#include "ui/TestScreen.h"

namespace {

TEST(Names, AreCutToTheirMaximumWidth) {
    // Ten units fit: a Latin letter takes one, a Chinese character two. "abcdefghi二" would need 9
    // + 2 = 11, so its last character goes as a whole.
    for (const auto& [typed, kept] : {std::pair{"abcdefghij", "abcdefghij"},
                                      {"abcdefghijk", "abcdefghij"},
                                      {"二三四五六", "二三四五六"},
                                      {"二三四五六七", "二三四五六"},
                                      {"abcdefghi二", "abcdefghi"},
                                      {"", ""}})
        EXPECT_EQ(RenamePage::ValidateLenghtName(typed), kept);
}

struct Rename : TestScreen {
    Rename() {
        StartAccount();
        engine::AddBehaviourKinds<CharacterPreview>();
    }
    const SamplePlayer player;
};

TEST_F(Rename, TooShortOrUnchangedNamesNeedNoServer) {
    const auto tell = [this](const char* what) { return [this, what](const std::string& text) { story += what + text + ' '; }; };
    const std::string own = Owner::User->Profile->DisplayName();
    // Spaces and the mark don't count: "a b!" leaves two letters, which are too few, and the
    // player's own name comes out unchanged and is accepted.
    for (const std::string& typed : {std::string("a b!"), own, own.substr(0, 2) + ' ' + own.substr(2) + '!'})
        RenamePage::IsVerifyDisplayname(typed, tell("is "), tell("not "));
    EXPECT_EQ(Story(), "not fail_atleast is " + own + " is " + own + ' ');
}

TEST_F(Rename, TypingWorksWithoutTappingTheField) {
    RenamePage::OpenPage({});
    bench.Run(0.5);
    bench.Type("Mochi");
    bench.Frame();
    EXPECT_EQ(RenamePage::Instant->lb_plate->text, "Mochi");
}

TEST_F(Rename, ClosingThePageContinuesWithoutAName) {
    FlowParts::Get().screens.AskName([this] { story += "menu "; });
    bench.Run(0.5);
    EXPECT_EQ(Story(), "");
    bench.Tap("back");
    bench.Run(0.5);
    EXPECT_EQ(Story(), "menu ");
}

}  // namespace
