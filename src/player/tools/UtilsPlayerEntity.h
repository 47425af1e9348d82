// The hero and equipment that the player has chosen.
#pragma once
#include "gamedata/heroes/DurableData.h"
#include "player/OwnerTools.h"
#include "player/record/PlayerEntity.h"
#include "player/views/UserItemBag.h"

class UtilsPlayerEntity : public OwnerTools::ObjectUtility {
public:
    using ID = const std::string&;

    void SetCharacterDefaultID(ID id) { Set(&Entity::CharacterDefaultID, id); }
    void SetPocketItemDefaultID(ID id) { Set(&Entity::PocketItemDefaultID, id); }
    void SetShovelDefaultID(ID id) { Set(&Entity::ShovelDefaultID, id); }
    void SetParachuteDefaultID(ID id) { Set(&Entity::ParachuteDefaultID, id); }
    void SetFinishHimDefaultID(ID id) { Set(&Entity::FinishHimDefaultID, id); }

    std::string GetCharacterDefaultID() const;
    // None once the last one is used up.
    User::Inspector::UserItemBag GetUserPocketItemDefault() const;
    std::string GetUserPocketItemDefaultID() const;
    // The first of its kind until the player chooses.
    std::string GetShovelDefaultID() const, GetParachuteDefaultID() const, GetFinishHimDefaultID() const;

private:
    using Entity = User::Model::PlayerEntity;
    void Set(std::string Entity::*, ID);
    static std::string OrFirst(const std::string& chosen, const DurableData::List&);
};
