// Keeps players' records on this device. Files are read and written on other threads, one after the other, and replaced whole.
//
//     LocalMachine::Client::Init();                                          // once, at the start of the game
//     LocalMachine::Client::Instance()->SaveSync(record.UserID, record.Serialize(), [](bool isWritten) { ... });
//
// The hash of each file lies among the saved values of the device. It gets there before the file does, beside the one before
// it: so the game may end at any moment, and either file is known as its own.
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
    // As it is after all saves that were asked for before. It lies there twice, and either copy will do. A new player's when there
    // is none, or none that can be trusted: the log says why, the files are kept aside, and the player is told.
    void LoadUserData(const std::string& userID, std::function<void(User::UserProperty)> done);

    // Keeps the game from ending while a copy of this is held, for five seconds at most.
    std::shared_ptr<void> HoldQuit();
    void Quitting() override { Run(LetGo()); }

    // Both copies were damaged, and what the game server has counts now. True once for each time.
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
