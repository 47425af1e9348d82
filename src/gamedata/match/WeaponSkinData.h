// Skins for weapons, a row each: which action's weapon it dresses.
#pragma once
#include "gamedata/GameDataTools.h"

namespace engine {
class Texture;
}

struct WeaponSkinData : GameDataTools {
    std::string ActionID;

    engine::Texture* Icon() const;

    static inline Records<WeaponSkinData> WeaponSkinDatas{"WeaponSkinID"};
    static void InitDataTable(const GameDataTable& table) { WeaponSkinDatas.Load(table); }
    static WeaponSkinData* GetWeaponSkinData(std::string_view id) { return WeaponSkinDatas.Find(id); }

    COLUMNS(ActionID);
    bool PushData(const GameData&);
};
