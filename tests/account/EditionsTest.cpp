// The game's other editions: each leads into the menu, and whatever fails leads to where he can try again.
#include "SignIn.h"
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

namespace {

using enum PlatformService::Platform;

class EditionsTest : public SignInTest {
protected:
    static bool Presses(Player& player, const std::string& button) {  // in the window of the platform
        if (!player.seat.WaitFor([] { return bool(StandInPage::Instant); })) return false;
        player.Run(3);
        player.seat.bench.Tap(std::string_view(button));
        return true;
    }
    static bool CanStart() { return WelcomeScreen::Instant && WelcomeScreen::Instant->Content->IsActive() && !LoginPage::Instant; }

    std::string NextCode() const {
        for (int tries = 0; tries < 30000; ++tries, std::this_thread::sleep_for(std::chrono::milliseconds(1))) {
            const auto mails = engine::ListFiles(server.folder / "mails", ".eml");
            if (mails.size() <= seen) continue;
            ++seen;
            const std::string mail = core::ReadFile(*std::ranges::max_element(mails)).value_or("");
            return mail.substr(mail.find_first_of("0123456789", mail.find("line-height:1.7") + 15), 6);
        }
        return {};
    }
    // Fills the form and submits it; the server has to agree.
    void Prove(Player& player, EmailVerificationObj& form, const std::string& email, const std::string& password) const {
        form.ui_inputEmail->SetText(email);
        seen = engine::ListFiles(server.folder / "mails", ".eml").size();  // also those of earlier starts
        form.OnSendEmailVerify();
        player.Run(10);
        form.ui_inputVerifyCode->SetText(NextCode());
        form.ui_inputPassword->SetText(password);
        ASSERT_TRUE(player.seat.WaitFor([&] { return form.ui_textVerifyStatus->GetNode()->IsActiveSelf(); }));
        form.OnSubmit();
    }
    static void LogIn(Player& player, const std::string& name, const std::string& password) {
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->ui_inputUserName_Login->SetText(name);
        LoginPage::Instant->ui_inputPassword_Login->SetText(password);
        LoginPage::Instant->OnLogin();
    }
    void PlayPCChina(const std::function<void(Player&)>& play) const {
        Play(PCChina, [&](Player& player) {
            for (auto& build : ZarnikSetting::Instance().developmentBuildDatas) build.StrapiDomian = "http://" + server.address;
            play(player);
        });
    }
    mutable std::size_t seen = 0;
};

TEST_F(EditionsTest, OnPCsInChinaAnAddressAndACardLeadIn) {
    std::string id;
    PlayPCChina([this](Player& player) {
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->OnSwitchtoRegister();
        player.Run(3);
        auto& page = dynamic_cast<RegisterPagePCChina&>(*RegisterPage::Instant);
        page.OnSwitchtoEmailRegister();
        Prove(player, *page.verify_emailRegister, "li-wei@forest.org", "first password");
        LogIn(player, "li-wei@forest.org", "first password");
        ASSERT_TRUE(player.seat.WaitFor([] { return bool(RealnameAuthenPage::Instant); }));
        player.Run(10);
        RealnameAuthenPage::Instant->ui_inputRealName->SetText("李伟");
        RealnameAuthenPage::Instant->ui_inputIdCard->SetText("11010519900307001X");
        RealnameAuthenPage::Instant->OnSubmit();
        ASSERT_TRUE(player.ReachesMenu());
        EXPECT_TRUE(ChineseAccountService::IsSignRealnameAuthen());

        // A new password, then another address: each counts from the next start on.
        auto& form = *UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::changepassword);
        player.Run(3);
        form.ui_inputOldPassword->SetText("first password");
        form.ui_inputNewPassword->SetText("second password");
        form.OnChangePassword();
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
        player.Run(3);
    });
    PlayPCChina([this](Player& player) {
        ASSERT_TRUE(player.ReachesMenu()) << "the new password isn't remembered";
        auto& form = *UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::linkemail);
        player.Run(3);
        Prove(player, *form.verify_Email, "wei@forest.org", {});
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
        player.Run(3);
    });
    PlayPCChina([this](Player& player) {
        ASSERT_TRUE(player.ReachesMenu()) << "the new address isn't remembered";
        GameUtility::LogoutExit();
        player.Run(3);
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->OnForgotPassword();
        player.Run(3);
        Prove(player, *UpdateAccountInfoPagePCChina::Instant->verify_Email, "wei@forest.org", "third password");
        ASSERT_TRUE(player.seat.WaitFor([] { return !UpdateAccountInfoPagePCChina::Instant; }));
        LogIn(player, "wei@forest.org", "third password");
        EXPECT_TRUE(player.ReachesMenu());
        const std::string log = player.seat.bench.TakeLog();
        for (const char* secret : {"third password", "李伟", "110105199", "stand-in-token"})
            EXPECT_EQ(log.find(secret), log.npos) << secret;
    });
}

TEST_F(EditionsTest, APlatformThatSignsNobodyInLeadsBackToTheStartButton) {
    Play(WeGame, [](Player& player) {
        player.Start();
        ASSERT_TRUE(Presses(player, "Cancel"));
        ASSERT_TRUE(player.seat.WaitFor(CanStart));
        EXPECT_TRUE(LoginErrorMessage::Instant && !LoginErrorMessage::Instant->ui_ErrorMessage->text.empty());
        player.Run(200);
        EXPECT_FALSE(StandInPage::Instant) << "it begins only when he likes";
        WelcomeScreen::Instant->OnStartGame();
        ASSERT_TRUE(Presses(player, "Tom"));
        EXPECT_TRUE(player.ReachesMenu());
    });
}

TEST_F(EditionsTest, PlayersOfTheSameNumberOnTwoPlatformsAreTwo) {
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

TEST_F(EditionsTest, AnotherAccountTakenWhilePlayingIsInAfterANewStart) {
    Play(MobileChina, [](Player& player) {
        player.Start();
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(player.ReachesMenu());
        const std::string mei = Bucket::Authen::PlayerID();
        player.seat.SetCoins(777);
        StandInBall::Instant->OnPress();
        ASSERT_TRUE(Presses(player, "Tom"));
        ASSERT_TRUE(
            player.seat.WaitFor([&] { return player.isInMenu && Bucket::Authen::isLogined() && Bucket::Authen::PlayerID() != mei; }));
        EXPECT_NE(player.seat.Coins(), 777);

        StandInBall::Instant->OnPress();
        ASSERT_TRUE(Presses(player, "Mei"));
        ASSERT_TRUE(
            player.seat.WaitFor([&] { return player.isInMenu && Bucket::Authen::isLogined() && Bucket::Authen::PlayerID() == mei; }));
        EXPECT_EQ(player.seat.Coins(), 777) << "he was saved before";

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
        if (WelcomeMessagePage::Instant) WelcomeMessagePage::Instant->onClose();  // it greets whoever is new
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
        Bucket::Friend::GetPlatformFriends(FriendPlatform::facebook, [&](auto, const auto& found) {
            for (const auto& each : *found)
                if (each.IsFacebookFriend) names.push_back(each.Profile->DisplayName());
        });
        EXPECT_THAT(names, testing::ElementsAre("Tom", "Suda"));
    });
}

// Impatient players of each edition on bad lines. In the end a button answers, and it leads in.
TEST_F(EditionsTest, WhateverIsPressedThereIsAWayIn) {
    for (const auto edition : {Mobile, MobileChina, WeGame, PCChina})
        Play(edition, [this, edition](Player& player) {
            engine::SeedRandom(std::uint64_t(edition));
            const auto pressAny = [] {
                std::vector<engine::Button*> buttons;
                for (engine::Button* button : engine::Root::Get()->GetNode()->GetAllBelow<engine::Button>())
                    if (button->isEnabled && button->GetNode()->name != "settings" && button->GetNode()->name != "exit")
                        buttons.push_back(button);
                if (!buttons.empty()) buttons[std::size_t(engine::RandomWhole(0, std::int32_t(buttons.size())))]->Click();
            };
            for (int press = 0; press < 25; ++press) {
                if (press % 5 == 0) server.Do({"fault", press % 2 ? "refuse" : "loseAnswer", "times=2"});
                player.Run(engine::RandomWhole(1, 90));
                pressAny();
            }
            server.Do({"fault", "none"});
            EXPECT_TRUE(player.seat.WaitFor([&] {
                if (StandInPage::Instant) StandInPage::Instant->GetNode()->FindBelow("Tom")->Get<engine::Button>()->Click();
                else if (RealnameAuthenPage::Instant) return true;  // he is signed in, and asked who he is
                else if (RegisterPage::Instant && RegisterPage::Instant->GetNode()->IsActive()) RegisterPage::Instant->OnBacktoLogin();
                else if (player.CanSignIn()) LoginPage::Instant->OnGuestLogin();
                else if (CanStart()) WelcomeScreen::Instant->OnStartGame();
                return player.isInMenu && Bucket::Authen::isLogined();
            })) << core::NameOf(edition);
            EXPECT_EQ(engine::GetSpeed(), 1);
        });
}

TEST(MinorsInChina, MayPlayInOneHourOfThreeEvenings) {
    const std::int64_t friday20 = 1767355200;  // 2 January 2026, 20:00 in Beijing
    for (const auto& [hours, may] :
         std::initializer_list<std::pair<int, bool>>{{0, true}, {-1, false}, {1, false}, {24, true}, {48, true}, {72, false}})
        EXPECT_EQ(ChineseAccountService::MayMinorsPlay(friday20 + hours * 3600), may) << hours;
}

}  // namespace
