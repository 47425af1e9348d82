/*
 * Plays the weapon's sound when it starts, and finds its action in two steps: modelName leads to
 * the skin, and the skin's ActionID to the action.
 */
#include "arena/avatar/WeaponObj.h"

#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/WeaponSkinData.h"

void WeaponObj::Start() { Sound::Play(sfxawake); }
WeaponSkinData* WeaponObj::weaponskinData() const { return WeaponSkinData::GetWeaponSkinData(modelName); }
ActionData* WeaponObj::action() const {
    const WeaponSkinData* skin = weaponskinData();
    return skin ? ActionData::GetActionData(skin->ActionID) : nullptr;
}
