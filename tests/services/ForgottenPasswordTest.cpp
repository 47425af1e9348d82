// A code by e-mail opens the account again; guessing one does not.
#include <cstring>
#include <future>

#include "services/TestHost.h"

namespace services {
namespace {

// Takes mails as a mail server does, and keeps the last one.
class PostOffice {
public:
    PostOffice() {
        door = ::socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in here{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof here;
        EXPECT_EQ(::bind(door, reinterpret_cast<sockaddr*>(&here), size), 0);
        ::listen(door, 1);
        ::getsockname(door, reinterpret_cast<sockaddr*>(&here), &size);
        port = ntohs(here.sin_port);
    }
    ~PostOffice() { ::close(door); }

    std::string NextMail() {
        const int line = ::accept(door, nullptr, nullptr);
        std::string heard, mail;
        const auto say = [&](const char* text) { EXPECT_GT(::send(line, text, std::strlen(text), MSG_NOSIGNAL), 0); };
        say("220 ready\r\n");
        char piece[4096];
        for (ssize_t n; (n = ::recv(line, piece, sizeof piece, 0)) > 0;) {
            heard.append(piece, std::size_t(n));
            if (!heard.ends_with("\r\n")) continue;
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
    PostOffice office;
    Settings settings = TestHost::Generous();
    settings.mailServer = "smtp://127.0.0.1:" + std::to_string(office.port);
    settings.mailFrom = "game@forest.org";
    TestHost server(settings);
    const core::Json old =
        server.Call("signIn", R"({"kind":"username","id":"fox@forest.org","password":"forgotten one","create":true,"userName":"red_fox"})");

    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"nobody@forest.org"})"), "done");  // tells nothing
    auto mail = std::async(std::launch::async, [&] { return office.NextMail(); });
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"Fox@forest.org"})"), "done");
    const std::string letter = mail.get(), code = letter.substr(letter.find("Your code is ") + 13, 6);
    EXPECT_NE(letter.find("To: <fox@forest.org>"), letter.npos);

    const auto reset = [&](const std::string& with) {
        return server.ReasonOf("resetPassword", R"({"email":"fox@forest.org","password":"a better one","code":")" + with + "\"}");
    };
    const std::string wrong = code == "000000" ? "000001" : "000000";
    EXPECT_EQ(reset(wrong), "wrongLogin");
    EXPECT_EQ(reset(code), "done");
    EXPECT_EQ(reset(code), "wrongLogin");  // works once
    EXPECT_EQ(server.ReasonOf("account", "{}", old["token"].Text()), "signedOut");
    EXPECT_EQ(server.ReasonOf("signIn", R"({"kind":"username","id":"red_fox","password":"a better one"})"), "done");
}

TEST(ForgottenPassword, WithoutAMailServerNobodyIsSentAnything) {
    TestHost server;
    EXPECT_EQ(server.ReasonOf("mailCode", R"({"email":"fox@forest.org"})"), "refused");
}

}  // namespace
}  // namespace services
