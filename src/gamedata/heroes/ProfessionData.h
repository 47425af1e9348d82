// How heroes fight. Authored in the registry.
#pragma once
#include <string>

#include "core/Fields.h"

namespace engine {
class Texture;
}

namespace Character {

ENUM(Profession, none, fighter, archer, support)

struct ProfessionData {
    std::string Key;  // key of its name and its picture
    Character::Profession Profession{};

    std::string Name() const;
    engine::Texture* Icon() const;
    static const ProfessionData* Get(Character::Profession);  // none when it is not in the registry
    FIELDS(Key, Profession);
};

}  // namespace Character
