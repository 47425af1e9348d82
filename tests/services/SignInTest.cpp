// Which sign-ins succeed, and for how long.
#include "services/TestHost.h"

namespace services {
namespace {

using std::chrono::hours, std::chrono::minutes, std::chrono::seconds;

// Registers the account when it is sent for the first time. Sent again as a new request, it finds
// its own names taken.
const std::string fox = R"({"kind":"username","id":"fox@forest.org","password":"correct horse","create":true,"userName":"red_fox"})";

TEST(SignIn, EveryKindAndEveryRefusal) {
    TestHost server;
    const struct {
        const char *call, *outcome;
    } cases[] = {
        {R"({"kind":"guest","id":"0123456789abcdef"})", "done"},
        {R"({"kind":"guest","id":"0123456789abcde"})", "refused"},
        {R"({"kind":"custom","id":"c"})", "done"},
        {R"({"kind":"steam","id":"t"})", "done"},
        {R"({"kind":"owl","id":"t"})", "badInput"},
        {R"({"kind":17,"id":"t"})", "badInput"},
        {R"({"kind":"username","id":"fox@forest.org","password":"correct horse"})", "wrongLogin"},
        {fox.c_str(), "done"},
        {fox.c_str(), "taken"},
        {R"({"kind":"username","id":"FOX@forest.org","password":"another one","create":true,"userName":"grey_fox"})", "taken"},
        {R"({"kind":"username","id":"owl@forest.org","password":"correct horse","create":true,"userName":"Red_Fox"})", "taken"},
        {R"({"kind":"username","id":"owl@forest.org","password":"correct horse","create":true,"userName":"fox@forest.org"})", "taken"},
        {R"({"kind":"username","id":"owl@forest.org","password":"short","create":true,"userName":"white_owl"})", "refused"},
        {R"({"kind":"username","id":"fox@forest.org","password":"correct horse"})", "done"},
        {R"({"kind":"username","id":"red_fox","password":"correct horse"})", "done"},
        {R"({"kind":"username","id":"red_fox","password":"wrong horse"})", "wrongLogin"},
        {"{", "badInput"},
    };
    for (const auto& c : cases) EXPECT_EQ(server.ReasonOf("signIn", c.call), c.outcome) << c.call;
    // Nobody learns whether the name or the password was wrong.
    EXPECT_EQ(server.Call("signIn", R"({"kind":"username","id":"red_fox","password":"wrong horse"})"),
              server.Call("signIn", R"({"kind":"username","id":"nobody","password":"wrong horse"})"));
}

TEST(SignIn, SignInsThatNobodyChecksCanBeSwitchedOff) {
    Settings settings = TestHost::Generous();
    // Affects the four kinds below. Guests can still sign in, as the last line shows.
    settings.uncheckedSignIn = false;
    TestHost server(settings);
    for (const char* kind : {"facebook", "google", "steam", "custom"})
        EXPECT_EQ(server.ReasonOf("signIn", std::string(R"({"kind":")") + kind + R"(","id":"x"})"), "refused") << kind;
    EXPECT_FALSE(server.SignIn("mole").id.empty());
}

TEST(SignIn, TheSameDeviceIsTheSamePlayerAlsoAfterARestart) {
    TestHost server;
    const auto first = server.SignIn("fox");
    EXPECT_NE(server.SignIn("owl").id, first.id);
    server.Restart();
    // The token was issued before the restart and must still work, so players stay signed in when
    // the server is started anew.
    EXPECT_EQ(server.Call("account", "{}", first.token)["user"]["id"].Text(), first.id);
    EXPECT_EQ(server.SignIn("fox").id, first.id);
}

TEST(SignIn, PlayersKeepTheirIdWhenTheDatabaseIsLost) {
    TestHost server;
    const auto first = server.SignIn("fox");
    // The server must be stopped before its database is deleted. The -wal and -shm files are
    // SQLite's log and its index, and they have to go as well, or a new database would meet the
    // log of the old one.
    server.host.reset();
    for (const char* file : {"game.db", "game.db-wal", "game.db-shm"}) std::filesystem::remove(server.folder / file);
    // Only the database is gone; the rest of the folder is still there for the new Host.
    server.Start();
    EXPECT_EQ(server.SignIn("fox").id, first.id);
    EXPECT_NE(server.SignIn("owl").id, first.id);
}

TEST(SignIn, ATokenFromAClockYearsAheadEndsWhenTheClockIsRight) {
    TestHost server;
    // 700 days ahead. The step belongs to this Host's clock and is lost with the restart, after
    // which the token seems to come from the future.
    server.host->Time().Step(hours(24 * 700));
    const auto player = server.SignIn("fox");
    EXPECT_EQ(server.ReasonOf("account", "{}", player.token), "done");
    server.Restart();
    EXPECT_EQ(server.ReasonOf("account", "{}", player.token), "signedOut");
    // The refresh token must end too, or it could be traded for a new session. The account itself
    // is unharmed, and the device gets back in with a new sign-in.
    EXPECT_EQ(server.ReasonOf("refresh", R"({"refresh":")" + player.refresh + "\"}"), "signedOut");
    EXPECT_EQ(server.SignIn("fox").id, player.id);
}

TEST(SignIn, SettingTheDateSignsNobodyOutButTimeDoes) {
    TestHost server;
    const auto player = server.SignIn("fox");
    Clock& clock = server.host->Time();
    // SetShift changes the date that players see, while Step lets time pass. Sessions run out by
    // the second only, so a year's shift leaves the token valid and two hours end it.
    clock.SetShift(hours(24 * 365));
    EXPECT_EQ(server.ReasonOf("account", "{}", player.token), "done");
    clock.Step(hours(2));
    EXPECT_EQ(server.ReasonOf("account", "{}", player.token), "signedOut");

    const core::Json fresh = server.Call("refresh", R"({"refresh":")" + player.refresh + "\"}");
    EXPECT_EQ(server.ReasonOf("account", "{}", fresh["token"].Text()), "done");
    // The expiry is given in the shifted date, as clock.Now() is: its milliseconds divided by
    // 1000, plus the 7200 seconds of a session.
    EXPECT_NEAR(fresh["expires"].Number(), double(clock.Now().time_since_epoch().count() / 1000 + 7200), 60);
    // The answer may have been lost; a minute later the old token is worthless.
    const core::Json again = server.Call("refresh", R"({"refresh":")" + player.refresh + "\"}");
    EXPECT_EQ(again["userId"].Text(), player.id);
    clock.Step(minutes(2));
    EXPECT_EQ(server.ReasonOf("refresh", R"({"refresh":")" + player.refresh + "\"}"), "signedOut");
    // The repeated refresh gave out a token of its own, and that one outlives the old token it
    // came from.
    EXPECT_EQ(server.ReasonOf("refresh", R"({"refresh":")" + again["refresh"].Text() + "\"}"), "done");
}

TEST(SignIn, SignOutEndsOneSessionANewPasswordTheOthers) {
    TestHost server;
    // The same device name gives the same account, so these are two sessions of one player.
    const auto phone = server.SignIn("fox"), desk = server.SignIn("fox");
    EXPECT_EQ(server.ReasonOf("signOut", "{}", phone.token), "done");
    EXPECT_EQ(server.ReasonOf("account", "{}", phone.token), "signedOut");
    EXPECT_EQ(server.ReasonOf("account", "{}", desk.token), "done");

    const auto tablet = server.SignIn("fox");
    // Linking a password ends the other sessions but not the one that asks: tablet is out, desk
    // stays in.
    EXPECT_EQ(server.ReasonOf("link", R"({"kind":"username","id":"fox@forest.org","password":"new password"})", desk.token), "done");
    EXPECT_EQ(server.ReasonOf("account", "{}", tablet.token), "signedOut");
    EXPECT_EQ(server.Call("account", "{}", desk.token)["email"].Text(), "fox@forest.org");
    // An address belongs to one account, so owl can't link it even with the same password.
    EXPECT_EQ(server.ReasonOf("link", R"({"kind":"username","id":"fox@forest.org","password":"new password"})", server.SignIn("owl").token),
              "taken");
}

TEST(SignIn, GuessingPasswordsIsSlow) {
    TestHost server;
    server.ReasonOf("signIn", fox);
    // After ten wrong guesses even the right password is turned away, otherwise a guesser could
    // simply go on until one fits.
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(server.ReasonOf("signIn", R"({"kind":"username","id":"red_fox","password":"guess guess"})"), "wrongLogin");
    const std::string right = R"({"kind":"username","id":"red_fox","password":"correct horse"})";
    EXPECT_EQ(server.ReasonOf("signIn", right), "tooFast");
    // The same request from another local address goes through, so the brake holds back the caller
    // and not the whole account. It is sent by hand because Call has no way to choose the sender's
    // address.
    const int line =
        SendTo(server.host->Port(), "POST /game/signIn HTTP/1.1\r\nContent-Length: " + std::to_string(right.size()) + "\r\n\r\n" + right,
               "127.0.0.2");
    EXPECT_TRUE(ReadHead(line).starts_with("HTTP/1.1 200")) << "the real player, from elsewhere";
    ::close(line);
    // The brake lets go by itself: 61 seconds later the right password works from the first
    // address as well.
    server.host->Time().Step(seconds(61));
    EXPECT_EQ(server.ReasonOf("signIn", right), "done");
}

TEST(SignIn, ALostRegistrationCanBeRepeated) {
    TestHost server;
    const std::string first = server.Call("signIn", fox, {}, "request-1")["userId"].Text();
    // The same request id gets the first answer again, so a player whose answer was lost is not
    // told that the name is taken. A new id counts as a new registration.
    EXPECT_EQ(server.Call("signIn", fox, {}, "request-1")["userId"].Text(), first);
    EXPECT_EQ(server.Call("signIn", fox, {}, "request-2")["reason"].Text(), "taken");

    const std::string token = server.Call("signIn", fox, {}, "request-1")["token"].Text();
    EXPECT_EQ(server.ReasonOf("link", R"({"kind":"username","id":"fox@forest.org","password":"new password"})", token), "done");
    // The request id alone is not enough. Once the password has changed, repeating the old
    // registration must not hand out a session.
    EXPECT_EQ(server.Call("signIn", fox, {}, "request-1")["reason"].Text(), "taken") << "the old password opens nothing";
}

}  // namespace
}  // namespace services
