// The game's other editions: each leads into the menu, and after any failure the player can try again.
#include <regex>

#include "SignIn.h"
#include "core/Digest.h"
#include "core/Files.h"
#include "engine/Time.h"
#include "player/views/Profile.h"
#include "screens/account/LoginErrorMessage.h"
#include "screens/account/china/RealnameAuthenPage.h"
#include "screens/account/china/RegisterPagePCChina.h"
#include "screens/account/china/UpdateAccountInfoPagePCChina.h"
#include "screens/frontend/WelcomeMessagePage.h"
#include "screens/frontend/platform/ChineseAccountService.h"
#include "screens/frontend/platform/sdk/StandInPage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

using enum PlatformService::Platform;

// Each Play() is a process of its own, so what a run writes to the members here is lost with it.
// Runs hand over results only through the folders of the machine and of the server, which is why
// the checks work on those folders.
class EditionsTest : public SignInTest {
protected:
    // Waits for the window, lets three frames pass and taps the button. False means that no window
    // came; true says only that the tap was made, so callers wait for its effect themselves.
    static bool Presses(Player& player, const std::string& button) {  // in the window of the platform
        if (!player.seat.WaitFor([] { return bool(StandInPage::Instant); })) return false;
        player.Run(3);
        player.seat.bench.Tap(std::string_view(button));
        return true;
    }
    static bool CanStart() { return WelcomeScreen::Instant && WelcomeScreen::Instant->Content->IsActive() && !LoginPage::Instant; }

    // Waits about 30 seconds of real time for a mail beyond those counted in seen; no frame runs
    // meanwhile. The mail whose path sorts last counts as the newest, which relies on names that
    // rise with time. Without a mail the result is empty.
    std::string NextCode() const {
        for (int tries = 0; tries < 30000; ++tries, std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
            const auto mails = engine::ListFiles(server.folder / "mails", ".eml");
            if (mails.size() <= seen) continue;
            ++seen;
            const std::string mail = core::ReadFile(*std::ranges::max_element(mails)).value_or("");
            // The marker has 15 characters and ends in digits itself, so the search begins behind
            // it. If 483920 is the next number after the marker, the first digit found is its 4
            // and not the 1 of "1.7"; six characters from there are the code.
            return lastCode = mail.substr(mail.find_first_of("0123456789", mail.find("line-height:1.7") + 15), 6);
        }
        return {};
    }
    // Fills the form and submits it; the server has to agree.
    void Prove(Player& player, EmailVerificationObj& form, const std::string& email, const std::string& password) const {
        form.ui_inputEmail->SetText(email);
        // Counted before the request goes out: if the mail came first, NextCode() would take it
        // for an old one and wait in vain.
        seen = engine::ListFiles(server.folder / "mails", ".eml").size();  // including those of earlier starts
        form.OnSendEmailVerify();
        // NextCode() runs no frames, so the game gets its time for the request here.
        player.Run(10);
        form.ui_inputVerifyCode->SetText(NextCode());
        form.ui_inputPassword->SetText(password);
        // A failure here leaves only Prove(), not the test that called it. The answer to
        // OnSubmit() isn't awaited either; callers wait for the page that follows.
        ASSERT_TRUE(player.seat.WaitFor([&] { return form.ui_textVerifyStatus->GetNode()->IsActiveSelf(); }));
        form.OnSubmit();
    }
    static void LogIn(Player& player, const std::string& name, const std::string& password) {
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->ui_inputUserName_Login->SetText(name);
        LoginPage::Instant->ui_inputPassword_Login->SetText(password);
        LoginPage::Instant->OnLogin();
    }
    // Hides both forms of the base's Play(), so here the edition has to be named. The addresses
    // are turned to the test's server once the player stands at the title, before play begins.
    void Play(PlatformService::Platform edition, const std::function<void(Player&)>& play) const {
        SignInTest::Play(edition, [&](Player& player) {
            for (auto& build : ZarnikSetting::Instance().developmentBuildDatas) build.StrapiDomian = "http://" + server.address;
            play(player);
        });
    }
    // Ends the run by _exit(), which skips destructors and exit handlers. Nothing is saved on the
    // way out, so whatever the next run should find has to be stored already.
    void PlayUntilKilled(const std::function<void(Player&)>& play) const {
        Play(PCChina, [&](Player& player) {
            play(player);
            ExpectSecretsKept(player);
            // _exit() doesn't write out buffered output, so messages about failures could be lost
            // without this.
            std::fflush(nullptr);
            ::_exit(testing::Test::HasFailure());
        });
    }
    // Other users of the machine can't read files with mails or the identity card; no file has passwords, and logs have none of this.
    void ExpectSecretsKept(Player& player) const {
        // Two lists for files: passwords are forbidden in each of them, while the name, the card
        // number and the text of mails may stand in files closed to others.
        const std::regex password("(first|second|third) password"), own("李伟|11010519900307001X|line-height:1.7");
        // Logs are held to more: the first eight digits of the card number are enough, as is a run
        // of 32 hexadecimal digits. The code stands between word borders, so that its digits
        // inside a longer number don't count. While there is no code this part is left out,
        // because two bare borders would match at any word.
        const std::regex secret("(first|second|third) password|李伟|11010519|stand-in-token|[0-9a-f]{32}" +
                                (lastCode.empty() ? "" : "|\\b" + lastCode + "\\b"));
        const std::string log = player.seat.bench.TakeLog();
        EXPECT_FALSE(std::regex_search(log, secret)) << log;
        for (const auto& folder : {pc.folder, server.folder})
            for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
                if (!file.is_regular_file()) continue;
                const std::string text = core::ReadFile(file.path()).value_or("");
                const bool isLog = file.path().extension() == ".log",
                           isOpen = (file.status().permissions() & others) != std::filesystem::perms::none;
                EXPECT_FALSE(std::regex_search(text, isLog ? secret : password)) << file.path();
                EXPECT_FALSE(isOpen && std::regex_search(text, own)) << file.path();
            }
    }
    // The bits for the group and for everybody else, 077 in octal. One of them is enough to make a
    // file open: 0640 leaves 040 and counts, 0600 leaves nothing.
    static constexpr auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;

    // ---- A player who presses anything

    static int Any(std::size_t count) { return engine::RandomWhole(0, std::int32_t(count)); }
    // One of five disturbances. The first three carry a limit in "times"; the network stays as it
    // was set until another draw or the end of the test changes it. While nobody is signed in
    // there is no id, and the fourth does nothing.
    void Disturb() const {
        const std::string id = Bucket::Authen::PlayerID();
        switch (Any(5)) {
            case 0: server.Do({"fault", "refuse", "times=2"}); break;
            case 1: server.Do({"fault", "loseAnswer", "times=2"}); break;
            case 2: server.Do({"fault", "delay", "200", "times=3"}); break;
            case 3: if (!id.empty()) server.Do({"fault", "break", id}); break;
            default:
                // Any(2) is drawn once, when the function is made, so the network doesn't flicker
                // between two questions of the game.
                engine::GetDevice().network = [isOff = Any(2)] { return isOff ? engine::NetworkKind::none : engine::NetworkKind::local; };
        }
    }
    static void PressAnything() {
        std::vector<engine::Button*> buttons;
        for (engine::Button* button : engine::Root::Get()->GetNode()->GetAllBelow<engine::Button>())
            if (button->isEnabled && button->GetNode()->name != "settings" && button->GetNode()->name != "exit") buttons.push_back(button);
        if (!buttons.empty()) buttons[std::size_t(Any(buttons.size()))]->Click();
    }
    // Each field gets its own draw, fitting or not. Any(6) has to match the number of texts.
    static void TypeAnything() {
        const char* texts[] = {"", "red_fox", "li-wei@forest.org", "first password", "李伟", "11010519900307001X"};
        for (engine::TextEntry* entry : engine::Root::Get()->GetNode()->GetAllBelow<engine::TextEntry>()) entry->SetText(texts[Any(6)]);
    }
    // The next step of a player who only wants to play.
    static void GoesOn(Player& player) {
        // Called again and again by a waiting loop, so it takes at most one step and does nothing
        // while no case fits. The order matters: the platform's window and popups come before
        // pages, and those before the login and the title.
        if (StandInPage::Instant) {
            StandInPage::Instant->GetNode()->FindBelow("Tom")->Get<engine::Button>()->Click();
        } else if (PopupPage::Instant) {
            PopupPage::Instant->OnConfirmBtn();
        } else if (RealnameAuthenPage::Instant) {
            RealnameAuthenPage::Instant->ui_inputRealName->SetText("李伟");
            RealnameAuthenPage::Instant->ui_inputIdCard->SetText("11010519900307001X");
            RealnameAuthenPage::Instant->OnSubmit();
        } else if (UpdateAccountInfoPagePCChina::Instant) {
            UpdateAccountInfoPagePCChina::Instant->onClose();
        } else if (RegisterPage::Instant) {
            RegisterPage::Instant->OnBacktoLogin();
        } else if (player.CanSignIn()) {
            LoginPage::Instant->OnGuestLogin();
        } else if (CanStart()) {
            WelcomeScreen::Instant->OnStartGame();
        }
    }
    // The same login always leads to the same account, no matter who played here before.
    void ExpectOwnAccount() const {
        const AccountInformation& by = Bucket::Authen::m_account;
        const std::string who = by.loginType + ' ' + by.username, id = Bucket::Authen::PlayerID();
        // Both directions are noted. The first finds a login that got a second account, the second
        // an account that went to two logins.
        for (const auto& [key, value] : {std::pair(who, id), std::pair(id, who)}) {
            // A file, because memory ends with the run; the hash makes a valid file name of any
            // login. The first run with a key writes the note, later ones have to agree with it.
            const std::filesystem::path known = server.folder / core::Hex(core::Sha256(key));
            if (!std::filesystem::exists(known)) core::WriteFile(known, value);
            EXPECT_EQ(core::ReadFile(known), value);
        }
    }
    // The number of mails that NextCode() no longer waits for. Prove() sets it anew before each
    // request.
    mutable std::size_t seen = 0;
    // The last code taken in this run, for the search in the logs; empty until there is one.
    mutable std::string lastCode;
};

// Each of these runs ends with a kill. At the next one the player is signed in without typing.
TEST_F(EditionsTest, OnPCsInChinaPlayersStaySignedInAfterAnyAccountChange) {
    // Six runs that build on each other: the account goes from the first to the third password and
    // from one address to another. Each run but the first begins with what the one before had
    // stored when it was killed.
    PlayUntilKilled([this](Player& player) {
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->OnSwitchtoRegister();
        player.Run(3);
        auto& page = dynamic_cast<RegisterPagePCChina&>(*RegisterPage::Instant);
        page.OnSwitchtoEmailRegister();
        Prove(player, *page.verify_emailRegister, "li-wei@forest.org", "first password");
        LogIn(player, "li-wei@forest.org", "first password");
        ASSERT_TRUE(player.seat.WaitFor([] { return bool(RealnameAuthenPage::Instant); }));
    });
    PlayUntilKilled([](Player& player) {
        ASSERT_TRUE(player.seat.WaitFor([] { return bool(RealnameAuthenPage::Instant); })) << "the player is still asked for an identity";
        player.Run(10);
        GoesOn(player);
        ASSERT_TRUE(player.ReachesMenu());
    });
    PlayUntilKilled([](Player& player) {
        ASSERT_TRUE(player.ReachesMenu());
        EXPECT_TRUE(ChineseAccountService::IsSignRealnameAuthen());
        auto& form = *UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::changepassword);
        player.Run(3);
        form.ui_inputOldPassword->SetText("first password");
        form.ui_inputNewPassword->SetText("second password");
        form.OnChangePassword();
        // The run is killed soon after the page has closed, so the new password has to be stored
        // by then; the next run shows whether it was.
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
    });
    PlayUntilKilled([this](Player& player) {
        ASSERT_TRUE(player.ReachesMenu()) << "the new password isn't remembered";
        auto& form = *UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::linkemail);
        player.Run(3);
        Prove(player, *form.verify_Email, "wei@forest.org", {});
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
    });
    PlayUntilKilled([this](Player& player) {
        ASSERT_TRUE(player.ReachesMenu()) << "the new address isn't remembered";
        GameUtility::LogoutExit();
        player.Run(3);
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->OnForgotPassword();
        player.Run(3);
        EmailVerificationObj& form = *UpdateAccountInfoPagePCChina::Instant->verify_Email;
        Prove(player, form, "wei@forest.org", "third password");
        // Read while the page is still open, since the form belongs to it.
        const std::string code = form.ui_inputVerifyCode->GetText();
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
        // Stays empty until the answer comes, so that silence isn't taken for a refusal.
        std::optional<bool> isReset;
        Bucket::Authen::ResetPassword({.email = "wei@forest.org", .code = code, .password = "fourth password"},
                                      [&](bool isDone, GameApi::ErrorCode) { isReset = isDone; });
        ASSERT_TRUE(player.seat.WaitFor([&] { return isReset.has_value(); }));
        EXPECT_FALSE(*isReset) << "a code works once";
        // Signing in with the third password also shows that the refused fourth one changed
        // nothing.
        LogIn(player, "wei@forest.org", "third password");
        EXPECT_TRUE(player.ReachesMenu());
    });
    PlayUntilKilled([](Player& player) { EXPECT_TRUE(player.ReachesMenu()); });
}

TEST_F(EditionsTest, APlatformThatSignsNobodyInLeadsBackToTheStartButton) {
    Play(WeGame, [](Player& player) {
        player.Start();
        ASSERT_TRUE(Presses(player, "Cancel"));
        ASSERT_TRUE(player.seat.WaitFor(CanStart));
        EXPECT_TRUE(LoginErrorMessage::Instant && !LoginErrorMessage::Instant->ui_ErrorMessage->text.empty());
        player.Run(200);
        EXPECT_FALSE(StandInPage::Instant) << "it begins only when the player wants";
        WelcomeScreen::Instant->OnStartGame();
        ASSERT_TRUE(Presses(player, "Tom"));
        EXPECT_TRUE(player.ReachesMenu());
    });
}

TEST_F(EditionsTest, TheSameIdOnTwoPlatformsMeansTwoPlayers) {
    // Both runs share this machine's values: the first leaves its id under "other", and the second
    // has to get a different one.
    const auto signIn = [](Player& player) {
        player.Start();
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(player.ReachesMenu());
        const std::string other = PlayerConfigs::GetString("other");
        EXPECT_NE(Bucket::Authen::PlayerID(), other);
        PlayerConfigs::SetValue("other", Bucket::Authen::PlayerID());
        player.Run(3);
    };
    Play(WeGame, signIn);
    Play(MobileChina, signIn);
}

TEST_F(EditionsTest, SwitchingAccountsWhilePlayingRestartsTheGameWithTheNewOne) {
    Play(MobileChina, [](Player& player) {
        player.Start();
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(player.ReachesMenu());
        const std::string mei = Bucket::Authen::PlayerID();
        player.seat.SetCoins(777);
        StandInBall::Instant->OnPress();
        ASSERT_TRUE(Presses(player, "Tom"));
        // isInMenu stays true until the title loads again, so only the id can tell that the new
        // player is in.
        ASSERT_TRUE(
            player.seat.WaitFor([&] { return player.isInMenu && Bucket::Authen::isLogined() && Bucket::Authen::PlayerID() != mei; }));
        EXPECT_NE(player.seat.Coins(), 777);

        StandInBall::Instant->OnPress();
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(
            player.seat.WaitFor([&] { return player.isInMenu && Bucket::Authen::isLogined() && Bucket::Authen::PlayerID() == mei; }));
        EXPECT_EQ(player.seat.Coins(), 777) << "the account was saved before";

        StandInBall::Instant->OnPress();
        ASSERT_TRUE(Presses(player, "Sign out"));
        ASSERT_TRUE(player.seat.WaitFor(CanStart));
        player.Run(60);
        EXPECT_TRUE(CanStart()) << "it starts once";
    });
}

TEST_F(EditionsTest, OnPhonesASocialAccountBringsItsFriends) {
    Play(Mobile, [](Player& player) {
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        player.Run(60);
        if (WelcomeMessagePage::Instant) WelcomeMessagePage::Instant->onClose();  // it greets new players
        player.Run(3);
        player.seat.bench.Tap("social");
        ASSERT_TRUE(player.seat.WaitFor([] { return bool(StandInPage::Instant); }));
        EXPECT_EQ(engine::GetSpeed(), 0);
        ASSERT_TRUE(Presses(player, "Cancel"));
        EXPECT_EQ(engine::GetSpeed(), 1);
        ASSERT_TRUE(player.seat.WaitFor([&] { return player.CanSignIn() && !LoadingPage::Inner().IsActive(); }));
        player.Run(60);
        player.seat.bench.Tap("social");
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(player.ReachesMenu());
        std::vector<std::string> names;
        // The names are compared right after the call, so the answer has to come before it
        // returns.
        Bucket::Friend::GetPlatformFriends(FriendPlatform::facebook, [&](auto, const auto& found) {
            for (const auto& each : *found)
                if (each.IsFacebookFriend) names.push_back(each.Profile->DisplayName());
        });
        EXPECT_THAT(names, testing::ElementsAre("Tom", "Suda"));
    });
}

// Impatient players of each edition on bad connections. In the end a button leads into the menu, and all have their own accounts.
// SEEDS=200 lets that many play one after the other.
TEST_F(EditionsTest, WhateverIsPressedThereIsAWayIn) {
    const char* seeds = std::getenv("SEEDS");
    for (int seed = 0; seed < (seeds ? std::atoi(seeds) : 1); ++seed)
        for (const auto edition : {Steam, Mobile, SteamChina, MobileChina, WeGame, PCChina})
            Play(edition, [this, edition, seed](Player& player) {
                SCOPED_TRACE(std::string(core::NameOf(edition)) + ", seed " + std::to_string(seed));
                // Each pair of seed and edition gets its own sequence as long as the editions'
                // numbers stay below 10: seed 2 with edition 3 gives 23.
                engine::SeedRandom(std::uint64_t(seed * 10 + int(edition)));
                for (int press = 0; press < 25; ++press) {
                    if (press % 5 == 0) Disturb();
                    player.Run(engine::RandomWhole(1, 90));
                    engine::RandomWhole(0, 3) == 0 ? TypeAnything() : PressAnything();
                }
                server.Do({"fault", "none"});
                engine::GetDevice().network = [] { return engine::NetworkKind::local; };
                // GoesOn() is part of the condition, so each check also takes a step.
                ASSERT_TRUE(player.seat.WaitFor([&] { GoesOn(player); return player.isInMenu && Bucket::Authen::isLogined(); }))
                    << player.seat.bench.TakeLog();
                EXPECT_EQ(engine::GetSpeed(), 1);
                ExpectOwnAccount();
            });
}

TEST(MinorsInChina, MayPlayInOneHourOfThreeEvenings) {
    const std::int64_t friday20 = 1767355200;  // 2 January 2026, 20:00 in Beijing
    // The hour includes its beginning but not its end: 20:00 is allowed, 21:00 (+1) isn't. +24 and
    // +48 are the same hour on Saturday and Sunday; +72 is Monday.
    for (const auto& [hours, may] :
         std::initializer_list<std::pair<int, bool>>{{0, true}, {-1, false}, {1, false}, {24, true}, {48, true}, {72, false}})
        EXPECT_EQ(ChineseAccountService::MayMinorsPlay(friday20 + hours * 3600), may) << hours;
}

}  // namespace
