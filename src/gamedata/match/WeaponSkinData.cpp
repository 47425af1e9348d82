/*
 * Reads the rows of weapon skins, stopping at a disabled one before its columns, and loads a
 * skin's icon by its ID.
 */
#include "gamedata/match/WeaponSkinData.h"

#include "gamedata/delivery/LoadAssetsCenter.h"

bool WeaponSkinData::PushData(const GameData& row) {
    initData(row, "WeaponSkinID");
    if (!isEnable) return false;
    ReadColumns(row);
    return true;
}

engine::Texture* WeaponSkinData::Icon() const { return LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::WeaponSkin, ID); }
