// try-matches: plays thousands of matches without a window and prints how often each hero, seat, island, card and ability wins.
// Change a number in content/tables/, build the content, run it again: the same seeds give the same islands, heroes and abilities.
//
//     tools/build game content try-matches && build/game/tools/try-matches matches=6000 mode=mode_ffa
//
//     players=thinking     each weighs the results of all cards and abilities; "bots" are the game's own, "both" mixes them
//     trying=0.3           share of turns with a random action, which shows the value of each card to its user
//     heroes=cha_4,cha_9   only these; first=1 is the first seed; cores=6; content=FOLDER of another build; care=3: randomness of choices
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "balance/Facts.h"
#include "balance/MatchTrial.h"
#include "balance/Wishes.h"
#include "engine/Bench.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/files/Assets.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/StartGameData.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/store/Store.h"
#include "match/StartMatch.h"
#include "match/event/PlayerEventManager.h"

namespace {

void PlayAll(int core) {
    engine::Bench bench;
    engine::SetLogEnabled(false);
    StartGameData();
    StartMatch();
    engine::RemoveAssetSources();
    engine::AddAssetFolder(wishes.content);
    Store::Init();
    AssetsBundleHandle::OpenBuilt(wishes.content);
    GameSetting::setting().isGameOffline = true;
    engine::Ref<Manager> manager = engine::CreateNode("Manager")->Add<Manager>();
    Manager::Init(manager.Get());
    if (!GameDataTableManager::InitGameDataTable()) throw std::runtime_error("build the content first");
    MatchTrial* playing = nullptr;
    PlayerEventManager::send = [&](const std::string&, const std::string& text) {
        if (playing) playing->Hear(PlayerEventData::PushStringToData(text));
        PlayerEventManager::ReturnMessage(text, nullptr);
    };
    for (int i = core; i < wishes.matches; i += wishes.cores) {
        auto match = std::make_unique<MatchTrial>(bench, std::uint64_t(wishes.first + i));
        playing = match.get();
        MatchView::Get().console = std::move(match);
        playing->Play();
        playing = nullptr;
        MatchView::Get().console = std::make_unique<BattleConsole>();
    }
    PlayerEventManager::send = {};
}

bool ReadWish(const std::string& word) {
    const std::string name = word.substr(0, word.find('=')), value = word.substr(std::min(word.find('=') + 1, word.size()));
    if (name == "matches") wishes.matches = std::atoi(value.c_str());
    else if (name == "first") wishes.first = std::atoi(value.c_str());
    else if (name == "cores") wishes.cores = std::max(std::atoi(value.c_str()), 1);
    else if (name == "care") wishes.care = std::atof(value.c_str());
    else if (name == "trying") wishes.trying = std::atof(value.c_str());
    else if (name == "wards") wishes.wards = std::atof(value.c_str());
    else if (name == "merging") wishes.isMerging = value != "0";
    else if (name == "mode") wishes.mode = value;
    else if (name == "players") wishes.players = value;
    else if (name == "heroes") wishes.heroes = value;
    else if (name == "content") wishes.content = value;
    else return false;
    return true;
}

}  // namespace

int main(int count, char** words) {
    for (int i = 1; i < count; ++i)
        if (!ReadWish(words[i])) {
            std::fprintf(stderr, "unknown option: %s\n", words[i]);
            return 1;
        }
    std::vector<int> answers;
    for (int core = 0; core < wishes.cores; ++core) {
        int ends[2];
        if (pipe(ends) != 0) {
            std::perror("pipe");
            return 1;
        }
        if (fork() == 0) {
            PlayAll(core);
            std::FILE* out = fdopen(ends[1], "w");
            Facts::Write(out);
            std::fclose(out);
            _exit(0);
        }
        close(ends[1]);
        answers.push_back(ends[0]);
    }
    for (const int answer : answers) {
        std::FILE* in = fdopen(answer, "r");
        Facts::Read(in);
        std::fclose(in);
    }
    int failed = 0;
    for (int core = 0, status = 0; core < wishes.cores; ++core) failed += wait(&status) < 0 || status != 0;
    Facts::Print(wishes.matches);
    return failed;
}
