// A player's account on the object server, from devices that are processes of their own.
#include "player/parse/ParseService.h"

#include "foundation/settings/PlayerConfigs.h"
#include "player/Machine.h"
#include "services/TestHost.h"
#include "services/objects/ObjectServer.h"

namespace {

using ErrorCode = GameApi::ErrorCode;
using ParseCurrent::PlayerData;
using OwnProfile = ParseCurrent::Profile;

// A player at a device. Its connection can be cut at a request, which still arrives; its answer and all later requests are lost.
class Visit {
public:
    // Two ways lead to the server: the bench hands web requests to Pass(), where they can be cut,
    // while Frame() moves what goes through the calls object. The service shares that object with
    // the visit.
    Visit(const Server& server, const std::filesystem::path& data, const std::string& device)
        : address(*online::ServerAddress::Parse(server.address)), calls(std::make_shared<online::ObjectCalls>(address)) {
        engine::SetDataFolder(data);
        engine::GetDevice().id = [device] { return device + "-0123456789abcdef"; };
        bench.SetServer([this](const engine::WebRequest& request) { return Pass(request); });
        ParseService::Init(calls);
    }
    // Counts from here, so 1 is the next request. 0 ends the cutting.
    void CutAt(int request) {
        sent = 0;
        cutAt = request;
    }

    void Frame() {
        calls->Receive();
        bench.Frame();
        calls->Flush();
    }
    // Measured in real time, as the server is a real one. Tests give a shorter limit where being
    // told late would be a fault.
    bool WaitFor(const std::function<bool()>& test, std::chrono::milliseconds longest = std::chrono::seconds(20)) {
        for (const auto end = std::chrono::steady_clock::now() + longest; !test(); Frame()) {
            if (std::chrono::steady_clock::now() > end) return false;
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }
    // The answer of a call, which comes as the callback's argument.
    template <class T, class Call> T Ask(Call&& call) {
        std::optional<T> answer;
        // Takes the first argument and drops the others, so callbacks of different shapes fit.
        call([&](const auto& a, const auto&...) { answer = a; });
        EXPECT_TRUE(WaitFor([&] { return answer.has_value(); }));
        // Without an answer the check above has already failed; the empty value only lets the test
        // go on to its end.
        return answer.value_or(T{});
    }
    ErrorCode Login() {
        return Ask<ErrorCode>([&](auto done) { service().Login(done); });
    }
    ErrorCode Login(ParseService::AccountLink kind, const std::string& id) {
        return Ask<ErrorCode>([&](auto done) { service().Login(kind, id, done); });
    }
    // A name that nobody has is refused as AccountNotFound unless isNew is set, which makes the
    // account.
    ErrorCode Login(const std::string& name, const std::string& password, bool isNew = false) {
        return Ask<ErrorCode>([&](auto done) { service().Login(name, password, isNew, done); });
    }
    bool Upload(int coins, std::string* token = nullptr) {
        User::Model::GameData data;
        data.Currency.Coin = coins;
        // Goes with every upload, so that tests can look for it where it must not appear: in what
        // another player gets to see.
        data.Record.Contacts["RealName"] = "Anna Fox";
        std::optional<bool> isSaved;
        service().SyncOwnerGameData(data, [&](bool is, const std::string& name) {
            // The flag tells whether the save went through; the second argument is the name under
            // which this upload is known.
            isSaved = is;
            if (token) *token = name;
        });
        return WaitFor([&] { return isSaved.has_value(); }) && *isSaved;
    }
    int Coins() {
        // Read from the data that this device holds after signing in, by the same conversion that
        // the game uses.
        User::UserProperty record;
        ParseUtility::objectToUserModel(record, ParseUtility::ParseToGameData(PlayerData::Root()), true);
        // Coins and contacts must arrive together: a record with 777 coins has contacts, and one
        // that was never uploaded has neither.
        EXPECT_EQ(record.GameData.Record.Contacts.empty(), record.GameData.Currency.Coin == 0);
        return record.GameData.Currency.Coin;
    }
    template <class Call> bool Does(Call&& call) { return Ask<bool>(call); }
    ParseService& service() { return *ParseService::instance; }

    engine::Bench bench;

private:
    // Sends the request over a connection of its own and waits for the answer within the call. The
    // cut is decided twice, once before sending and once after, since the request at which the
    // line breaks must still reach the server.
    engine::WebAnswer Pass(const engine::WebRequest& request) {
        // Reading the profile again belongs to the socket, which opens at its own time.
        const bool isOfLine = request.body.find(R"("class":"Profile","key":"")") != request.body.npos;
        // Adds 1 for an ordinary request and 0 for the socket's reading. Counted, that reading
        // would shift the cut from one run to the next.
        sent += !isOfLine;
        // With cutAt at 3, the third request passes here and loses its answer below, while the
        // fourth is never sent. The socket's reading fails from the third on.
        if (cutAt && (sent > cutAt || (isOfLine && sent == cutAt))) return {.error = "cut"};
        std::string text =
            request.method + ' ' + request.address.substr(request.address.find('/', 8)) + " HTTP/1.1\r\nConnection: close\r\n";
        for (const auto& [name, value] : request.headers) text += name + ": " + value + "\r\n";
        const std::string answer =
            services::Exchange(address.port, text + "Content-Length: " + std::to_string(request.body.size()) + "\r\n\r\n" + request.body);
        if (cutAt && sent == cutAt) return {.error = "cut"};  // the request has arrived all the same
        // "HTTP/1.1 " is nine characters long, so the number starts at index 9 and atoi stops at
        // the space after it. An empty answer gives 0 instead of reading past its end.
        const int status = std::atoi(answer.substr(std::min<std::size_t>(9, answer.size())).c_str());
        // Anything but 200 is an error, with the number as its text. The body is passed on in both
        // cases.
        return {.status = status, .error = status == 200 ? "" : std::to_string(status), .bytes = services::Body(answer)};
    }

    const online::ServerAddress address;
    std::shared_ptr<online::ObjectCalls> calls;
    // The number of requests since CutAt(), and the one at which the line breaks, with 0 for none.
    int sent = 0, cutAt = 0;
};

class ParseServiceTest : public testing::Test {
protected:
    using Play = std::function<void(Visit&)>;
    // Starts one run and holds it only within this method. Tests that need two devices at once
    // keep a Life of their own beside it.
    void Sit(const std::string& device, const Play& play) const { const Life life(Living(device, play)); }
    // Copies the device and the play, as the caller's may be temporary. The data folder is named
    // after the device, so a later run under the same name finds what the earlier one stored. It
    // lies in the server's folder and goes with it.
    std::function<void()> Living(const std::string& device, const Play& play) const {
        return [=, this] {
            Visit visit(server, server.folder / device, device);
            play(visit);
        };
    }
    // All of them at once, since most of a sign-in is spent waiting for the password's check.
    void CutAtEachRequest(const std::string& device, int requests, const std::function<void(Visit&, int cutAt)>& play) const {
        // Holds the runs side by side until the method ends.
        std::vector<std::unique_ptr<Life>> lives;
        // Each run has its own device, such as new1 to new7, and so its own guest and data. The
        // play gets the number as a copy, because the loop goes on counting.
        for (int i = 1; i <= requests; ++i)
            lives.push_back(
                std::make_unique<Life>(Living(device + std::to_string(i), [=](Visit& visit) { play(visit, i); })));
    }
    // One device gives a signal, and the other waits for it.
    void Give(const char* signal) const { core::WriteFile(server.folder / signal, ""); }
    // The signal is an empty file, which works between processes and stays once given, so it
    // doesn't matter who comes first. Frames go on while waiting, and so does the connection.
    bool Await(Visit& visit, const char* signal) const {
        return visit.WaitFor([&] { return std::filesystem::exists(server.folder / signal); });
    }
    const Server server{{}, services::objects::Start};
};

TEST_F(ParseServiceTest, AnInterruptedFirstSignInSucceedsNextTime) {
    // One more than a sign-in takes. Runs 1 to 6 lose an answer somewhere on the way, and the
    // seventh shows that six are really enough.
    CutAtEachRequest("new", 7, [](Visit& visit, int cutAt) {
        SCOPED_TRACE(cutAt);
        visit.CutAt(cutAt);
        EXPECT_EQ(visit.Login() == ErrorCode::None, cutAt > 6) << "signing in takes six requests";
        visit.CutAt(0);
        // The server may have done part of the work already, so this sign-in has to go on from
        // whatever the cut one left.
        ASSERT_EQ(visit.Login(), ErrorCode::None);
        EXPECT_TRUE(visit.Upload(777));
        // The profile holds a digest of the identity, not the identity itself.
        EXPECT_EQ(OwnProfile::CurrentIdentity(), ParseUtility::DigestOf(ParseUtility::masterCurrentIdentity()));
    });
}

TEST_F(ParseServiceTest, AnInterruptedLaterSignInOrLinkLosesNothing) {
    // A known player signs in with five requests, so the sixth run is the one that isn't cut.
    CutAtEachRequest("old", 6, [](Visit& visit, int cutAt) {
        SCOPED_TRACE(cutAt);
        // The runs share one server, so each needs a Steam account of its own.
        const std::string steam = "steam " + std::to_string(cutAt);
        ASSERT_EQ(visit.Login(), ErrorCode::None);
        ASSERT_TRUE(visit.Upload(777));
        // Kept for comparison: an interrupted step mustn't leave the device with a new, empty
        // player.
        const std::string player = PlayerData::PlayerID();
        visit.CutAt(cutAt);
        EXPECT_EQ(visit.Login() == ErrorCode::None, cutAt > 5);
        visit.CutAt(0);
        ASSERT_EQ(visit.Login(), ErrorCode::None);
        // The coins from before the cut, read again from the new sign-in.
        EXPECT_EQ(visit.Coins(), 777);

        const auto link = [&] {
            return visit.Ask<std::optional<std::string>>(
                [&](auto done) { visit.service().LinkAccountAndSignup(ParseService::AccountLink::steam, steam, done); });
        };
        // The link's first request still arrives, so the server may have acted on it when the
        // second try asks again. That try must succeed all the same.
        visit.CutAt(1);
        EXPECT_FALSE(link());
        visit.CutAt(0);
        EXPECT_EQ(PlayerData::PlayerID(), player) << "it is still the same player";
        EXPECT_TRUE(link());
        // Coming in by the Steam account instead of the device has to lead to the same player.
        ASSERT_EQ(visit.Login(ParseService::AccountLink::steam, steam), ErrorCode::None);
        EXPECT_EQ(PlayerData::PlayerID(), player);
        EXPECT_EQ(visit.Coins(), 777);
        EXPECT_EQ(OwnProfile::SteamID(), ParseUtility::DigestOf(steam));
    });
}

TEST_F(ParseServiceTest, ASecondDeviceIsAskedAndTheFirstIsSignedOut) {
    // Both devices sign in to this one account. The service is looked up inside, since each
    // process has an instance of its own.
    const auto id = [](auto done) { ParseService::instance->Login(ParseService::AccountLink::facebook, "fox", done); };
    // Runs beside the phone below. Signals keep the two in step: pc is in, phone has asked, pc is
    // out.
    const Life first(Living("pc", [&](Visit& pc) {
        std::string seen;
        ASSERT_EQ(pc.Ask<ErrorCode>(id), ErrorCode::None);
        ASSERT_TRUE(pc.Upload(777));
        // Keeps the identity from the latest profile that the server sends unasked.
        pc.service().onLiveQueryUpdate = [&](const User::Model::Profile& profile) { seen = profile.CurrentIdentity; };
        // Time for news of the pc's own sign-in to come back, which mustn't sign it out.
        for (int i = 0; i < 100; ++i) pc.Frame();
        EXPECT_TRUE(ParseUtility::IsLogin()) << "the player's own device doesn't count as another";
        const ParseObject::Ref old = PlayerData::Root();
        Give("pc is in");
        EXPECT_TRUE(Await(pc, "phone has asked"));
        // Two seconds instead of twenty, because the pc should be told at once and not find out by
        // asking.
        EXPECT_TRUE(pc.WaitFor([] { return !ParseUtility::IsLogin(); }, std::chrono::seconds(2)));
        EXPECT_EQ(seen, ParseUtility::DigestOf("phone-0123456789abcdef"));
        // If this went through, the phone would find 5 coins below and not 777.
        EXPECT_FALSE(pc.Upload(5));
        Give("pc is out");
    }));
    Sit("phone", [&](Visit& phone) {
        ASSERT_TRUE(Await(phone, "pc is in"));
        // The first try only reports that the player is on another device, yet it is enough to
        // sign the pc out. The second try, after that, lets the phone in.
        EXPECT_EQ(phone.Ask<ErrorCode>(id), ErrorCode::ChangedDevice);
        EXPECT_FALSE(ParseUtility::IsLogin());
        Give("phone has asked");
        ASSERT_TRUE(Await(phone, "pc is out"));
        EXPECT_EQ(phone.Ask<ErrorCode>(id), ErrorCode::None);
        EXPECT_EQ(phone.Coins(), 777);
    });
}

// A device that slept meanwhile has old data, and learns late that the player went on elsewhere.
TEST_F(ParseServiceTest, OldDataDoesNotOverwriteNewer) {
    const auto id = [](auto done) { ParseService::instance->Login(ParseService::AccountLink::facebook, "fox", done); };
    const Life first(Living("pc", [&](Visit& pc) {
        ASSERT_EQ(pc.Ask<ErrorCode>(id), ErrorCode::None);
        std::string one, two;
        // The left upload is finished before the right one starts, so the pc's own data ends at 2
        // coins.
        EXPECT_TRUE(pc.Upload(1, &one) && pc.Upload(2, &two));
        EXPECT_NE(one, two) << "each upload has a name of its own";
        // From here the pc runs no frames until the phone has played, so news of the phone stays
        // unread.
        Give("pc sleeps");
        while (!std::filesystem::exists(server.folder / "phone has played")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::optional<bool> isSaved;
        pc.service().SaveCurrentGameData([&](bool is) { isSaved = is; });  // before it knows of the phone
        EXPECT_TRUE(pc.WaitFor([&] { return isSaved.has_value(); }));
        // The refusal has to come from the server, since this device still believes that it is
        // signed in. Otherwise its 2 coins would replace the phone's 777.
        EXPECT_FALSE(*isSaved);
        EXPECT_TRUE(pc.WaitFor([] { return !ParseUtility::IsLogin(); }));
        Give("pc has tried");
    }));
    Sit("phone", [&](Visit& phone) {
        ASSERT_TRUE(Await(phone, "pc sleeps"));
        EXPECT_EQ(phone.Ask<ErrorCode>(id), ErrorCode::ChangedDevice);
        // The pc is asleep and can't agree, so the second try must succeed without it.
        ASSERT_EQ(phone.Ask<ErrorCode>(id), ErrorCode::None);
        EXPECT_TRUE(phone.Upload(777));
        Give("phone has played");
        EXPECT_TRUE(Await(phone, "pc has tried"));
        // Gives the pc's late attempt time to show an effect here; it mustn't sign the phone out.
        for (int i = 0; i < 100; ++i) phone.Frame();
        EXPECT_TRUE(ParseUtility::IsLogin());
        // Signs in once more so that the coins are fetched anew and not just remembered from the
        // upload.
        ASSERT_EQ(phone.Ask<ErrorCode>(id), ErrorCode::None);
        EXPECT_EQ(phone.Coins(), 777);
    });
}

TEST_F(ParseServiceTest, SigningInNeedsTheRightPasswordAndWorksAfterAnEndedSession) {
    Sit("pc", [](Visit& pc) {
        EXPECT_EQ(pc.Login("anna", "correct horse"), ErrorCode::AccountNotFound);
        EXPECT_EQ(pc.Login("anna", "correct horse", true), ErrorCode::None);
        // The same code as for an unknown name, so the answer doesn't tell which of the two was
        // wrong.
        EXPECT_EQ(pc.Login("anna", "wrong horse"), ErrorCode::AccountNotFound) << "though anna is signed in here";
        EXPECT_EQ(pc.Login("anna", "correct horse"), ErrorCode::None);
        EXPECT_TRUE(pc.Upload(777));
        // Anybody who reads the files finds no usable session there.
        EXPECT_THAT(PlayerConfigs::GetString("parsesession"), testing::Not(testing::HasSubstr("refresh")));
    });
    // The next run depends on what this one left in the folder.
    ASSERT_TRUE(std::filesystem::exists(server.folder / "pc"));
    Sit("pc", [](Visit& pc) {
        EXPECT_TRUE(ParseUtility::IsLogin()) << "from the last run";
        // Puts in a session that the server doesn't know, with a refresh that can't help either.
        // The password alone has to bring the player back.
        ParseUtility::Calls().Resume({.token = "old", .refresh = "old", .userId = "nobody"});
        EXPECT_EQ(pc.Login("anna", "correct horse"), ErrorCode::None);
        EXPECT_EQ(pc.Coins(), 777);
        EXPECT_TRUE(pc.Does([&](auto done) { pc.service().Logout(done); }));
        // Logging out clears the player in memory as well as the stored session, so that the next
        // run doesn't start signed in.
        EXPECT_TRUE(PlayerData::PlayerID().empty());
        EXPECT_FALSE(PlayerConfigs::isHasKey("parsesession"));
    });
    // The device's id is the guest's key, so the server doesn't store it.
    for (const char* file : {"objects.db", "objects.db-wal"})
        EXPECT_THAT(core::ReadFile(server.folder / file).value_or(""), testing::Not(testing::HasSubstr("pc-0123456789abcdef")));
}

TEST_F(ParseServiceTest, SigningUpNeedsAPassword) {
    Sit("pc", [](Visit& pc) {
        const auto signUp = [&](const char* password) {
            return pc.Does([&](auto done) { pc.service().SignUp(ParseService::AccountLink::username, "benny", password, "", done); });
        };
        // The refused try mustn't use up the name either, as the next line signs up with the same
        // one.
        EXPECT_FALSE(signUp("")) << "everybody would know the password";
        EXPECT_TRUE(signUp("correct horse"));
        const auto data = pc.Ask<std::optional<core::Json>>([&](auto done) { pc.service().FetchAndGennarate(false, done); });
        ASSERT_TRUE(data);
        // The data that comes back has to belong to the player who was just made.
        EXPECT_EQ((*data)["playerDataId"].Text(), PlayerData::PlayerID());
        EXPECT_EQ(OwnProfile::CurrentIdentity(), "") << "signed up, but not playing here yet";
    });
}

TEST_F(ParseServiceTest, PlayersFindInviteAndJudgeEachOther) {
    // Fox and owl play at the same time and wait for each other: fox is in, owl has voted, fox has
    // saved. Each signal stands for data that the other reads next.
    const Life first(Living("fox", [&](Visit& fox) {
        ParseService& service = fox.service();
        ASSERT_EQ(fox.Login(), ErrorCode::None);
        EXPECT_TRUE(fox.Does([&](auto done) { service.ChangeDisplayName("Mochi", done); }));
        // Differs only in its capitals, which don't make a new name.
        EXPECT_FALSE(fox.Does([&](auto done) { service.ChangeDisplayName("mochi", done); })) << "the player already has it";
        EXPECT_TRUE(fox.Upload(777));
        EXPECT_TRUE(fox.Does([&](auto done) { service.AddMail("m1", core::Json::Parse(R"({"InstantID":"m1","Header":"Hello"})"), done); }));
        // The same id again is no error but adds nothing: below there is one mail, still with the
        // first one's header.
        EXPECT_TRUE(fox.Does([&](auto done) { service.AddMail("m1", core::Json::Object(), done); }));
        const auto mails =
            ParseUtility::objectToUserMailsBox(fox.Ask<ParseService::Maps>([&](auto done) { service.GetMailsBox(true, done); }));
        ASSERT_EQ(mails.size(), 1u);
        EXPECT_EQ(mails[0]->Header, "Hello");
        // Written before the signal, because owl reads the id as soon as fox is in.
        core::WriteFile(server.folder / "id", PlayerData::PlayerID());
        Give("fox is in");
        EXPECT_TRUE(fox.WaitFor([] { return !OwnProfile::Invite().empty(); }));
        // Owl sends only the room; the sender's name is added on the way, in capitals.
        EXPECT_EQ(OwnProfile::Invite(), R"({"room":"ABCD","name":"OWL"})");
        EXPECT_TRUE(Await(fox, "owl has voted"));
        // This save doesn't know of the vote yet, but keeps it.
        EXPECT_TRUE(fox.Does([&](auto done) { service.UpdateProfile({{{"rank", 12}}}, done); }));
        Give("fox has saved");
        // There was never a mail m2, and that doesn't stop m1 from being removed.
        EXPECT_TRUE(fox.Does([&](auto done) { service.RemoveMailsBox({"m1", "m2"}, done); }));
        EXPECT_EQ(PlayerData::MailsBox().Size(), 0u);
    }));
    Sit("owl", [&](Visit& owl) {
        ParseService& service = owl.service();
        ASSERT_EQ(owl.Login(), ErrorCode::None);
        EXPECT_TRUE(Await(owl, "fox is in"));
        const std::string fox = core::ReadFile(server.folder / "id").value_or("");
        // Taken by fox as "Mochi", and taken in any spelling of its capitals.
        EXPECT_FALSE(owl.Does([&](auto done) { service.ChangeDisplayName("MOCHI", done); }));
        EXPECT_TRUE(owl.Does([&](auto done) { service.ChangeDisplayName("Owl", done); }));
        // The beginning of a name is enough, in small letters too. Owl's own name doesn't match,
        // so one player is found.
        const auto found = owl.Ask<ParseService::Maps>([&](auto done) { service.FindProfileByDisplayName("mo", done); });
        ASSERT_EQ(found.size(), 1u);
        EXPECT_EQ(found[0]["PlayerID"].Text(), fox);

        EXPECT_TRUE(owl.Does([&](auto done) { service.InviteToProfile(fox, R"({"room":"ABCD"})", done); }));
        EXPECT_TRUE(owl.Does([&](auto done) { service.AddValueProfile(fox, "vote", 1, done); }));
        // A vote may be added to somebody else's profile, but their name can't be changed.
        EXPECT_FALSE(owl.Does([&](auto done) { service.UpdateValueProfile(fox, "displayName", "SILLY", done); }));
        EXPECT_FALSE(owl.Does([&](auto done) { service.InviteToProfile("nobody", "{}", done); }));
        EXPECT_TRUE(owl.Does([&](auto done) { service.AddFrirnd(fox, done); }));
        Give("owl has voted");
        // The vote is read only after fox has saved over it; read earlier, it would prove nothing
        // about that save.
        EXPECT_TRUE(Await(owl, "fox has saved"));

        const auto friends = owl.Ask<ParseService::Maps>([&](auto done) { service.GetMyFrirnds(done); });
        ASSERT_EQ(friends.size(), 1u);
        EXPECT_EQ(friends[0]["vote"].Whole(), 1);
        const auto rows = owl.Ask<ParseUtility::Rows>([&](auto done) { service.GetLeaderBoard("rank", 1, done); });
        ASSERT_EQ(rows.size(), 1u);
        // The rank that fox saved, which is why this too has to wait for the signal.
        EXPECT_EQ(rows[0].Score, 12);
        EXPECT_EQ(rows[0].Profile.DisplayName(), "MOCHI");

        User::UserProperty seen;
        const auto data = owl.Ask<core::Json>([&](auto done) { service.GetOtherPlayerData(fox, done); });
        ParseUtility::objectToUserModel(seen, data, true);
        EXPECT_EQ(seen.GameData.Currency.Coin, 777);
        // The contact went up with the same data as the 777 coins. Others may see the coins but
        // not the contact.
        EXPECT_THAT(core::ToJson(data), testing::Not(testing::HasSubstr("Anna Fox")));
    });
}

}  // namespace
