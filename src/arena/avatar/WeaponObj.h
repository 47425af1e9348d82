// A weapon that a hero holds for one action. Templates are below Prefabs/Weapon/, under the names that actions use.
#pragma once
#include "foundation/sound/SoundData.h"
#include "gamedata/store/StoreAnimation.h"

struct ActionData;
struct WeaponSkinData;

class WeaponObj : public engine::Behaviour {
public:
    std::string modelName;  // its row in the table of weapon skins
    StoreAnimation::avatarbody weapon_position = StoreAnimation::avatarbody::f_weaponright;
    engine::OptionalRef<engine::Node> origin_point;  // where shots start
    SoundData sfxawake;

    WeaponSkinData* weaponskinData() const;  // none unless it is a skin
    ActionData* action() const;              // the one that the skin is for

    void Start() override;

    FIELDS_AFTER(engine::Behaviour, modelName, weapon_position, origin_point, sfxawake);
};
