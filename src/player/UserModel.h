// Player records without a sign-in: for offline play, and for trying out a hero.
#pragma once
#include "gamedata/heroes/CharacterData.h"
#include "player/views/UserCharacter.h"

class UserModel {
public:
    // Owns the given hero, or the one that the settings name. As the owner, it replaces the signed-in player.
    static std::shared_ptr<User::UserData> CreatePlayerDummyOffline(const std::string& name, bool isOwner,
                                                                    const Character::CharacterData* hero = nullptr);
    // Not owned, with all abilities that it could learn; none without an Owner::User.
    static User::Inspector::UserCharacter GetTryHeroData(const Character::CharacterData&);
};
