// Signing in, from the title to the menu: by one press, by name and password, by what the device remembers, on any connection.
#include "SignIn.h"

namespace {

TEST_F(SignInTest, AGuestIsInWithOnePressAndLaterWithNone) {
    Play([](Player& player) {
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        player.seat.bench.Tap("guest");
        ASSERT_TRUE(player.ReachesMenu());
        player.seat.SetCoins(777);
        EXPECT_TRUE(player.seat.Save(true));
    });
    Play([](Player& player) {
        // No Start() here: what the device remembers has to lead in alone.
        ASSERT_TRUE(player.ReachesMenu());
        EXPECT_EQ(player.seat.Coins(), 777);
        // Signing out has to end that: the next start asks again who plays.
        GameUtility::LogoutExit();
        player.Run(3);
        EXPECT_FALSE(LoginPage::isCanAutoLogin());
        player.Start();
        EXPECT_TRUE(player.ReachesLogin());
    });
}

TEST_F(SignInTest, ANewAccountOpensOnlyWithItsPassword) {
    Play([](Player& player) {
        // The reason counts only while the error is shown; a hidden one reads as empty.
        const auto reason = [](const AccountInput& input) { return input.error->IsActive() ? input.reason->text : ""; };
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        player.seat.bench.Tap("register");
        player.Run(3);
        auto& page = *RegisterPage::Instant;
        // "Red Fox" comes with a password of only four characters, yet just the name is blamed: a
        // password is complained about only once the name is accepted. "RedFox" gets that far, and
        // its seven characters are one too few.
        const struct {
            const char *name, *password, *wrongName, *wrongPassword;
        } cases[] = {{"", "12345678", "regis_incomplete", ""},       {"Fox", "12345678", "regis_shortusername", ""},
                     {"Red Fox", "1234", "regis_wrongusername", ""}, {"a@b.cd", "12345678", "regis_wrongusername", ""},
                     {"RedFox", "1234567", "", "regis_shortpass"}};
        for (const auto& c : cases) {
            page.ui_inputUserName_Register->SetText(c.name);
            page.ui_inputPassword_Register->SetText(c.password);
            page.OnRegister();
            // An empty key stands for no complaint about that field.
            const auto text = [](const char* key) { return *key ? LanguageTools::LoadDescription(key) : ""; };
            EXPECT_EQ(reason(*page.ui_inputUserName_Register), text(c.wrongName)) << c.name;
            EXPECT_EQ(reason(*page.ui_inputPassword_Register), text(c.wrongPassword)) << c.name;
        }
        EXPECT_FALSE(page.ui_inputPassword_Register->rule->GetNode()->IsActive());
        // The eighth character satisfies the rule, and the check appears with the text, before the
        // form is sent.
        page.ui_inputPassword_Register->SetText("12345678");
        EXPECT_TRUE(page.ui_inputPassword_Register->check->IsActive()) << "long enough now";
        page.OnRegister();
        ASSERT_TRUE(player.ReachesLogin());
        EXPECT_FALSE(Bucket::operation().isLogined()) << "the player signs in by hand";

        EXPECT_EQ(LoginPage::Instant->ui_inputUserName_Login->GetText(), "RedFox") << "under the chosen name";
        player.Type("password", "wrong one");
        player.seat.bench.Tap("logIn");
        // The attempt gets frames to begin, or ReachesLogin() might be answered by the page as it
        // was before the tap.
        player.Run(5);
        ASSERT_TRUE(player.ReachesLogin());
        EXPECT_EQ(LoginPage::Instant->ui_inputUserName_Login->GetText(), "RedFox");
        player.Type("password", "12345678");
        player.seat.bench.Tap("logIn");
        ASSERT_TRUE(player.ReachesMenu());
        EXPECT_EQ(Bucket::operation().Username(), "RedFox");
    });
    Play([](Player& player) { EXPECT_TRUE(player.ReachesMenu()); });
    // Read after both runs have ended, so this is what the device keeps: the name can be read in
    // it, the password can't.
    const std::string saved = core::ReadFile(pc.folder / "values.json").value_or("");
    EXPECT_THAT(saved, testing::HasSubstr("RedFox"));
    EXPECT_THAT(saved, testing::Not(testing::HasSubstr("12345678")));
}

// Impatient players on bad connections. Whatever happens, this device's guest gets the same account again, with all its coins.
TEST_F(SignInTest, GuestsKeepTheirCoinsWhateverTheyPressOnAnyConnection) {
    Play([](Player& player) {
        player.Start();
        ASSERT_TRUE(player.ReachesLogin());
        LoginPage::Instant->OnGuestLogin();
        ASSERT_TRUE(player.ReachesMenu());
        player.seat.SetCoins(777);
        EXPECT_TRUE(player.seat.Save(true));
    });
    // The rounds share one machine and one server, so each starts with what those before left
    // behind. The round's number is the seed, so its presses can be drawn again.
    for (int round = 0; round < 6; ++round)
        Play([this, round](Player& player) {
            engine::SeedRandom(std::uint64_t(round));
            // Picks one of the orders given to it. The index relies on RandomWhole() leaving out
            // its upper bound.
            const auto any = [](auto&&... all) {
                const std::vector<std::vector<std::string>> list{all...};
                return list[std::size_t(engine::RandomWhole(0, std::int32_t(list.size())))];
            };
            using Words = std::vector<std::string>;
            for (int press = 0; press < 12; ++press) {
                server.Do(any(Words{"fault", "delay", "60", "times=2"}, Words{"fault", "refuse", "times=2"}, Words{"fault", "none"},
                              Words{"fault", "loseAnswer", "call=signIn", "times=1"}, Words{"fault", "refuse", "call=list", "times=1"}));
                player.Run(engine::RandomWhole(1, 120));
                std::vector<engine::Button*> buttons;
                for (engine::Button* button : engine::Root::Get()->GetNode()->GetAllBelow<engine::Button>())
                    if (button->isEnabled && button->GetNode()->name != "settings" && button->GetNode()->name != "help")
                        buttons.push_back(button);
                if (!buttons.empty()) buttons[std::size_t(engine::RandomWhole(0, std::int32_t(buttons.size())))]->Click();
            }
            server.Do({"fault", "none"});
            player.Run(60);
            // Each check also takes the next step from whatever page the presses ended on: from
            // registering back to the login, from there in as a guest, from the title on to the
            // login.
            ASSERT_TRUE(player.seat.WaitFor([&] {
                if (RegisterPage::Instant && RegisterPage::Instant->t_RegisterGroup->IsActive()) RegisterPage::Instant->OnBacktoLogin();
                if (player.CanSignIn()) LoginPage::Instant->OnGuestLogin();
                else if (WelcomeScreen::Instant && !LoginPage::Instant) WelcomeScreen::Instant->OnStartGame();
                return player.isInMenu && Bucket::Authen::isLogined();
            })) << "round " << round;
            EXPECT_EQ(player.seat.Coins(), 777) << "round " << round;
        });
}

TEST(RememberedAccount, KeepsSecretsLockedAndDamagedOnesOut) {
    engine::Bench bench;
    const AccountInformation typed{.userID = "me", .username = "RedFox", .password = "12345678", .loginType = "Username"};
    typed.Save();
    const std::string kept = PlayerConfigs::GetString("accountinformation");
    EXPECT_THAT(kept, testing::AllOf(testing::HasSubstr("RedFox"), testing::Not(testing::HasSubstr("12345678"))));
    EXPECT_EQ(AccountInformation::LoadRemember().password, "12345678");

    // For a guest the user name is locked as well, though that of a named account may be read.
    AccountInformation{.username = "device number", .loginType = "Guest", .isGuest = true}.Save();
    EXPECT_THAT(PlayerConfigs::GetString("accountinformation"), testing::Not(testing::HasSubstr("device number")));
    EXPECT_EQ(AccountInformation::LoadRemember().username, "device number");

    std::string changed = kept;
    // The place lies 63 characters behind the 7 of "locked:", within the locked text. The swap
    // below makes sure that the character really differs: a 0 becomes 1, anything else becomes 0.
    const std::size_t place = changed.find("locked:") + 70;
    changed[place] = changed[place] == '0' ? '1' : '0';
    // A changed character, half a text, an object without fields and no text at all: each has to
    // load as an account that can't be used.
    for (const std::string& damaged : {changed, kept.substr(0, kept.size() / 2), std::string("{}"), std::string()}) {
        PlayerConfigs::SetValue("accountinformation", damaged);
        EXPECT_FALSE(AccountInformation::LoadRemember().IsAvalible()) << damaged;
    }
    // A password without the "locked:" mark is taken as it stands.
    PlayerConfigs::SetValue("accountinformation", R"({"username":"RedFox","password":"never locked","loginType":"Username"})");
    EXPECT_EQ(AccountInformation::LoadRemember().password, "never locked");
}

}  // namespace
