#include "gamedata/store/StoreAction.h"

#include "engine/Log.h"

engine::Node* StoreAction::Find(std::string_view modelName) {
    if (Acts.empty()) Acts = LoadAssetsCenter::LoadActions<ActionModel>();
    for (const ActionModel* act : Acts)
        if (act->modelName == modelName) return act->GetNode();
    engine::LogError(std::string(modelName) + "   (Find not Found!)");
    return nullptr;
}
