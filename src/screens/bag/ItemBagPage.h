// Everything that the player has won: what it is for, and a button to use it. Costumes have a tab of their own.
#pragma once
#include "screens/bag/ItemBagCostumeDetail.h"
#include "screens/bag/ItemBagObj.h"
#include "screens/bag/ItemBagStashDetail.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "ui/lists/ReuseScrollView.h"

class ItemBagPage : public Screen<ItemBagPage> {
public:
    static constexpr std::string_view source = "pages/ItemBagPage";
    ENUM_IN_CLASS(TabType, none, stashItem, characterCostume)

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<ReuseScrollView> rows;  // each with the same number of cells
    engine::Ref<engine::Widget> tray;
    engine::Ref<engine::Node> nothing;
    engine::Ref<ItemBagStashDetail> itemBagStashDetail;
    engine::Ref<ItemBagCostumeDetail> itemBagCostumeDetail;

    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnTabStash() { Open(TabType::stashItem); }
    void OnTabCostume() { Open(TabType::characterCostume); }
    void OpenContent();  // reads the bag again; the chosen thing stays chosen while any of it is left
    void Select(std::int32_t index);
    void ShowEnhancement();  // selects a costume and highlights the button that uses irons

    const std::vector<ItemBagPackage>& UItemBags() const { return entries; }
    std::int32_t CurrentItemIndex() const { return current; }

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, tray, rows, nothing, itemBagStashDetail, itemBagCostumeDetail);
    CALLS_AFTER(Page, OnTabStash, OnTabCostume);

private:
    void Open(TabType);
    static std::vector<ItemBagPackage> GetItemBagsByTab(TabType);
    void FillRow(engine::Node&, std::int32_t row);

    TabType tab{};
    std::vector<ItemBagPackage> entries;
    ItemBagPackage chosen;
    std::int32_t current = 0;
};
