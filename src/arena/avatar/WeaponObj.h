// What a hero holds for one action. Templates lie below Prefabs/Weapon/, named as the actions name them.
#pragma once
#include "foundation/sound/SoundData.h"
#include "gamedata/store/StoreAnimation.h"

struct ActionData;
struct WeaponSkinData;

class WeaponObj : public engine::Behaviour {
public:
    std::string modelName;  // its row in the table of weapon skins
    StoreAnimation::avatarbody weapon_position = StoreAnimation::avatarbody::f_weaponright;
    engine::OptionalRef<engine::Node> origin_point;  // where shots leave it
    SoundData sfxawake;

    WeaponSkinData* weaponskinData() const;  // none when it is no skin
    ActionData* action() const;              // that the skin is for

    void Start() override;

    FIELDS_AFTER(engine::Behaviour, modelName, weapon_position, origin_point, sfxawake);
};
