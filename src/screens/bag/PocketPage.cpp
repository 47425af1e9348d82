/*
 * Lists the pouches or boosters, shows the selected one in detail, and takes, starts or buys it.
 * OnInit fills the grid for the slot that Open stored and selects a first card. OnSelect then
 * decides which of the two buttons is active, and OnEquip and OnSale rely on that state as their
 * permission to act. Both end in equip, which closes the page and runs the callback once the
 * choice has taken effect.
 */
#include "screens/bag/PocketPage.h"

#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/store/Store.h"
#include "match/effects/ArenaReward.h"
#include "player/tools/UtilsItemBag.h"
#include "player/tools/UtilsPlayerEntity.h"
#include "screens/bag/Boosters.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shop/Shopping.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"
#include "ui/overlays/PopupInfoService.h"
#include "ui/widgets/TimeCountDown.h"

using ItemBag::ItemBagData;

// If no page comes up, the callback is dropped and the caller gets null.
PocketPage* PocketPage::Open(UsingItemType slot, Callback callback) {
    PocketPage* page = OpenAnew();
    if (!page) return nullptr;
    page->m_usingtype = slot;
    page->m_callback = std::move(callback);
    return page;
}

void PocketPage::OpenBoosters() {
    // An empty callback is allowed, because equip tests it before the call.
    MainMenuPage::LeaveMenu([] { return Open(UsingItemType::booster, {}); });
}

void PocketPage::OnInit() {
    PlaySfx(Sound::Playlist().sfx_paper());
    const bool isPocket = m_usingtype == UsingItemType::pocket;
    ResourcePage::OpenPage(
        *this, LanguageTools::LoadName(TextKey()), engine::Bound(this, [this] { onClose(); }), layer::ContentPage,
        ResourcePage::Style::OnlyResourse, {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});
    ui_txtEqip->text = LanguageTools::LoadName(isPocket ? "pocket_take" : "booster_start");

    auto items = ItemBagData::GetItemBagData(isPocket ? ItemBag::ItemBagType::Pocket : ItemBag::ItemBagType::Booster);
    // The null entry becomes the card for taking nothing. It exists for pouches alone, and the
    // code below has to accept a null item for its sake.
    if (isPocket) items.insert(items.begin(), nullptr);
    const std::string equipped = isPocket && Owner::Tools() ? Owner::Tools()->PlayerEntity->GetUserPocketItemDefaultID() : "";
    engine::Ref<PocketObj> chosen;
    FillList(*uiGrid, pPalette, items, [&](PocketObj& cell, ItemBagData* item) {
        cell.Init(item);
        const bool isEquipped = isPocket && (item ? item->ID : "") == equipped;
        cell.isEquipped->SetActive(isEquipped);
        // The first card is held as a fallback and the equipped one replaces it when it comes by.
        // So the page starts on the equipped pouch, or on the first card if none matches, as with
        // boosters.
        if (isEquipped || !chosen) chosen = &cell;
    });
    const std::size_t perLine = std::size_t(uiGrid->maxPerLine);
    // Fills up the last row: with 4 per line and 10 items, i runs through 10 and 11 and stops at
    // 12. A full row or an empty list adds nothing. The number per line must not be zero, as it
    // divides here.
    for (std::size_t i = items.size(); i % perLine != 0; ++i) Service::GameObj::Created(empty.Get(), uiGrid->GetNode())->SetActive(true);
    uiGrid->LayOut();
    if (chosen) OnSelect(*chosen);
}

// The menu restores its bar by itself; a room has none.
void PocketPage::OnClose() {
    if (!ResourcePage::Instant) return;
    ResourcePage::HideResource();
    ResourcePage::Instant->OnHideHeader();
}

void PocketPage::OnSelect(PocketObj& cell) {
    m_obj = &cell;
    Choice::Choose(cell);
    const ItemBagData* item = cell.itemData();
    ui_imgIcon->texture = item ? item->Icon() : nullptr;
    nothing->SetActive(!item);
    ui_textName->text = item ? item->Name() : LanguageTools::LoadName("none_pocketitem");
    ui_textDescription->text = item ? item->Description() : LanguageTools::LoadDescription("none_pocketitem");
    const bool isPouch = item && item->ItemBagType == ItemBag::ItemBagType::Pocket;
    t_dropsTable->SetActive(isPouch);
    if (isPouch) ShowContents(*item);

    const auto* booster = item ? RunningBooster(*item) : nullptr;
    ui_textTime->GetNode()->SetActive(booster);
    if (booster) TimeCountDown::InitLabelTimeExpire(ui_textTime.Get(), booster->Timeout());

    // The choice of nothing counts as owned, so it can be taken but not bought.
    const bool isOwned = !item || cell.isHaveStock();
    ui_btnEqip->GetNode()->SetActive(isOwned);
    ui_btnSale->GetNode()->SetActive(!isOwned);
    // Past this point the item can't be null, since a null item counts as owned. The price lines
    // below depend on that.
    if (isOwned) return;
    ui_btnSale->isEnabled = GameReward::RewardData::IsEnough({item->Currency, item->Price});
    ui_textPrice->text = function_string::WithGroups(item->Price);
    ui_imgPriceIcon->texture = GameResource::GetIconCurrency(item->Currency);
}

void PocketPage::ShowContents(const ItemBagData& pouch) {
    // Energy is tested first and gets its icon by name; other drops use the icon of their action,
    // and a drop without an action gets the picture for an unknown item.
    const auto picture = [](const ItemDrop::ItemData& drop) -> engine::Asset<engine::Texture> {
        using enum ItemDrop::ItemData::ItemType;
        if (drop.itemType == energy) return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::ResourceIcon, "Icon Energy");
        if (drop.action) return drop.action->ActionIcon();
        return Store::GUI().img.icon_Unkwon_pocketItem;
    };
    const ArenaReward::Drops drops = ArenaReward::GetPocketItem(pouch);
    // The page has a fixed set of slots. With 5 slots and 3 drops, slots 0 to 2 get a picture and
    // the parents of 3 and 4 are hidden. Drops beyond the last slot are not shown.
    for (std::size_t i = 0; i < ui_dropsIcon.size(); ++i) {
        ui_dropsIcon[i]->GetNode()->GetParent()->SetActive(i < drops.size());
        if (i < drops.size()) ui_dropsIcon[i]->texture = picture(drops[i]);
    }
}

void PocketPage::OnInfo(const engine::Cause& tapped) {
    PopupInfoService::OpenPopupInfo(TextKey(), tapped.node.Get(), PopupInfoService::OpenType::closebytiming);
}

// ---- taking an item along, or buying it first

void PocketPage::OnEquip() {
    // A double tap on a card comes here without touching the button, so the button's state is
    // checked here too.
    if (!isPageActive() || !m_obj || !ui_btnEqip->GetNode()->IsActive()) return;
    Sound::Play(Sound::Playlist().sfx_openBag);
    equip(m_obj->itemData());
}

void PocketPage::OnSale() {
    ItemBagData* item = m_obj ? m_obj->itemData() : nullptr;
    // Besides being active, the button must be enabled, which OnSelect grants when the player can
    // afford the price.
    if (!isPageActive() || !item || !ui_btnSale->GetNode()->IsActive() || !ui_btnSale->isEnabled) return;
    // The item is captured instead of being read from m_obj afterwards, so a new selection in the
    // meantime can't change what is equipped after the purchase.
    Shopping::ShoppingItem(*item, 1, {}, [this, item] {
        Sound::Play(Sound::Playlist().sfx_buy);
        equip(item);
    });
}

// A pouch is stored as the player's default, with an empty ID for nothing. A booster is started
// instead; if there is none or it fails to start, the page stays open and keeps its callback.
void PocketPage::equip(ItemBagData* item) {
    if (!Owner::Tools()) return onClose();
    if (m_usingtype == UsingItemType::pocket) Owner::Tools()->PlayerEntity->SetPocketItemDefaultID(item ? item->ID : "");
    else if (!item || !StartBooster(*item)) return;
    // Moved into a local first, so that it can run after the page has closed and the page can't
    // run it a second time.
    const Callback callback = std::exchange(m_callback, {});
    onClose();
    if (callback) callback(m_usingtype, item);
}

std::vector<Page::Sample> PocketPage::GetSamples() {
    const auto take = [this](const char* pouch) { return [pouch] { Owner::Tools()->PlayerEntity->SetPocketItemDefaultID(pouch); }; };
    const auto buy = [this] {
        const auto& pouch = *ItemBagData::GetItemBagData("pocket_fighter");
        // Spends the whole stock, so that the pouch shows its price and the sale button: a stock
        // of 3 uses 3 and leaves none.
        Owner::Tools()->ItemBag->UseItemBag(pouch, pouch.UserItemBag());
        engine::Later(this, [this] {
            for (PocketObj* cell : uiGrid->GetNode()->GetAllBelow<PocketObj>())
                if (cell->itemData() && cell->itemData()->ID == "pocket_fighter") OnSelect(*cell);
        });
    };
    const auto boosters = [this] {
        m_usingtype = UsingItemType::booster;
        Owner::Tools()->Booster->AddBooster(*ItemBagData::GetItemBagData("booster_coin"));
    };
    return {{"surprise", take("pocket_surprise")}, {"nothing", take("")}, {"buy", buy}, {"boosters", boosters}};
}
