// Random bytes and cut-off messages to every endpoint. The servers answer or hang up, and go on.
#include <random>

#include "services/TestHost.h"
#include "services/objects/ObjectServer.h"

namespace services {
namespace {

using core::Json;

// Builds a WebSocket frame as a client sends it. 0x81 is a complete text message, 0x82 a binary
// one and 0x88 a close. The 126 says that two bytes of length follow, high byte first: 300 becomes
// 1 and 44. Longer texts than 65535 bytes don't fit. Clients have to mask, and a mask of zeroes
// leaves the text readable.
std::string Frame(std::string text, unsigned char first = 0x81) {
    std::string frame{char(first)};
    frame += char(0x80 | 126);
    frame += char(text.size() >> 8);
    frame += char(text.size());
    return frame + std::string(4, '\0') + text;  // a mask of zeroes
}

TEST(Noise, StopsNoEndpoint) {
    Settings settings = TestHost::Generous();
    settings.objectServer = true;
    TestHost server(settings, objects::Start);
    const auto fox = server.SignIn("fox");
    const std::uint16_t port = server.host->Port();
    // The owl belongs to the object server and the fox to the game server, because neither accepts
    // the other's tokens.
    const std::string owl = Post(port, "/parse/signUp", R"({"username":"owly","password":"correct horse"})")["token"].Text();
    const std::string owls = Post(port, "/parse/create", R"({"class":"PlayerData"})", owl)["objects"][std::size_t(0)]["id"].Text();
    const auto upgrade = [&](const std::string& path, const std::string& token) {
        return "GET " + path +
               " HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: "
               "dGhlIHNhbXBsZSBub25jZQ==\r\nAuthorization: Bearer " +
               token + "\r\n\r\n";
    };
    // Asks the server to hang up after its answer, since the loop below reads until then. The
    // length is right here, and wrong only after a cut or a change to its digits.
    const auto post = [](const std::string& path, const std::string& token, const std::string& body) {
        return "POST " + path + " HTTP/1.1\r\nAuthorization: Bearer " + token +
               "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    };
    const std::string save = R"([{"collection":"saves","key":"gamedata","value":{"coins":1}}])";
    // One correct message for each kind of endpoint. Noise that starts from these gets past the
    // first checks more often than random bytes would.
    const std::vector<std::string> sound = {
        post("/game/write", fox.token, save),
        post("/parse/save", owl,
             R"({"class":"PlayerData","id":")" + owls + R"(","set":{"gameData":"{}","friends":["x"],"mailsBox":{"a":1}}})"),
        post("/parse/find", owl, R"({"class":"Profile","key":"displayName","match":"begins","values":["X"],"include":["playerDataId"]})"),
        "GET /config/ HTTP/1.1\r\nConnection: close\r\n\r\n",
        upgrade("/game/socket", fox.token) +
            Frame(R"({"id":1,"call":"partyCreate","data":{"open":true,"max":3}})"
                  "\n"
                  R"({"id":2,"call":"matchmakerEnter","data":{"query":"q","min":2,"max":4}})") +
            Frame("", 0x88),
        upgrade("/relay", fox.token) + Frame(std::string("\x00\x02\x00\x00", 4), 0x82) +
            Frame(std::string("\x01\x01\x03tea\x0c\x01\x01\x00\x00\x00\x00", 12), 0x82) + Frame("", 0x88),
        upgrade("/parse/socket", owl) + Frame("") + Frame("x") + Frame("", 0x88),
    };
    // A fixed seed, so a failure comes back with the same bytes in the same round.
    std::mt19937 random{21};
    for (int round = 0; round < 1500; ++round) {
        std::string bytes = sound[std::size_t(round) % sound.size()];
        // Up to three bytes change. With none, and no cut either, the message goes out whole, so
        // correct requests are mixed with the broken ones.
        for (std::uint32_t changes = random() % 4; changes > 0; --changes) {
            // Mostly after the head, so that the head is understood.
            const std::size_t head = bytes.find("\r\n\r\n"), from = random() % 8 && head != bytes.npos ? head + 4 : 0;
            // A message that ends with its head has nothing after it to change, so such a change
            // is dropped.
            if (from < bytes.size()) bytes[from + random() % (bytes.size() - from)] = char(random());
        }
        // The new size is below the old one and may be 0: a client that connects and says nothing.
        if (random() % 4 == 0) bytes.resize(random() % bytes.size());
        if (random() % 16 == 0) std::generate(bytes.begin(), bytes.end(), [&] { return char(random()); });
        // Stops sending after the last byte and reads until the server hangs up, so that it has read everything.
        // The messages of a socket are sent after the answer to its request.
        const bool isSocket =
            bytes.starts_with("GET /game/socket") || bytes.starts_with("GET /relay") || bytes.starts_with("GET /parse/socket");
        // Only a socket request is split in two. For the rest npos means that everything goes out
        // at once.
        const std::size_t head = isSocket ? bytes.find("\r\n\r\n") : bytes.npos;
        const int line = SendTo(port, head == bytes.npos ? bytes : bytes.substr(0, head + 4));
        // ASSERT and not EXPECT, because the rest of the round needs the connection.
        ASSERT_GE(line, 0);
        // If the damaged head wasn't accepted with a 101, there is no socket and the frames aren't
        // sent.
        if (head != bytes.npos && ReadHead(line).starts_with("HTTP/1.1 101")) Send(line, bytes.substr(head + 4));
        ::shutdown(line, SHUT_WR);
        char piece[4096];
        while (::recv(line, piece, sizeof piece, 0) > 0) {}
        ::close(line);
    }
    // After all the noise both servers still have to know their players, and the game server has
    // to store and return a new save.
    EXPECT_EQ(Post(port, "/parse/user", "{}", owl)["objects"][std::size_t(0)]["fields"]["playerDataId"].Text(), owls);
    EXPECT_EQ(server.ReasonOf("write", save, fox.token), "done");
    const Json saved = server.Call("read", R"({"collection":"saves","key":"gamedata"})", fox.token)["objects"][std::size_t(0)];
    EXPECT_EQ(saved["value"]["coins"], Json(1));
}

}  // namespace
}  // namespace services
