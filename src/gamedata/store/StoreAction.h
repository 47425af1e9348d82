// What actions look like: one template each below Prefabs/Action/, found by the name of its model, and the weapons.
//
//     engine::Node* bomb = Store::Action().Find(action);       // an ActionData, a BuffData or an EnvironmentData
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

// What all looks of actions share; those of src/arena derive from it.
class ActionModel : public engine::Behaviour {
public:
    std::string modelName;
    FIELDS_AFTER(engine::Behaviour, modelName);
};

class StoreAction : public engine::Behaviour {
public:
    engine::Node* Find(std::string_view modelName);  // the original; if missing, none and a line in the log
    engine::Node* Find(const GameDataTools& row) { return Find(row.RowData.GetValue("Model")); }
    engine::Template* FindWeapon(std::string_view weaponName) { return stock.Find(weaponName); }
    FIELDS_AFTER(engine::Behaviour);

private:
    std::vector<engine::Ref<ActionModel>> Acts;
    LoadAssetsCenter::Stock stock{LoadAssetsCenter::PrefabsType::Weapon};
};
