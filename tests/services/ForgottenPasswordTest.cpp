// A code by e-mail opens the account again; guessing one does not.
#include <algorithm>
#include <cstring>
#include <future>
#include <set>
#include <thread>

#include "ProjectPaths.h"
#include "core/Files.h"
#include "services/game/accounts/Realname.h"
#include "services/TestHost.h"

namespace services {
namespace {

// Takes mails as a mail server does, and keeps the last one.
class PostOffice {
public:
    PostOffice() {
        door = ::socket(AF_INET, SOCK_STREAM, 0);
        // Port 0 lets the system choose a free port on the loopback address; getsockname below
        // reads which one it was.
        sockaddr_in here{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof here;
        EXPECT_EQ(::bind(door, reinterpret_cast<sockaddr*>(&here), size), 0);
        ::listen(door, 1);
        ::getsockname(door, reinterpret_cast<sockaddr*>(&here), &size);
        port = ntohs(here.sin_port);
    }
    ~PostOffice() { ::close(door); }

    // Blocks until somebody connects, so the test runs it on a thread beside its own request. It
    // plays the server's side of one SMTP conversation and returns the letter, including the line
    // with the single dot that ends it.
    std::string NextMail() {
        const int line = ::accept(door, nullptr, nullptr);
        std::string heard, mail;
        const auto say = [&](const char* text) { EXPECT_GT(::send(line, text, std::strlen(text), MSG_NOSIGNAL), 0); };
        say("220 ready\r\n");
        char piece[4096];
        for (ssize_t n; (n = ::recv(line, piece, sizeof piece, 0)) > 0;) {
            heard.append(piece, std::size_t(n));
            // TCP may deliver a line in pieces, so nothing is answered before the text ends with a
            // line break.
            if (!heard.ends_with("\r\n")) continue;
            // After DATA the letter itself follows, recognized by a From: line at its very start.
            // It is collected without an answer until the dot on its own line; a sender that put
            // another header first would break this.
            if (heard.starts_with("DATA")) say("354 go on\r\n");
            else if (heard.starts_with("From:") && !heard.ends_with("\r\n.\r\n")) continue;
            else if (heard.starts_with("QUIT")) break;
            else say("250 fine\r\n");
            if (heard.starts_with("From:")) mail = heard;
            heard.clear();
        }
        ::close(line);
        return mail;
    }
    std::uint16_t port = 0;

private:
    int door;
};

TEST(ForgottenPassword, ACodeByMailSetsANewOne) {
    TestHost server;  // without a mail server, addresses aren't checked
    const core::Json old =
        server.Call("signIn", R"({"kind":"username","id":"fox@forest.org","password":"forgotten one","create":true,"userName":"red_fox"})");
    PostOffice office;
    // The changed settings come into force with the Restart below. The account made above is kept,
    // and its address becomes the one to write to.
    server.settings.mailServer = "smtp://127.0.0.1:" + std::to_string(office.port);
    server.settings.mailFrom = "game@forest.org";
    server.settings.content = PROJECT_FOLDER "/content";
    server.Restart();

    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"nobody@forest.org"})"), "done");  // doesn't reveal whether the address is known
    auto mail = std::async(std::launch::async, [&] { return office.NextMail(); });
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"Fox@forest.org"})"), "done");
    // "Your code is " has 13 characters, and the code is the six after it.
    const std::string letter = mail.get(), code = letter.substr(letter.find("Your code is ") + 13, 6);
    EXPECT_NE(letter.find("To: <fox@forest.org>"), letter.npos);

    const auto reset = [&](const std::string& with) {
        return server.ReasonOf("resetPassword", R"({"email":"fox@forest.org","password":"a better one","code":")" + with + "\"}");
    };
    // Picks a wrong code that can't be the right one by chance.
    const std::string wrong = code == "000000" ? "000001" : "000000";
    EXPECT_EQ(reset(wrong), "wrongLogin");
    EXPECT_EQ(reset(code), "done");
    EXPECT_EQ(reset(code), "wrongLogin");  // works once
    // The token was given out before the reset, and the new password ends it.
    EXPECT_EQ(server.ReasonOf("account", "{}", old["token"].Text()), "signedOut");
    EXPECT_EQ(server.ReasonOf("signIn", R"({"kind":"username","id":"red_fox","password":"a better one"})"), "done");
}

// Mails into a folder, as those of a game's own servers.
class MailFolder : public testing::Test {
protected:
    // A folder in place of a server's address makes the host write its mails there as files. The
    // function is static because it runs while the fixture's members are still being built.
    static Settings WithFolder(const std::filesystem::path& folder) {
        Settings settings = TestHost::Generous();
        settings.mailServer = folder;
        settings.mailFrom = "game@forest.org";
        settings.content = PROJECT_FOLDER "/content";
        return settings;
    }
    ~MailFolder() override { std::filesystem::remove_all(folder); }

    // Returns a mail not handed out before, or an empty text after 2000 tries of at least 1 ms.
    // The order in a directory isn't defined, so with several new mails it is open which one comes
    // first.
    std::string NextMail() {
        for (int tries = 0; tries < 2000; ++tries, std::this_thread::sleep_for(std::chrono::milliseconds(1)))
            if (std::filesystem::exists(folder))
                for (const auto& file : std::filesystem::directory_iterator(folder)) {
                    // The extension is tested first, so files with another one don't get into
                    // seen.
                    if (file.path().extension() != ".eml" || !seen.insert(file.path()).second) continue;
                    // The mail holds a code that opens an account, so other users of the machine
                    // must not be able to read it.
                    EXPECT_EQ(file.status().permissions() & std::filesystem::perms::others_read, std::filesystem::perms::none);
                    return core::ReadFile(file.path()).value_or("");
                }
        return {};
    }
    // Looks for the first digit behind the style mark "line-height:1.7". The mark is 15 characters
    // long and is skipped, or its own 1 would be found. Without a digit the whole mail is
    // returned, so that a failing test can print it.
    std::string AskForCode(const std::string& body) {
        EXPECT_EQ(server.ReasonOf("mailCode", body), "done");
        const std::string mail = NextMail();
        const std::size_t at = mail.find_first_of("0123456789", mail.find("line-height:1.7") + 15);
        return at == mail.npos ? mail : mail.substr(at, 6);
    }
    std::string Check(const std::string& code, const char* purpose = "own") {
        return server.ReasonOf("checkCode",
                               R"({"email":"li-wei@forest.org","purpose":")" + std::string(purpose) + R"(","code":")" + code + "\"}");
    }

    std::string Register(const std::string& email, const std::string& name, const std::string& code) {
        return server.ReasonOf("signIn", R"({"kind":"username","create":true,"password":"forgotten one","id":")" + email +
                                             R"(","userName":")" + name + R"(","code":")" + code + "\"}");
    }

    // Has to stay above server, which is built from it.
    const std::filesystem::path folder = NewFolder();
    std::set<std::filesystem::path> seen;
    TestHost server{WithFolder(folder)};
};

TEST_F(MailFolder, ACodeConfirmsItsAddressAndNothingElse) {
    const std::string ask = R"({"email":"li-wei@forest.org","purpose":"own","language":"CN"})";
    const std::string first = AskForCode(ask);
    ASSERT_EQ(first.size(), 6u) << first;
    EXPECT_EQ(Check(first), "done");
    // The code was asked for with the purpose own, so it doesn't serve for a forgotten password.
    EXPECT_EQ(Check(first, "forgotten"), "wrongLogin");
    EXPECT_EQ(Check(first == "000000" ? "000001" : "000000"), "wrongLogin");

    // The later code has ten minutes of its own.
    server.host->Time().Step(std::chrono::minutes(9));
    const std::string second = AskForCode(ask);
    // The first code is now 18 minutes old and the second nine, so the second still holds. Two
    // minutes later it is eleven minutes old and has run out.
    server.host->Time().Step(std::chrono::minutes(9));
    EXPECT_EQ(Check(second), "done");
    server.host->Time().Step(std::chrono::minutes(2));
    EXPECT_EQ(Check(second), "wrongLogin");

    const std::string third = AskForCode(ask);
    // Five wrong tries are enough to lose the right code for the one who made them.
    for (int i = 0; i < 5; ++i) Check("wrong");
    EXPECT_EQ(Check(third), "wrongLogin") << "nobody guesses it";
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"li-wei@","purpose":"own"})"), "badInput");
}

// Strangers who know an address can't use up its codes or spoil the one under way, and many together can't guess one.
TEST_F(MailFolder, StrangersCannotSpoilAnotherPlayersCode) {
    // Sends from a loopback address of the caller's choice, so that the server sees different
    // strangers. "HTTP/1.1 " has 9 characters, and the three after it are the status.
    const auto say = [&](const std::string& from, const std::string& name, const std::string& body) {
        const int line = SendTo(server.host->Port(),
                                "POST /game/" + name + " HTTP/1.1\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
                                    "\r\n\r\n" + body,
                                from.c_str());
        const std::string head = ReadHead(line);
        ::close(line);
        return head.substr(9, 3);
    };
    const auto attempt = [&](const std::string& from, const std::string& code) {
        return say(from, "checkCode", R"({"email":"li-wei@forest.org","purpose":"own","code":")" + code + "\"}");
    };
    const std::string ask = R"({"email":"li-wei@forest.org","purpose":"own"})";
    const std::string code = AskForCode(ask), wrong = code == "000000" ? "000001" : "000000";
    // A stranger gets three mails for an address and then 429. The player's own request above came
    // from elsewhere and doesn't count here.
    for (const char* answer : {"200", "200", "200", "429"}) EXPECT_EQ(say("127.0.0.2", "mailCode", ask), answer);
    for (int i = 0; i < 9; ++i) attempt("127.0.0.2", wrong);
    EXPECT_EQ(attempt("127.0.0.2", code), "401");
    EXPECT_EQ(Check(code), "done") << "though others were mailed since";
    // Forty addresses with one guess each stay below the limit of a single stranger, but together
    // they end the code for everybody, the player included.
    for (int i = 0; i < 40; ++i) attempt("127.0.1." + std::to_string(i + 1), wrong);
    EXPECT_EQ(Check(code), "wrongLogin");

    // The three mails the stranger caused still lie unread in the folder. They are taken out
    // first, or AskForCode could return one of them instead of the new code.
    for (int i = 0; i < 3; ++i) NextMail();
    const std::string next = AskForCode(ask);
    EXPECT_NE(next, code);
    EXPECT_EQ(Check(next), "done");
}

// A changed game may skip the form that asks for the code.
TEST_F(MailFolder, NobodyTakesAnAddressWithoutReadingItsMail) {
    const std::string wei = "wei@forest.org", fox = server.SignIn("fox").token;
    const auto link = [&](const std::string& email, const std::string& code) {
        return server.ReasonOf("link", R"({"kind":"username","password":"new password","id":")" + email + R"(","code":")" + code + "\"}",
                               fox);
    };
    const std::string code = AskForCode(R"({"email":"wei@forest.org","purpose":"own"})");
    // Leaving the code out has to fail just like a wrong one, both for a new account and for an
    // existing one.
    for (const std::string wrong : {"", "wrong"}) {
        EXPECT_EQ(Register(wei, wei, wrong), "wrongLogin");
        EXPECT_EQ(link(wei, wrong), "wrongLogin");
    }
    EXPECT_EQ(Register("mei@forest.org", "mei_mei", code), "wrongLogin") << "it proves one address only";
    EXPECT_EQ(Register("\uFF57ei@forest.org", "mei_mei", code), "wrongLogin") << "nor one that looks like it";
    // An address given as the user name is refused too, or a player could bear the address of
    // somebody else without a code.
    EXPECT_EQ(Register("mei@players.invalid", wei, {}), "refused") << "nor is it free as a name";
    EXPECT_EQ(Register("mei@players.invalid", "mei_mei", {}), "done") << "nobody can read mail there";

    EXPECT_EQ(link(wei, code), "done");
    EXPECT_EQ(link(wei, {}), "done") << "it is the player's own: only the password is new";
    const std::string later = AskForCode(R"({"email":"fox@forest.org","purpose":"own"})");
    EXPECT_EQ(link("fox@forest.org", later), "done");
    EXPECT_EQ(link(wei, code), "wrongLogin") << "a code works once";
}

TEST_F(MailFolder, ChineseTextArrivesUnchanged) {
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"li-wei@forest.org","purpose":"own","language":"CN"})"), "done");
    const std::string mail = NextMail(), head = mail.substr(0, mail.find("\r\n\r\n"));
    EXPECT_NE(mail.find("验证码"), mail.npos);
    // The head of a mail may hold ASCII only, so the subject is sent as a base64 word, while the
    // body keeps its UTF-8 as it is.
    EXPECT_NE(head.find("Subject: =?utf-8?B?5L2g55qE"), head.npos) << head;
    // Bytes above 127 are negative where char is signed, so this finds a letter left unencoded in
    // the head.
    EXPECT_TRUE(std::ranges::all_of(head, [](char c) { return c > 0; }));
    EXPECT_EQ(mail.find("#@"), mail.npos) << "a place without its words";
}

TEST_F(MailFolder, AResetWhoseAnswerWasLostCanBeRepeated) {
    const std::string own = AskForCode(R"({"email":"li-wei@forest.org","purpose":"own"})");
    EXPECT_EQ(Register("li-wei@forest.org", "li_wei", own), "done");
    const std::string code = AskForCode(R"({"email":"li-wei@forest.org"})");
    const std::string reset = R"({"email":"li-wei@forest.org","password":"a better one","code":")" + code + "\"}";
    // The last argument marks a press of the button. The same mark gets the first answer again,
    // though the code is used up by then; another mark is judged anew and fails.
    EXPECT_EQ(server.Call("resetPassword", reset, {}, "first")["reason"].Text("done"), "done");
    EXPECT_EQ(server.Call("resetPassword", reset, {}, "first")["reason"].Text("done"), "done");
    EXPECT_EQ(server.Call("resetPassword", reset, {}, "second")["reason"].Text("done"), "wrongLogin");
}

TEST(RealnameCheck, ReadsTheAgeFromTheCardNumber) {
    TestHost server;
    const auto ask = [&](const std::string& query) {
        return Body(Exchange(server.host->Port(), "GET /realname/check?" + query + " HTTP/1.1\r\nConnection: close\r\n\r\n"));
    };
    // The answer is an age by today's date, so just its two digits are counted.
    EXPECT_EQ(ask("name=Wei&cardid=11010519491231002X").size(), 2u);
    EXPECT_EQ(ask("name=&cardid=11010519491231002X"), "0");
    using namespace std::chrono;
    // Four o'clock UTC is noon in China.
    const Utc noon = sys_days(year(2026) / 6 / 15) + hours(4);
    // Digits 7 to 14 are the birthday: 20080615 turns 18 on this very day, 20080616 is still 17
    // for one more day. A 30 February, a birthday in the future, 17 or 19 characters, a wrong last
    // letter and an empty number give 0.
    const std::pair<const char*, int> cases[] = {{"110105200806150021", 18}, {"110105200806160021", 17}, {"110105201406150021", 12},
                                                 {"110105200802300021", 0},  {"110105202706150021", 0},  {"11010520080615002", 0},
                                                 {"1101052008061500211", 0}, {"11010520080615002Y", 0},  {"", 0}};
    for (const auto& [card, age] : cases) EXPECT_EQ(game::AgeByCard(card, noon), age) << card;
}

TEST(ForgottenPassword, WithoutAMailServerNobodyIsSentAnything) {
    TestHost server;
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"fox@forest.org"})"), "refused");
}

}  // namespace
}  // namespace services
