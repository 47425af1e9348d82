// The bag: the cards that the player found in this match. It lies over the lower edge while it is open, grows with its
// rows and then scrolls. Recycling turns cards into energy; the lock keeps it open.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/time/Timmer.h"
#include "screens/hud/console/ActionDisplayObj.h"

class InventoryManager : public engine::Behaviour {
public:
    engine::Ref<engine::Node> zone_Inventory;
    engine::Ref<engine::Grid> grid_Items;
    engine::Ref<ActionDisplayObj> p_itemObj;
    engine::Ref<engine::Piece> img_bg;
    engine::Ref<engine::ScrollView> sc_items;
    engine::Ref<engine::Piece> btn_lock;
    engine::Ref<engine::Image> img_lock;
    engine::Ref<engine::Node> t_empty;
    engine::Ref<engine::Node> t_arrowUp, t_arrowDown;    // there are more cards that way
    float IgnoreTimeToHighLight = 7;                     // seconds to think before the bag shows which cards can be used
    std::int32_t max_Row = 2, height_perRow = 198, height_main = 42;  // of the tray

    void Init();
    bool IsOpen() const { return isOpen; }
    bool IsRecycle() const { return isRecycle; }
    ActionDisplayObj* FindActionObj(const ActionData&) const;
    const std::vector<engine::Ref<ActionDisplayObj>>& ActionDisplay() const { return ActionDisplayObjs; }

    void OnClickBag();
    void OpenInventory();
    void CloseInventory();  // also drops what was selected in the console
    void OnRecycle();
    void CloseRecycle();
    void OnLockGrid();

    void UpdateCards();  // the hand has changed
    void UpdateAllItemBtn();
    void SnapToTop();
    void BringIntoView(const ActionControl&);  // when the bag scrolls
    void Fold(bool isFolded);  // to one line, so that the board is free while aiming
    void InitHighlight();
    void CloseHighlight();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, zone_Inventory, grid_Items, p_itemObj, img_bg, sc_items, btn_lock, img_lock, t_empty, t_arrowUp,
                 t_arrowDown, IgnoreTimeToHighLight, max_Row, height_perRow, height_main);
    CALLS(OnRecycle, OnLockGrid);

private:
    void ActiveRecycle();
    void AdjustBGItemSlot();
    void ScrollTo(std::int32_t row);

    std::vector<engine::Ref<ActionDisplayObj>> ActionDisplayObjs;
    Service::Timmer::Timer hightlight;
    std::int32_t hiddenRows = 1;
    bool isOpen = false, isRecycle = false, isLock = false, isFolded = false;
};
