// The effects of a match: flashes, splashes, explosions.
#pragma once
#include "engine/Behaviour.h"
#include "engine/Random.h"
#include "gamedata/store/StoreObject.h"

// Keeps the originals of the effects. Nothing is shown from here: callers make timed copies
// through the methods of StoreObject, such as PoolEffectAt.
class StoreEffect : public engine::Behaviour {
public:
    // A new effect has to be declared here and also named in the field list at the end, which is
    // what connects it with the authored registry.
    StoreObject Eff_enrgyCharge, Eff_hideDash, Eff_chooseground, Eff_digground, Eff_blockrewardbonus, Eff_getGem, Eff_getEnergy, Eff_getHP,
        Eff_dead, Eff_leaves, Eff_leavesBig, Eff_light, Eff_buff, Eff_damageShield, Eff_hitmeelee, Eff_firesplit, Eff_silentboom,
        Eff_shakeonGround, Eff_earthquakeGround, Eff_turboDesh, Eff_speed, Eff_speedtrail, Eff_windup, Eff_waterSplash, Eff_SmokeCon,
        Eff_SmokeCraft, Eff_swordHit, Eff_hpDesUI, Eff_unlockUI, Eff_impactlight, Eff_whiteHit, Eff_wingOrigin, Eff_novaDistortOut,
        Eff_novaDistortIn, Eff_pitfallActivate, Eff_ElectricShock, Eff_explosion, Eff_explosion_nonburn, Eff_explosionSmall,
        Eff_explosionLarge, Eff_explosionLargeAtomic, Eff_sun_flower, Eff_moon_flower;
    // Entries may repeat to change the odds: with A, A and B, A is drawn two times out of three.
    std::vector<StoreObject> Eff_explosionMediums;

    // One at random; an empty one if there are none.
    StoreObject Eff_explosionMedium_Random() const {
        // The empty list is handled first because there would be no valid index. Otherwise the
        // size is the upper bound, which relies on RandomWhole leaving it out: three entries give
        // index 0, 1 or 2.
        return Eff_explosionMediums.empty()
                   ? StoreObject()
                   : Eff_explosionMediums[std::size_t(engine::RandomWhole(0, std::int32_t(Eff_explosionMediums.size())))];
    }

    FIELDS_AFTER(engine::Behaviour, Eff_enrgyCharge, Eff_hideDash, Eff_chooseground, Eff_digground, Eff_blockrewardbonus, Eff_getGem,
                 Eff_getEnergy, Eff_getHP, Eff_dead, Eff_leaves, Eff_leavesBig, Eff_light, Eff_buff, Eff_damageShield, Eff_hitmeelee,
                 Eff_firesplit, Eff_silentboom, Eff_shakeonGround, Eff_earthquakeGround, Eff_turboDesh, Eff_speed, Eff_speedtrail,
                 Eff_windup, Eff_waterSplash, Eff_SmokeCon, Eff_SmokeCraft, Eff_swordHit, Eff_hpDesUI, Eff_unlockUI, Eff_impactlight,
                 Eff_whiteHit, Eff_wingOrigin, Eff_novaDistortOut, Eff_novaDistortIn, Eff_pitfallActivate, Eff_ElectricShock, Eff_explosion,
                 Eff_explosion_nonburn, Eff_explosionSmall, Eff_explosionLarge, Eff_explosionLargeAtomic, Eff_sun_flower, Eff_moon_flower,
                 Eff_explosionMediums);
};
