// Shows and changes a player's record, on any number of simulated devices, to test which copy wins when two of them are used.
//
//     build/game/tools/record 127.0.0.1:7350 pc Anna       then type: set Currency.Coin 100 / save / help
//     build/game/tools/record 127.0.0.1:7350 phone Anna    the same player on another device
//     build/game/tools/record objects:127.0.0.1:7350 pc Anna    the player's other account, on the object server
#include <thread>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/files/Assets.h"
#include "gamedata/StartGameData.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "player/save/LocalMachine.h"
#include "record/OnObjects.h"
#include "record/Values.h"

namespace {

// Also the answer to any unknown command, so "help" needs no case of its own.
const char* const help =
    "show [PATH]      the record, or a part of it: show Currency\n"
    "set PATH VALUE   changes a value, written as JSON: set Currency.Coin 100\n"
    "save             saves on this machine, and from time to time on the game server\n"
    "upload           saves on both now\n"
    "again            reloads the record, as after a start\n"
    "quit             leaves without saving";

// Valid only after a record has been loaded; Do tests Owner::User before it gets here.
User::Model::GameData& Data() { return Owner::User->m_userproperty->GameData; }

// A save can succeed here without reaching the game server. The callback therefore looks at what
// the changes still lack: if it is the cloud copy, only this machine has them.
void Save(bool isForce) {
    Bucket::UserData::Save(isForce, [](bool isSaved) {
        const Changes& changes = Owner::Tools()->changes;
        Print(!isSaved                        ? "not saved"
              : changes.Lacks(Changes::cloud) ? "saved here; the game server gets it later"
                                              : "saved here and on the game server");
    });
}

// Runs after signing in and again for "again". It names the copy that won, which is what a test
// with two machines wants to see.
void Load() {
    Bucket::UserData::GetOwnerUserData([](const auto& user) {
        if (!user) return Print("the record cannot be loaded");
        const std::string which = Bucket::operation().sync.wasFileNewer ? "the file of this machine" : "the game server's copy";
        Print(Bucket::operation().Username() + ": loaded " + which + ". Currencies " + core::ToJson(Data().Currency));
    });
}

// The connection is set up first, then the client that uses it, and the login comes last, when the
// handler for a second machine is already in place.
void SignIn(const online::ServerAddress& server, const std::string& player) {
    const auto lines = std::make_shared<online::ServerLines>(server);
    // Messages are received and sent only within frames, so nothing arrives unless the main loop
    // runs. Both closures share the ownership of the connection.
    engine::AddFrameWork(engine::Phase::sample, [lines] { lines->Receive(); });
    engine::AddFrameWork(engine::Phase::frameEnd, [lines] { lines->Flush(); });
    NakamaService::UseLines(lines);
    LocalMachine::Client::Init();
    Bucket::Init();
    GameApiOperator::onDuplicateLogin = [] {
        Print("another machine has uploaded since: this one stops uploading until you type \"again\"");
    };
    // The name is made from the player alone: "Anna" gives "record-Anna-0123456789" on each
    // machine, so two machines open the same account.
    Bucket::Authen::OnLogin({.username = "record-" + player + "-0123456789", .loginType = "Guest", .isGuest = true},
                            [](const auto& answer) {
                                if (answer.IsSuccess()) return Load();
                                Print("cannot sign in");
                                engine::Quit();
                            });
}

void Do(const std::string& command, const std::string& path, const std::string& value) {
    // Signing in and loading take several frames, and a line may be typed before there is a
    // record.
    if (!Owner::User) return Print("one moment");
    if (command == "show") {
        Owner::User->RawData(true);
        Show(Data(), path);
    } else if (command == "set") {
        // Only a change that was made is noted, so a failed one gives a later save nothing to do.
        if (Set(Data(), path, value)) Owner::Tools()->changes.Note();
    } else if (command == "save" || command == "upload") {
        Save(command == "upload");
    } else if (command == "again") {
        Load();
    } else {
        Print(help);
    }
}

// Set once in main, before the first line is read; it decides which of the two servers gets the
// commands.
bool isOnObjects = false;

// An exception, for example from a badly written value, is printed here, and the program waits for
// the next line.
void Do(const std::string& line) try {
    std::istringstream in(line);
    std::string command, path, value;
    in >> command >> path >> std::ws;
    // The value is the rest of the line, so JSON may contain spaces. If the path is missing as
    // well, both stay empty.
    std::getline(in, value);
    // Handled before the servers are told apart, so it works for both, and nothing is saved.
    if (command == "quit") return engine::Quit();
    isOnObjects ? objects::Do(command, path, value) : Do(command, path, value);
} catch (const std::exception& e) {
    Print(e.what());
}

}  // namespace

int main(int count, char** words) {
    // The program's name and three words make four. Any other count leaves the address empty,
    // which has to fail in Parse, as words[2] and words[3] are read after it.
    std::string_view address = count == 4 ? words[1] : "";
    constexpr std::string_view objectServer = "objects:";
    isOnObjects = address.starts_with(objectServer);
    if (isOnObjects) address.remove_prefix(objectServer.size());
    const auto server = online::ServerAddress::Parse(address);
    if (!server) {
        std::cerr << "record [objects:]ADDRESS MACHINE PLAYER, with the address that ./serve prints\n\nOn the game server:\n"
                  << help << "\n\nOn the object server, if servers.conf switches it on:\n" << objects::help << "\n";
        return 1;
    }
    engine::SetLogEnabled(false);
    // Each machine name gets its own folder and, below, its own device ID, so one computer can
    // stand for several devices. Both are set before the engine starts and could use the real
    // ones.
    engine::SetDataFolder(engine::GetDataFolder() / "machines" / words[2]);
    engine::GetDevice().id = [machine = std::string(words[2])] { return machine; };
    engine::StartEngine();
    engine::AddAssetFolder("content");
    StartGameData();

    isOnObjects ? objects::SignIn(*server, words[3]) : SignIn(*server, words[3]);
    // Reading a line blocks, so it has its own thread. Post hands the line to the engine, and the
    // record is not touched from the reading thread. When the input ends, only this thread ends;
    // the program goes on until "quit".
    std::thread([] {
        for (std::string line; std::getline(std::cin, line);) engine::Post([line] { Do(line); });
    }).detach();
    while (!engine::HasEnded()) engine::RunFrame();
    // Leaves without destroying static objects, which that thread could still be using.
    std::_Exit(0);  // the reader may still wait for a line
}
