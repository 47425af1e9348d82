/*
 * Finds an action's template by model name in a list that the first search loads.
 */
#include "gamedata/store/StoreAction.h"

#include "engine/Log.h"

engine::Node* StoreAction::Find(std::string_view modelName) {
    if (Acts.empty())
        for (ActionModel* act : LoadAssetsCenter::LoadActions<ActionModel>()) Acts.emplace_back(act);
    // Empty references are skipped; the first match wins.
    for (const engine::Ref<ActionModel>& act : Acts)
        if (act && act->modelName == modelName) return act->GetNode();
    engine::LogError(std::string(modelName) + "   (Find not Found!)");
    return nullptr;
}
