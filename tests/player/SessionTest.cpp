// Signing in and out, and what other machines of the same player are told.
#include "player/Machine.h"
#include "player/save/LocalMails.h"

namespace {

class SessionTest : public testing::Test {
protected:
    // One machine gives a signal, and the other waits for it.
    void Give(const char* signal) const { core::WriteFile(server.folder / signal, ""); }
    // A signal is a file that stays, so waiting also succeeds when it was given earlier. For the
    // same reason a test that repeats its steps needs new signal names each time.
    bool Await(Seat& seat, const char* signal) const {
        return seat.WaitFor([&] { return std::filesystem::exists(server.folder / signal); });
    }
    // The server is declared before the machines because they are constructed with it, and members
    // are initialised in the order of their declaration.
    const Server server;
    const Machine pc{server, "pc"}, phone{server, "phone"};
};

TEST_F(SessionTest, EveryKindOfLoginAnswersOnce) {
    pc.Sit([](Seat& seat) {
        const struct {
            const char *type, *name, *password;
            bool isIn;
        } cases[] = {{"Guest", "0123456789abcdef", "", true},       {"WeGame", "0123456789abcdef", "", true},
                     {"Steam", "0123456789abcdef", "", true},       {"Google+", "0123456789abcdef", "", false},
                     {"Username", "nobody", "12345678", false},     {"Username", "fox@players.invalid", "12345678", true},
                     {"Username", "FoxTheFirst", "12345678", true}, {"Username", "FoxTheFirst", "wrong one", false}};
        // The account is registered first, since the Username cases depend on it: the same
        // password has to work with the mail address as well as with the user name.
        std::optional<bool> isMade;
        Bucket::Authen::OnRegister("Fox", "FoxTheFirst", "fox@players.invalid", "12345678",
                                   [&](const auto& answer) { isMade = answer.IsSuccess(); });
        EXPECT_TRUE(seat.WaitFor([&] { return isMade.has_value(); }));
        EXPECT_EQ(isMade, true);
        for (const auto& [type, name, password, isIn] : cases) {
            SCOPED_TRACE(std::string(type) + " " + name);
            int answers = 0;
            Bucket::Authen::OnLogin({.username = name, .password = password, .loginType = type}, [&](const auto& answer) {
                ++answers;
                EXPECT_EQ(answer.IsSuccess(), isIn);
                EXPECT_EQ(answer.error.errorCode == GameApi::ErrorCode::None, isIn);
            });
            EXPECT_TRUE(seat.WaitFor([&] { return answers > 0; }));
            // One more frame after the first answer gives a second one the chance to arrive, which
            // the exact count would then reveal.
            seat.Frame();
            EXPECT_EQ(answers, 1);
            // The order of the cases matters here: Google+ fails right after Steam has succeeded,
            // so the id of the previous player has to be gone after a failed login.
            EXPECT_EQ(Bucket::Authen::PlayerID().empty(), !isIn);
        }
    });
}

// Owner::User holds the player of offline matches until the record of the signed-in player is loaded.
TEST_F(SessionTest, NobodyElsesRecordGoesIntoTheAccount) {
    pc.Sit([](Seat& seat) {
        const auto guest = std::make_shared<User::UserProperty>(User::UserProperty::Fresh("practice"));
        // The 999 coins mark the offline player. If that record were taken for the account's, the
        // coins at the end would be 999 instead of 0.
        guest->GameData.Currency.Coin = 999;
        User::UserData::Make(guest, true);
        ASSERT_TRUE(seat.SignIn());
        // Signing in alone doesn't count as logged in yet. Until the account's record is loaded,
        // Owner::User is still the practice player, and a save has to be refused.
        EXPECT_FALSE(Bucket::Authen::isLogined());
        EXPECT_FALSE(seat.Save(true));
        ASSERT_TRUE(seat.Load());
        EXPECT_TRUE(Bucket::Authen::isLogined());
        EXPECT_EQ(seat.Coins(), 0);
    });
}

// Signing out works at every step of a sign-in, and the next player gets their own record.
TEST_F(SessionTest, ALateAnswerSignsNobodyIn) {
    pc.Sit([&](Seat& seat) {
        // This account, uploaded with 5 coins, is the one that the next player enters below. The 5
        // shows that they got their own record and not that of the abandoned sign-in.
        ASSERT_TRUE(seat.Enter("other"));
        seat.SetCoins(5);
        ASSERT_TRUE(seat.Save(true));
        for (const char* slow : {"signIn", "account", "list"})
            for (const bool isNextIn : {false, true}) {
                SCOPED_TRACE(std::string(slow) + (isNextIn ? ", another signs in" : ", nobody signs in"));
                // One call of the chosen kind is held back, so that the sign-out below falls into
                // that step of the sign-in.
                server.Do({"fault", "delay", "300", std::string("call=") + slow, "times=1"});
                // The round before may have left the other player signed in, so each round begins
                // by signing out.
                Bucket::Authen::OnLogout({});
                int answers = 0;
                const auto end = [&](const auto&) { ++answers; };
                // A login that succeeds goes on to fetch the record, and one that fails ends at
                // once. Both ways lead to the same callback, so one attempt should add exactly one
                // to the count.
                Bucket::Authen::OnLogin({.username = engine::GetDevice().id(), .loginType = "Guest", .isGuest = true},
                                        [&](const auto& answer) {
                                            answer.IsSuccess() ? Bucket::UserData::GetOwnerUserData(end) : end(answer);
                                        });
                const bool isSigningIn = std::string(slow) == "signIn";
                // A slow signIn is reached at once, so 50 ms of frames are enough. For the other
                // two calls the 150 ms leave time for the steps before them.
                for (const auto until = std::chrono::steady_clock::now() + std::chrono::milliseconds(isSigningIn ? 50 : 150);
                     std::chrono::steady_clock::now() < until;)
                    seat.Frame();
                Bucket::Authen::OnLogout({});
                if (isNextIn) {
                    EXPECT_TRUE(seat.Enter("other"));
                }
                // The abandoned attempt still owes its caller an answer, whether or not somebody
                // else has signed in meanwhile.
                EXPECT_TRUE(seat.WaitFor([&] { return answers > 0; }));
                // These frames give late or repeated answers time to do harm before the state is
                // checked.
                for (int i = 0; i < 50; ++i) seat.Frame();
                EXPECT_EQ(answers, 1);
                EXPECT_EQ(Bucket::Authen::isLogined(), isNextIn);
                EXPECT_EQ(bool(Owner::User), isNextIn);
                if (isNextIn) {
                    EXPECT_EQ(seat.Coins(), 5);
                }
            }
        server.Do({"fault", "none"});
    });
}

TEST_F(SessionTest, TheClockIsTheServers) {
    // The server's clock is moved before the sign-in, and the client has to take over its year.
    server.Do({"time", "set", "2027-03-01T12:00"});
    pc.Sit([](Seat& seat) {
        ASSERT_TRUE(seat.SignIn());
        EXPECT_EQ(Service::Time::TimeServer::master.Time().Year(), 2027);
    });
}

TEST_F(SessionTest, TheFirstDeviceIsToldWhenAnotherOneSignsIn) {
    // The pc has to run at the same time as the phone below: it is told of the second login while
    // it is still signed in.
    const Life first([&] {
        pc.Sit([&](Seat& seat) {
            int told = 0;
            GameApiOperator::onDuplicateLogin = [&] { ++told; };
            ASSERT_TRUE(seat.Enter());
            Bucket::Authen::OnVerify([](auto, const auto&) {});  // reaches this machine, too, but means nothing here
            // The pc's own verification must not count as a second device. This is checked before
            // the signal lets the phone in, so that a later notice can come from the phone alone.
            for (int i = 0; i < 100; ++i) seat.Frame();
            EXPECT_EQ(told, 0);
            Give("pc is in");
            EXPECT_TRUE(seat.WaitFor([&] { return told == 1; }));
        });
    });
    phone.Sit([&](Seat& seat) {
        EXPECT_TRUE(Await(seat, "pc is in"));
        ASSERT_TRUE(seat.Enter("pc"));
        std::optional<bool> isVerified;
        Bucket::Authen::OnVerify([&](auto status, const auto&) { isVerified = status == Bucket::Authen::verifyStatus::success; });
        // No frame runs between the call and this check, so the callback has to be called before
        // OnVerify returns.
        EXPECT_EQ(isVerified, true);
        // The phone stays a while after verifying, so that the notice can get to the pc before
        // this seat is gone.
        for (int i = 0; i < 100; ++i) seat.Frame();
    });
}

// Whatever the first device knows of the other one, and however often it still saves.
TEST_F(SessionTest, WinningsOnAnotherDeviceAreNeverOverwritten) {
    for (const std::string hears : {"nothing", "the notice", "that its line is back"}) {
        SCOPED_TRACE(hears);
        // The length of the text makes a separate account for each round: fox-7, fox-10 and
        // fox-21. The signals carry the same name, because the files of earlier rounds still
        // exist.
        const std::string who = "fox-" + std::to_string(hears.size()), isIn = who + " is in", hasWon = who + " has won";
        {
            const Life first([&] {
                pc.Sit([&](Seat& seat) {
                    int told = 0;
                    GameApiOperator::onDuplicateLogin = [&] { ++told; };
                    ASSERT_TRUE(seat.Enter(who));
                    seat.SetCoins(100);
                    EXPECT_TRUE(seat.Save(true));
                    Give(isIn.c_str());
                    EXPECT_TRUE(Await(seat, hasWon.c_str()));
                    // Here the phone sends no notice. The pc's connection is broken instead, and
                    // it has to learn of the other device when it is connected again.
                    if (hears == "that its line is back") server.Do({"fault", "break", Bucket::Authen::PlayerID()});
                    if (hears != "nothing") {
                        EXPECT_TRUE(seat.WaitFor([&] { return told > 0; }));
                    }
                    // Both saves report success, although neither may replace the 200 coins of the
                    // phone. The second one shows that this also holds once the pc knows of the
                    // conflict.
                    for (const int coins : {150, 160}) {
                        seat.SetCoins(coins);
                        EXPECT_TRUE(seat.Save(true));
                    }
                    // In the round that hears nothing, the saves themselves have to reveal the
                    // other device. In each round the player is told once, not once per save.
                    EXPECT_EQ(told, 1);
                    // What the pc saved after losing its place is kept in a file of its own, with
                    // the last value, 160.
                    const auto aside = RecordFile::Read(RecordFile::getFilePath(Bucket::Authen::PlayerID() + "-elsewhere"));
                    ASSERT_TRUE(aside.record) << aside.fault;
                    EXPECT_EQ(aside.record->GameData.Currency.Coin, 160);
                });
            });
            phone.Sit([&](Seat& seat) {
                // The phone enters after the pc has uploaded 100, and the pc goes on after the
                // phone has uploaded 200. The two signals fix this order.
                EXPECT_TRUE(Await(seat, isIn.c_str()));
                ASSERT_TRUE(seat.Enter(who));
                EXPECT_EQ(seat.Coins(), 100);
                seat.SetCoins(200);
                EXPECT_TRUE(seat.Save(true));
                if (hears == "the notice") Bucket::Authen::OnVerify([](auto, const auto&) {});
                for (int i = 0; i < 100; ++i) seat.Frame();
                Give(hasWon.c_str());
            });
        }
        // Afterwards both devices have to find 200, including the pc, which had saved 150 and 160
        // in the meantime.
        for (const Machine* device : {&phone, &pc}) device->Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter(who));
            EXPECT_EQ(seat.Coins(), 200) << device->device;
        });
    }
}

// As after a long pause, when everything is fetched again.
TEST_F(SessionTest, SavingDuringAReloadIsNotMistakenForASecondDevice) {
    pc.Sit([&](Seat& seat) {
        int told = 0;
        GameApiOperator::onDuplicateLogin = [&] { ++told; };
        ASSERT_TRUE(seat.Enter());
        // The reload is held up once while it reads and once during a write, as both leave a
        // moment in which a save can cross it.
        for (const char* slow : {"call=list", "call=write"}) {
            server.Do({"fault", "delay", "100", slow, "times=1"});
            int loaded = 0;
            Bucket::UserData::GetOwnerUserData([&](const auto& user) { loaded += user != nullptr; });
            // These frames get the reload under way, so that the change, the broken connection and
            // the save all happen before it is done.
            for (int i = 0; i < 20; ++i) seat.Frame();
            seat.SetCoins(seat.Coins() + 1);
            server.Do({"fault", "break", Bucket::Authen::PlayerID()});
            EXPECT_TRUE(seat.Save(true));
            EXPECT_TRUE(seat.WaitFor([&] { return loaded == 1; }));
            EXPECT_TRUE(seat.Save(true));
        }
        for (int i = 0; i < 200; ++i) seat.Frame();
        // The player's own upload, seen again by the reload or the new connection, must not look
        // like that of another device.
        EXPECT_EQ(told, 0);
        EXPECT_FALSE(Owner::Tools()->IsModify());
    });
}

TEST_F(SessionTest, SigningInWhileTheOtherDeviceSavesGetsWhatItSaved) {
    const Life first([&] {
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            Give("pc is in");
            EXPECT_TRUE(Await(seat, "phone comes"));
            // The wait places this save within the phone's delayed call: about 300 ms after the
            // phone's signal, while its list is held back for 1000.
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
            seat.SetCoins(7);
            EXPECT_TRUE(seat.Save(true));
        });
    });
    phone.Sit([&](Seat& seat) {
        EXPECT_TRUE(Await(seat, "pc is in"));
        // The delay is set before the signal is given. The other way round, the pc could save
        // before the phone's call is slow.
        server.Do({"fault", "delay", "1000", "call=list", "times=1"});
        Give("phone comes");
        ASSERT_TRUE(seat.Enter("pc"));
        EXPECT_EQ(seat.Coins(), 7);
        EXPECT_TRUE(seat.Save(true));
        EXPECT_FALSE(Owner::Tools()->IsModify());
    });
}

TEST_F(SessionTest, SigningOutCountsThoughTheServerDoesNotAnswer) {
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        server.Do({"fault", "refuse", "call=signOut"});
        bool isOut = false;
        Bucket::Authen::OnLogout([&] { isOut = true; });
        // These checks come straight after the call: the player is out at once on this machine,
        // while the callback comes later and has to come even though the server refuses.
        EXPECT_FALSE(Bucket::Authen::isLogined());
        EXPECT_FALSE(Owner::User);
        EXPECT_TRUE(seat.WaitFor([&] { return isOut; }));
        EXPECT_FALSE(seat.Save(true));
    });
}

TEST_F(SessionTest, TheEndOfTheGameWaitsForTheLastSaveButNotForASleepingServer) {
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        server.Do({"fault", "delay", "4000", "call=write"});
        seat.SetCoins(5);
        Bucket::UserData::Save(true);
        engine::Quit();
        double seconds = 0;
        // Each frame stands for 0.1 seconds. The write takes 4 seconds and the end is expected
        // after about 5, while the limit of 20 merely stops the loop if the game never ends.
        for (; !engine::HasEnded() && seconds < 20; seconds += 0.1) seat.Frame(0.1);
        EXPECT_NEAR(seconds, 5, 0.5);
        server.Do({"fault", "none"});
    });
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        // The next start finds the coins of the save that was still running when the game was told
        // to quit.
        EXPECT_EQ(seat.Coins(), 5);
    });
}

TEST_F(SessionTest, TwoGamesOnOneMachineLeaveARecordThatIsWhole) {
    for (int round = 0; round < 3; ++round) {
        const auto play = [&](int first) {
            pc.Sit([&](Seat& seat) {
                ASSERT_TRUE(seat.Enter());
                for (int i = 0; i < 20; ++i) {
                    seat.SetCoins(first + i);
                    // Uploads are asked for at i = 0, 5, 10 and 15. A game that starts at 100
                    // therefore uploads 115 last, and 119 is its last save.
                    EXPECT_TRUE(seat.Save(i % 5 == 0));
                }
                EXPECT_THAT(seat.bench.TakeLog(), testing::Not(testing::HasSubstr("damaged")));
            });
        };
        // Both games run at once on the same folder and the same account, one counting from 100
        // and the other from 200, so the origin of a value can be told.
        const Life one([&] { play(100); });
        play(200);
    }
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        EXPECT_THAT(seat.Coins(), testing::AnyOf(119, 219, 115, 215));  // the last number of one of them, or the last one that it uploaded
    });
}

// One of them is stopped again and again, wherever it is in its work.
TEST_F(SessionTest, ASlowGameLeavesTheRecordOfAnotherOneWhole) {
    const auto play = [&](int first) {
        // The seat is made directly, without Sit, because each call of this function already runs
        // within a Life of its own.
        Seat seat(server.address, pc.folder, pc.device);
        ASSERT_TRUE(seat.Enter());
        for (int i = 0; i < 60; ++i) {
            seat.SetCoins(first + i);
            EXPECT_TRUE(seat.Save());
            // Loading at i = 0, 10, 20 and so on makes each game read the record while the other
            // one may be writing it.
            if (i % 10 == 0) {
                EXPECT_TRUE(seat.Load());
            }
        }
        EXPECT_THAT(seat.bench.TakeLog(), testing::Not(testing::HasSubstr("is not used")));
    };
    {
        const Life slow([&] { play(100); }), quick([&] { play(200); });
        for (int i = 0; i < 40; ++i) {
            // The pause varies from 7 to 11 ms, so that the game is stopped at different points of
            // its work. It then stands still for 60 ms while the quick one goes on.
            std::this_thread::sleep_for(std::chrono::milliseconds(7 + i % 5));
            slow.Signal(SIGSTOP);
            std::this_thread::sleep_for(std::chrono::milliseconds(60));
            slow.Signal(SIGCONT);
        }
    }
    // A third game has to enter, save and load as well, so nothing that the stopped one left
    // behind may block it or spoil the record.
    const Life last([&] { play(300); });
}

TEST_F(SessionTest, MailsOfThisDeviceStayOnIt) {
    using LocalUtility::UserMailLocal;
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        // This mail gets no InstantID from the caller. What AddNewMail returns identifies it, and
        // IsLocal has to recognise that as a mail of this device.
        const auto sent = UserMailLocal::AddNewMail(
            {.Header = "Gift", .Expire = 1'800'000'000, .Reward = {R"({"Type":"Resource","ID":"coin","Value":100})"}});
        EXPECT_TRUE(UserMailLocal::IsLocal(sent));
        UserMailLocal::AddNewMail({.InstantID = "second", .Header = "Hello"});
        // The second mail is added and removed in the same sitting, so the next start has to find
        // one mail and not two.
        UserMailLocal::Des("second");
    });
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        const auto mails = UserMailLocal::Get();
        ASSERT_EQ(mails.size(), 1u);
        EXPECT_EQ(mails[0].Header, "Gift");
        EXPECT_EQ(mails[0].Expire, 1'800'000'000);
        EXPECT_EQ(core::Json::Parse(mails[0].Reward.text)["Value"].Number(), 100);
    });
}

}  // namespace
