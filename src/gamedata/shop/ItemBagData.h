// The items that the bag can hold, a row each: boxes and their keys, tickets, boosters, materials, things to take into a match.
//
//     ItemBagData* box = ItemBagData::GetItemBagData("box_toy");
//     box->Buy(3, [] { ... });            // opens the shop's own question; called only after a purchase
#pragma once
#include <set>

#include "gamedata/GameDataTools.h"
#include "gamedata/ShopPages.h"
#include "gamedata/reward/GameResource.h"
#include "gamedata/shop/ItemBagType.h"

namespace ItemBag {

struct ItemBagData : GameDataTools {
    using List = std::vector<ItemBagData*>;

    struct ShoppingDefine {  // groups of the shop; daily offers are drawn from the last one
        static constexpr std::string_view consumable = "consumable", available = "available", dailyoffer = "dailyoffer";
    };
    struct Specific {
        static ItemBagData* GetCharacterTicket() { return GetItemBagData("character_recipe"); }
        static ItemBagData* GetRentTicket() { return GetItemBagData("character_rent"); }
        static List GetMaterialsData(const std::set<std::int32_t>& grades);
    };

    std::vector<std::string> shoppingDefines;
    ItemBag::ItemBagType ItemBagType{};
    std::int32_t Price = 0;  // of one
    GameResource::ResourceType Currency{};
    std::int32_t UnlockLevel = 0;  // player level needed to buy it; the table doesn't set it, so nothing is locked
    std::int32_t LimitPerDay = 0;  // 0: none
    bool AvalibleOnShop = false;
    bool isStack = false;  // all of them share one slot in the bag

    const std::string& ItemID() const { return ID; }
    engine::Texture* Icon() const;
    std::int32_t Rate() const { return Formula()["Rate"].ValueInt(); }  // the grade of a material
    std::string TooltipsId() const { return Formula()["tooltipsID"].Text; }
    std::int32_t UserItemBag() const;  // how many the signed-in player has
    bool isShoppingDefine(std::string_view group) const;
    void Buy(std::int32_t amount, ShopPages::Done done) const { ShopPages::ShoppingItem(*this, amount, std::move(done)); }

    static inline Records<ItemBagData> ItemBagDatas{"ItemID"};
    static void InitDataTable(const GameDataTable& table) { ItemBagDatas.Load(table); }
    static ItemBagData* GetItemBagData(std::string_view itemId);  // logs unknown IDs
    static List GetItemBagData(ItemBag::ItemBagType);
    static List GetItemBagData(const std::vector<ItemBag::ItemBagType>&);  // grouped by type
    static List GetItemBagDataShoppingDefine(const std::vector<std::string>& groups);  // items in all of them: {"consumable", "available"}
    static List ItemBagDatasAvalibleOnShop();

    COLUMNS(ItemBagType, Price, Currency, LimitPerDay, AvalibleOnShop, isStack);
    bool PushData(const GameData&);
};

}  // namespace ItemBag
