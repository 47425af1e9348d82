// Tests the connection to the game server without any screen. On a node of its own it signs in with its fields; on the service's node
// it only reports that the service exists.
#pragma once
#include "player/server/NakamaService.h"

class NakamaTestScript : public engine::Behaviour {
public:
    NakamaService::AccountLink loginType{};
    std::string Email, Password;  // of a user name
    std::string UserID;           // of a custom id

    engine::Ref<NakamaService> Nakama;
    bool isDone = false;

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, loginType, Email, Password, UserID, Nakama, isDone);
};
