// Keeps players' records on this device. Files are read and written on other threads, one after the other, and replaced whole.
//
//     LocalMachine::Client::Init();                                          // once, at the start of the game
//     LocalMachine::Client::Instance()->SaveSync(record.UserID, record.Serialize(), [](bool isWritten) { ... });
//
// The hash of each file is among the device's saved values. It is written before the file, next to the previous hash: so whenever the
// game ends, both the old and the new file are recognised.
#pragma once
#include <deque>
#include <functional>

#include "engine/Behaviour.h"
#include "player/save/RecordFile.h"

namespace LocalMachine {

class Client : public engine::Behaviour {
public:
    static void Init();
    static Client* Instance() { return instance.Get(); }

    void SaveSync(const std::string& userID, std::string json, std::function<void(bool isWritten)> done);
    // Reads the record after all saves asked for so far. Either of its two copies will do. If there is none, or none that can be
    // trusted, it gives a new player's: the log says why, the files are kept aside, and the player is told.
    void LoadUserData(const std::string& userID, std::function<void(User::UserProperty)> done);

    // Keeps the game from ending while a copy of this is held, for five seconds at most.
    std::shared_ptr<void> HoldQuit();
    void Quitting() override { Run(LetGo()); }

    // No copy could be used, so the game server's copy counts. True once each time.
    static bool HasLost() { return std::exchange(hasLost, false); }

    FIELDS_AFTER(engine::Behaviour);

private:
    using Hold = std::shared_ptr<void>;
    struct Save {
        std::string userID, json;
        std::function<void(bool)> done;
    };
    engine::Routine WriteAll();
    engine::Routine ReadOne(std::string userID, std::function<void(User::UserProperty)> done);

    engine::Routine LetGo();

    static inline engine::Ref<Client> instance;
    static inline bool hasLost = false;
    std::vector<std::weak_ptr<Hold>> holds;
    std::deque<Save> saves;  // the first one is being written
    std::uint64_t asked = 0, over = 0;
};

}  // namespace LocalMachine
