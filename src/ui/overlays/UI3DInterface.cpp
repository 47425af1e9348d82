/*
 * Keeps interface parts over nodes of the arena and passes on what the player chooses there. init
 * enters a part in a shared static list, Step moves it after its node, and Des takes it out of the
 * list before destroying it.
 */
#include "ui/overlays/UI3DInterface.h"

#include <algorithm>

#include "engine/Scene.h"
#include "engine/widgets/Root.h"

using engine::Node;

// Parts destroyed elsewhere leave empty references behind, which Find must drop before it reads
// their IDs.
void UI3DInterface::RefreshList() {
    std::erase_if(UI3DInterfaces, [](const auto& each) { return !each; });
}
UI3DInterface* UI3DInterface::Find(std::string_view ID) {
    RefreshList();
    for (const auto& each : UI3DInterfaces)
        if (each->ID == ID) return each.Get();
    return nullptr;
}
void UI3DInterface::Des(std::string_view ID) { Des(Find(ID)); }
void UI3DInterface::Des(UI3DInterface* each) {
    if (!each) return;
    std::erase(UI3DInterfaces, engine::Ref<UI3DInterface>(each));
    engine::Destroy(each->GetNode());
}

void UI3DInterface::init(Node* followed, std::function<void(const std::string&)> choose) {
    trans = followed;
    callback = std::move(choose);
    if (std::ranges::count(UI3DInterfaces, engine::Ref<UI3DInterface>(this)) == 0) UI3DInterfaces.push_back(this);
    GetNode()->SetLocalRotation({});
}

void UI3DInterface::AutoDestoryOnParentLoss(Node* watched) {
    isAutoDestory = true;
    m_LooklifeDestory = watched;
}

void UI3DInterface::Step() {
    if (isAutoDestory && !m_LooklifeDestory) return Des(this);
    if (!trans) return;
    // The interface has its own coordinates: finds the position at which the player sees the point.
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    const engine::Camera* arena = engine::Camera::Main();
    // A target below the same root already has the interface's coordinates, so its position is
    // used unchanged.
    const bool isOver = root && arena && !trans->IsBelow(root->GetNode());
    GetNode()->SetPosition(isOver ? root->FromWorld(trans->GetPosition(), *arena) : trans->GetPosition());
}

void UI3DInterface::Choose(const std::string& what) {
    // Calls a copy, since the choice may lead to init or Des, which replace or destroy the member
    // during the call.
    if (const auto choose = callback) choose(what);
}
