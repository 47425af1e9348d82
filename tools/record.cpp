// Shows a player's record and changes it, on as many machines as you like: to see which copy counts when two of them meet.
//
//     build/game/tools/record 127.0.0.1:7350 pc Anna       then type: set Currency.Coin 100 / save / help
//     build/game/tools/record 127.0.0.1:7350 phone Anna    the same player on another machine
#include <iostream>
#include <sstream>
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
#include "player/save/LocalMachine.h"

namespace {

const char* const help =
    "show [PATH]      the record, or a part of it: show Currency\n"
    "set PATH VALUE   changes a value, written as JSON: set Currency.Coin 100\n"
    "save             to this machine, and now and then to the game server\n"
    "upload           to both now\n"
    "again            loads the record anew, as after a start\n"
    "quit             leaves without saving";

void Print(const std::string& text) { std::cout << text << std::endl; }

User::Model::GameData& Data() { return Owner::User->m_userproperty->GameData; }

core::Json* Find(core::Json& all, const std::string& path) {
    core::Json* at = &all;
    std::istringstream steps(path);
    for (std::string step; std::getline(steps, step, '.');) {
        if (at->IsList() && std::size_t(std::atoi(step.c_str())) < at->Size()) at = &at->items[std::size_t(std::atoi(step.c_str()))];
        else if (at->IsObject() && at->Find(step)) at = &at->Member(step);
        else return nullptr;
    }
    return at;
}

void Show(const std::string& path) {
    Owner::User->RawData(true);
    core::Json all = core::Json::Parse(core::ToJson(Data()));
    const core::Json* part = Find(all, path);
    Print(part ? core::ToJson(*part, {.indent = true}) : "the record has no " + path);
}

void Set(const std::string& path, const std::string& value) {
    core::Json all = core::Json::Parse(core::ToJson(Data()));
    core::Json* part = Find(all, path);
    if (!part) return Print("the record has no " + path);
    *part = core::Json::Parse(value, "value");
    core::FromJson(core::ToJson(all), Data());
    Owner::Tools()->changes.Note();
}

void Save(bool isForce) {
    Bucket::UserData::Save(isForce, [](bool isSaved) {
        const Changes& changes = Owner::Tools()->changes;
        Print(!isSaved                        ? "not saved"
              : changes.Lacks(Changes::cloud) ? "saved here; the game server gets it later"
                                              : "saved here and on the game server");
    });
}

void Load() {
    Bucket::UserData::GetOwnerUserData([](const auto& user) {
        if (!user) return Print("the record cannot be loaded");
        const std::string which = Bucket::operation().sync.wasFileNewer ? "the file of this machine" : "the game server's copy";
        Print(Bucket::operation().Username() + ": " + which + " counts. Currencies " + core::ToJson(Data().Currency));
    });
}

void SignIn(const std::string& player) {
    Bucket::Authen::OnLogin({.username = "record-" + player + "-0123456789", .loginType = "Guest", .isGuest = true},
                            [](const auto& answer) {
                                if (answer.IsSuccess()) return Load();
                                Print("cannot sign in");
                                engine::Quit();
                            });
}

void Do(const std::string& line) try {
    std::istringstream in(line);
    std::string command, path, value;
    in >> command >> path >> std::ws;
    std::getline(in, value);
    if (command == "quit") return engine::Quit();
    if (!Owner::User) return Print("one moment");
    if (command == "show") Show(path);
    else if (command == "set") Set(path, value);
    else if (command == "save" || command == "upload") Save(command == "upload");
    else if (command == "again") Load();
    else Print(help);
} catch (const std::exception& e) {
    Print(e.what());
}

}  // namespace

int main(int count, char** words) {
    const auto server = count == 4 ? online::ServerAddress::Parse(words[1]) : std::nullopt;
    if (!server) {
        std::cerr << "record ADDRESS MACHINE PLAYER, with the address that ./serve prints\n" << help << "\n";
        return 1;
    }
    engine::SetLogEnabled(false);
    engine::SetDataFolder(engine::GetDataFolder() / "machines" / words[2]);
    engine::GetDevice().id = [machine = std::string(words[2])] { return machine; };
    engine::StartEngine();
    engine::AddAssetFolder("content");
    StartGameData();

    const auto lines = std::make_shared<online::ServerLines>(*server);
    engine::AddFrameWork(engine::Phase::sample, [&] { lines->Receive(); });
    engine::AddFrameWork(engine::Phase::frameEnd, [&] { lines->Flush(); });
    NakamaService::UseLines(lines);
    LocalMachine::Client::Init();
    Bucket::Init();
    SignIn(words[3]);
    std::thread([] {
        for (std::string line; std::getline(std::cin, line);) engine::Post([line] { Do(line); });
    }).detach();
    while (!engine::HasEnded()) engine::RunFrame();
    std::_Exit(0);  // the reader may still wait for a line
}
