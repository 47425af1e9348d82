// One card of the bag: an action, and how many of it the player holds.
#pragma once
#include "engine/widgets/Label.h"
#include "screens/hud/console/ActionControl.h"

class InventoryManager;

class ActionDisplayObj : public ActionControl {
public:
    engine::Ref<engine::Label> count;
    engine::Ref<engine::Piece> kind, well;
    engine::Ref<engine::Image> mark;
    engine::Ref<engine::Node> fresh, recycle;  // it is new; a tap turns it into energy

    void Init(InventoryManager&, ActionData&);
    static std::string CountOf(std::int32_t amount);  // as written on cards
    void UpdateActionCount(std::int32_t amount);
    void DeactiveAlertNew();
    void Shake();  // draws attention
    bool IsUsable() const { return isCanClick; }

    void Refresh() override;
    void OnSelect() override;
    FIELDS_AFTER(ActionControl, count, kind, well, mark, fresh, recycle);

private:
    InventoryManager* bag = nullptr;
    std::int32_t m_amount = 0;
    bool isCanClick = false;
};
