// For developers: opens the folder where the players' records are.
#pragma once
#include "engine/Behaviour.h"
#include "player/record/UserProperty.h"

class UserTools : public engine::Behaviour {
public:
    void OpenUserLocalFile() const;

    std::shared_ptr<User::UserProperty> UserProperty = std::make_shared<User::UserProperty>();

    FIELDS_AFTER(engine::Behaviour);
    CALLS(OpenUserLocalFile);
};
