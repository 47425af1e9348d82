// A row of pictures: a hero's passive abilities. Each explains itself; when there are more than places, the last one counts and lists
// the rest.
//
//     <HeroPassiveDisplay name="passives" objs_passive="one two three four five six"/>
//     passives->Displays(hero);        // the hero as the signed-in player has it; or any list
#pragma once
#include "match/buffs/PassiveManager.h"
#include "ui/lists/Obj.h"

namespace User::Inspector {
class UserCharacter;
}

class HeroPassiveDisplay : public engine::Behaviour {
public:
    using Passives = std::vector<PassiveManager::PassiveData>;

    std::vector<engine::Ref<Obj>> objs_passive;

    void Displays(const Passives&);
    void Displays(const User::Inspector::UserCharacter&);
    FIELDS_AFTER(engine::Behaviour, objs_passive);
};
