// Players without a sign-in: who plays offline, and a hero whom somebody only tries.
#pragma once
#include "gamedata/heroes/CharacterData.h"
#include "player/views/UserCharacter.h"

class UserModel {
public:
    // With the hero, or the one that the settings name. As the owner he takes the place of whoever is signed in.
    static std::shared_ptr<User::UserData> CreatePlayerDummyOffline(const std::string& name, bool isOwner,
                                                                    const Character::CharacterData* hero = nullptr);
    // Not owned, with all that he could learn; none while nobody is there.
    static User::Inspector::UserCharacter GetTryHeroData(const Character::CharacterData&);
};
