// A player signs in, and the record is safe: from one machine to the next, whatever breaks on the way.
#include "core/CheckedFile.h"
#include "player/Machine.h"
#include "player/record/UserProperty.h"

namespace {

// Waits for the answer and returns the object's text. An object that isn't there, or isn't shown
// to this player, gives "none", while empty text means that no answer came in time.
std::string ReadObject(Seat& seat, const std::string& key, const std::string& owner = {}) {
    std::optional<std::string> json;
    NakamaService::Instance()->OnReadObject(key, owner, [&](const auto& found) { json = found.value_or("none"); });
    EXPECT_TRUE(seat.WaitFor([&] { return json.has_value(); }));
    return json.value_or("");
}

class SyncTest : public testing::Test {
protected:
    // Signs in, expects the coins `finds`, and leaves with `has`. How the player leaves decides what reaches the server.
    enum Leaves { saved, savedHere, killed };
    void Play(const Machine& at, std::int32_t finds, std::int32_t has, Leaves how) const {
        at.Sit([&](Seat& seat) {
            // Both machines enter the account of the pc, so the phone is a second device of the
            // same player.
            ASSERT_TRUE(seat.Enter("pc"));
            EXPECT_EQ(seat.Coins(), finds) << at.device;
            seat.SetCoins(has);
            // For a killed game the condition is true before Save is reached, so the new coins
            // exist in memory alone. Otherwise the argument decides whether an upload is asked for
            // as well.
            EXPECT_TRUE(how == killed || seat.Save(how == saved));
        });
    }
    const Server server;
    const Machine pc{server, "pc"}, phone{server, "phone"};
};

TEST_F(SyncTest, TheLatestUploadWinsWithLaterChangesOfItsMachine) {
    Play(pc, 0, 100, saved);
    Play(pc, 100, 110, savedHere);  // nobody else has uploaded since: the file counts
    Play(phone, 100, 200, saved);   // the phone doesn't know of the 10
    Play(phone, 200, 210, savedHere);
    // The 999 is never saved, so nobody finds it later. Entering alone already brings the 210 from
    // the phone's file to the server.
    Play(phone, 210, 999, killed);
    Play(pc, 210, 300, savedHere);  // entering uploads what the phone had
    // The pc's 300 was saved on the pc alone, so the phone still finds 210.
    Play(phone, 210, 220, saved);
    // The phone has uploaded 220 since the pc was last here, so the pc's own 300 gives way to it.
    Play(pc, 220, 0, saved);
}

TEST_F(SyncTest, AnUploadWithoutAnswerStillBelongsToTheFile) {
    for (const char* fault : {"loseAnswer", "refuse"}) {
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            // The fault holds for 100 writes, so repeated attempts fail as well. With loseAnswer
            // the client can't tell whether the server has the record.
            server.Do({"fault", fault, "call=write", "times=100"});
            seat.SetCoins(seat.Coins() + 1);
            // The save counts as successful although the upload fails, because the file is
            // written.
            EXPECT_TRUE(seat.Save(true));
            EXPECT_TRUE(Owner::Tools()->IsModify());  // the server still lacks it, as far as the client knows
            server.Do({"fault", "none"});
            seat.SetCoins(seat.Coins() + 10);
            EXPECT_TRUE(seat.Save());  // too early for another upload
        });
    }
    // Each of the two rounds added 1 and then 10, so 22 shows that neither the unanswered uploads
    // nor the later saves in the file were lost.
    Play(pc, 22, 0, saved);
}

TEST_F(SyncTest, AChangedProfileIsThereAgainHereAndOnOtherDevices) {
    const auto look = [](Seat& seat) {
        ASSERT_TRUE(seat.Enter("pc"));
        EXPECT_EQ(Owner::User->m_userproperty->Profile.CreateAt, 77);
    };
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter("pc"));
        Owner::User->m_userproperty->Profile.CreateAt = 77;
        // The field was written directly, so the change has to be noted by hand. Without a noted
        // change the save would have nothing to write.
        Owner::Tools()->changes.Note();
        EXPECT_TRUE(seat.Save());  // only the file
    });
    // The pc has to start before the phone: until then the new profile is in the pc's file alone.
    pc.Sit(look);
    phone.Sit(look);  // the last start has uploaded it
}

// As at the end of a match, which saves, and whose callbacks save again.
TEST_F(SyncTest, SavesFromTheCallbackOfASaveAreQueued) {
    pc.Sit([&](Seat& seat) {
        constexpr int all = 12;
        std::string order;
        std::function<void()> save = [&] {
            // Each callback starts the next save while the one before is still being finished. The
            // function refers to itself and to the text by reference, so both have to live until
            // the wait below is over.
            LocalMachine::Client::Instance()->SaveSync("me", R"({"UserID":"me"})", [&](bool isWritten) {
                order += isWritten ? 'x' : '-';
                if (order.size() < all) save();
            });
        };
        save();
        EXPECT_TRUE(seat.WaitFor([&] { return order.size() >= all; }));
        // There is one letter for each save, x if it was written. Twelve times x means that none
        // was dropped and none failed.
        EXPECT_EQ(order, std::string(all, 'x'));
    });
}

// The callback of a closed page throws: all others are still called, and all later saves reach both copies.
TEST_F(SyncTest, AFailingCallbackOfASaveAffectsNoOtherSave) {
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        seat.SetCoins(1);
        bool isOtherTold = false;
        // Two failing callbacks come before the good one, so an exception must neither end the
        // round of calls nor leave the saving state switched on.
        Bucket::UserData::Save(true, [](bool) { throw std::logic_error("a page that has gone"); });
        Bucket::UserData::Save(true, [](bool) { throw std::logic_error("a page that has gone"); });
        Bucket::UserData::Save(false, [&](bool) { isOtherTold = true; });
        EXPECT_TRUE(seat.WaitFor([&] { return isOtherTold && !Bucket::UserData::IsSaving(); }));
        // This goes past Bucket::UserData straight to the client that writes files, where a
        // failing callback must not hold up the next save either.
        LocalMachine::Client::Instance()->SaveSync("me", R"({"UserID":"me"})", [](bool) { throw std::logic_error("another"); });
        seat.SetCoins(500);
        EXPECT_TRUE(seat.Save(true));
    });
    // The phone can find the 500 only on the server, so the upload after the failures did arrive.
    Play(phone, 500, 0, saved);
}

TEST_F(SyncTest, LoadingIncludesASaveInProgress) {
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        for (const int coins : {100, 200}) {
            seat.SetCoins(coins);
            // The save is started and not waited for. The load that follows has to see its coins
            // and not those of the file as it was before.
            Bucket::UserData::Save(false);
            ASSERT_TRUE(seat.Load());
            EXPECT_EQ(seat.Coins(), coins);
        }
    });
}

TEST_F(SyncTest, EachCopyIsSavedOnceAndAgainWhenThatFailed) {
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        // Changes are tracked separately for the file and for the server's copy, so one can be up
        // to date while the other still lacks something.
        const auto& changes = Owner::Tools()->changes;
        const auto file = RecordFile::getFilePath(Bucket::Authen::PlayerID());
        const auto lastWrite = [&] { return std::filesystem::last_write_time(file); };

        const auto before = lastWrite();
        EXPECT_TRUE(seat.Save());  // nothing has changed
        // An unchanged time of writing shows that the save succeeded without touching the file.
        EXPECT_EQ(lastWrite(), before);

        // What changes while a save runs is not part of it.
        seat.SetCoins(1);
        Bucket::UserData::Save(false);
        // The save above was started with 1 coin. The file therefore still lacks the 2 when that
        // save is done, and must not be marked as up to date.
        seat.SetCoins(2);
        EXPECT_TRUE(seat.WaitFor([] { return !Bucket::UserData::IsSaving(); }));
        EXPECT_TRUE(changes.Lacks(Changes::file));
        EXPECT_TRUE(seat.Save());
        EXPECT_FALSE(changes.Lacks(Changes::file));
        // The file has the 2 coins now, but no upload was asked for and it is too early for one by
        // itself.
        EXPECT_TRUE(changes.Lacks(Changes::cloud));

        // After five minutes the server gets it too, also when the clock was set back.
        seat.bench.SetTime("2025-06-01 12:00:00");
        EXPECT_TRUE(seat.Save());
        EXPECT_FALSE(Owner::Tools()->IsModify());

        // A file that cannot be written waits for the next save.
        std::filesystem::remove(file);
        // A folder with something in it takes the place of the file, so it can't simply be
        // replaced by a newly written one, and the save fails.
        std::filesystem::create_directories(file / "full");
        seat.SetCoins(3);
        EXPECT_FALSE(seat.Save());
        // The failed save leaves the change marked as missing, which makes the next one write it.
        EXPECT_TRUE(changes.Lacks(Changes::file));
        std::filesystem::remove_all(file);
        EXPECT_TRUE(seat.Save());
    });
    Play(pc, 3, 0, saved);
}

// Any one file of the game may be damaged: the player still has everything.
TEST_F(SyncTest, NothingIsLostWhenOneFileIsDamaged) {
    Play(pc, 0, 100, saved);
    // The server has 100 and the pc's files have 150. Finding 150 below shows that the local
    // record was recovered, and not just the server's copy.
    Play(pc, 100, 150, savedHere);
    // The paths are collected before anything is damaged, because each Play below writes in this
    // folder again.
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(pc.folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    EXPECT_GE(files.size(), 4u) << "the record and the saved values, twice each";
    int turn = 0;
    for (const auto& file : files) {
        const std::string whole = core::ReadFile(file).value();
        std::string changed = whole;
        // Flips one bit in the middle, so the length stays the same and the damage can't be
        // noticed by size.
        if (!changed.empty()) changed[changed.size() / 2] ^= 1;
        const std::pair<const char*, std::string> damages[] = {
            {"changed", changed}, {"cut", whole.substr(0, whole.size() / 2)}, {"empty", ""}};
        for (const auto& [how, text] : damages) {
            SCOPED_TRACE(file.filename().string() + " is " + how);
            core::WriteFile(file, text);
            // Each turn has to find what the last one left and adds one coin: 150 becomes 151,
            // then 151 becomes 152. Falling back to an older state would therefore show.
            Play(pc, 150 + turn, 151 + turn, savedHere);
            ++turn;
        }
    }
}

TEST_F(SyncTest, RecordsThatAreNotTheOneWrittenAreSetAsideAndTheServersCopyTaken) {
    Play(pc, 0, 100, saved);
    const auto file = engine::ListFiles(pc.folder / "Save", ".thezarnik").at(0);
    const auto writeBoth = [&](const std::string& text) {
        // Both copies get the same text, as otherwise the intact one would make up for the other.
        for (const auto& copy : {file, core::CopyOf(file)}) core::WriteFile(copy, text);
    };
    const std::string whole = core::ReadFile(file).value();
    const auto change = [&](std::string_view from, const std::string& to) {
        // The text to replace has to occur in the record, or replace throws. It works on a copy,
        // so each case changes one thing only.
        return std::string(whole).replace(whole.find(from), from.size(), to);
    };
    const std::vector<std::pair<std::string, std::string>> cases{{"changed", change("\"Coin\": 100", "\"Coin\": 900")},
                                                                 {"cut", whole.substr(0, whole.size() / 2)},
                                                                 {"no record", "[1]"},
                                                                 {"empty", ""},
                                                                 {"another's", change("\"UserID\": \"", "\"UserID\": \"x")}};
    int count = 0;
    for (const auto& [what, text] : cases) {
        SCOPED_TRACE(what);
        Play(pc, 100, 150, savedHere);
        writeBoth(text);
        pc.Sit([&](Seat& seat) {
            ASSERT_TRUE(seat.Enter());
            // The 150 was saved in the file alone. With both copies unusable, the 100 of the
            // server is what remains.
            EXPECT_EQ(seat.Coins(), 100);
            EXPECT_TRUE(LocalMachine::Client::HasLost()) << "the player is told";
        });
        // The rejected text is kept word for word under a running number, .damaged-1 to .damaged-5
        // for the five cases.
        EXPECT_EQ(core::ReadFile(file.string() + ".damaged-" + std::to_string(++count)), text);
    }

    // Spaces don't count: an editor may have reformatted the file.
    Play(pc, 100, 170, savedHere);
    core::WriteFile(file, core::ToJson(core::Json::Parse(core::ReadFile(file).value())));
    Play(pc, 170, 0, saved);
}

TEST_F(SyncTest, AGameServerThatLostItsDatabaseTakesTheLocalRecord) {
    for (int upload = 0; upload < 7; ++upload) Play(pc, upload, upload + 1, saved);
    // The second server shares the key file with the first, but has never received a record of
    // this player.
    const Server other(server.folder / "game.key");
    const Life life([&] {
        Seat seat(other.address, pc.folder, "pc");
        ASSERT_TRUE(seat.Enter());
        // The 7 coins can come only from the pc's own file, since the uploads went to the first
        // server.
        EXPECT_EQ(seat.Coins(), 7);
    });
}

TEST_F(SyncTest, ARecordThatTheServerCannotShowIsNotReplaced) {
    Play(pc, 0, 100, saved);
    pc.Sit([&](Seat& seat) {
        // The player signs in without loading, because the load further down is meant to fail.
        ASSERT_TRUE(seat.SignIn());
        std::optional<bool> isWritten;
        // Puts a record on the server whose coins are a word instead of a number, so that the
        // client can't read it.
        seat.lines.game.Write({{.collection = "saves", .key = "gamedata", .value = {R"({"Currency":{"Coin":"many"}})"}, .read = 2}},
                              [&](const auto& o) { isWritten = bool(o); });
        EXPECT_TRUE(seat.WaitFor([&] { return isWritten.has_value(); }));
        const auto file = RecordFile::getFilePath(Bucket::Authen::PlayerID());
        const auto before = core::ReadFile(file);
        EXPECT_FALSE(seat.Load());
        // A failed load leaves the player not logged in, so the following save is refused and can
        // overwrite neither the file nor the server's object.
        EXPECT_FALSE(Bucket::Authen::isLogined());
        EXPECT_FALSE(seat.Save(true));
        EXPECT_EQ(core::ReadFile(file), before);
        EXPECT_THAT(ReadObject(seat, "gamedata"), testing::HasSubstr("many"));
    });
}

TEST_F(SyncTest, ContactsAreHiddenFromOthersAndFromTheLog) {
    std::string id;
    pc.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());
        Owner::User->m_userproperty->GameData.Record.Contacts["RealName"] = "Reynard";
        Owner::User->m_userproperty->GameData.Record.MailClaims = {{"mail-1", {{.InstantID = "1", .Message = "Dear Reynard"}}}};
        seat.SetCoins(1);
        EXPECT_TRUE(seat.Save(true));
        // The contacts are kept apart from the public record, but saving must not remove them from
        // the one in memory.
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Record.Contacts.size(), 1u);
        // The id is handed over in a file and read again after the sitting.
        core::WriteFile(pc.folder / "id", Bucket::Authen::PlayerID());
        EXPECT_THAT(seat.bench.TakeLog(),
                    testing::Not(testing::AnyOf(testing::HasSubstr("Reynard"), testing::HasSubstr(engine::GetDevice().id()))));
    });
    id = core::ReadFile(pc.folder / "id").value();
    phone.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter());  // another account
        // Finding the coin shows that others can read this object at all. Without that, the
        // missing name in the next check would prove little.
        EXPECT_THAT(ReadObject(seat, "gamedata", id), testing::HasSubstr(R"("Coin":1,)"));
        EXPECT_THAT(ReadObject(seat, "gamedata", id), testing::Not(testing::HasSubstr("Reynard")));
        EXPECT_EQ(ReadObject(seat, "contacts", id), "none");
        EXPECT_EQ(ReadObject(seat, "mailclaims", id), "none");
    });
    phone.Sit([&](Seat& seat) {
        ASSERT_TRUE(seat.Enter("pc"));
        // The same player on another device gets both parts back, although strangers were shown
        // neither.
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Record.Contacts["RealName"], "Reynard");
        EXPECT_EQ(Owner::User->m_userproperty->GameData.Record.MailClaims.size(), 1u);
        EXPECT_THAT(seat.bench.TakeLog(), testing::Not(testing::HasSubstr("Reynard")));
    });
}

}  // namespace
