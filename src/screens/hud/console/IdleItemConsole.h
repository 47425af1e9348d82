// What is always at hand and costs nothing, beside the button of the bag.
#pragma once
#include "engine/widgets/Label.h"
#include "screens/hud/console/ActionControl.h"

class IdleItemConsoleObj : public ActionControl {
public:
    std::string actionId;

    void Init();
    void Refresh() override;
    void OnSelect() override;
    FIELDS_AFTER(ActionControl, actionId);
};

class IdleItemConsole : public engine::Behaviour {
public:
    std::vector<engine::Ref<IdleItemConsoleObj>> consoleIdleItemObjs;
    engine::Ref<engine::Piece> btn_inventory;
    engine::Ref<engine::Image> bagPicture;
    engine::Ref<engine::Node> ui_rednotif;  // how many cards are unread
    engine::Ref<engine::Label> newItems;

    void Init();
    void Refresh();
    void OnNewItem();
    void OnReadNotif();
    void OnInventory();
    FIELDS_AFTER(engine::Behaviour, consoleIdleItemObjs, btn_inventory, bagPicture, ui_rednotif, newItems);
    CALLS(OnInventory);

private:
    std::int32_t unread = 0;
};
