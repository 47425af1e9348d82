// Dresses a hero in any costume. Favourite accessories are saved on this device.
//
//     EditorCharacterCostume::Open(*avatar);
#pragma once
#include "arena/avatar/AvatarObj.h"
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

class CostumeIcon : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    std::function<void()> press;
    void OnSelect() { press(); }
    FIELDS_AFTER(engine::Behaviour, icon);
    CALLS(OnSelect);
};

class EditorCharacterCostume : public engine::Behaviour {
public:
    engine::Ref<engine::Label> costume_name, acc_name;
    engine::Ref<engine::Image> img_icon;
    engine::Ref<CostumeIcon> pIconAcc, pFavAcc;
    engine::Ref<engine::Arrangement> grid, gridFav;

    static inline engine::Ref<EditorCharacterCostume> m_instand;
    static void Open(AvatarObj&);
    static void Close();

    void ChangeCostumeR(), ChangeCostumeL(), ChangeAccessoriesR(), ChangeAccessoriesL();
    void ChangeAccessories(std::string id);  // empty: the one at the current place in the list
    void KeepAccessories();                  // the next one is added instead of replacing it
    void SaveFabAccessories(const std::string& id);
    void ShowFabAccessories();
    void ClearFab();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, costume_name, acc_name, img_icon, pIconAcc, pFavAcc, grid, gridFav);
    CALLS(ChangeCostumeR, ChangeCostumeL, ChangeAccessoriesR, ChangeAccessoriesL, KeepAccessories, ClearFab);

private:
    void Init(AvatarObj&);
    void ChangeCostume();

    LoadAssetsCenter::Templates Costumes, Accessories;
    std::int32_t index = 0, indexAcc = 0;
    engine::Ref<AvatarObj> m_avatar;
    std::string accID;
    std::vector<std::string> accIDs;
};
