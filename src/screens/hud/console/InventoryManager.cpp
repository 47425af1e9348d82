/*
 * Keeps one widget for each kind of card in the hand, lays them out in a tray that folds or
 * scrolls, and handles the lock, recycling and hints. UpdateCards creates and destroys the widgets
 * and ends in AdjustBGItemSlot, which sizes the tray and decides whether the scroll view is
 * enabled. The arrows and the scrolling methods rely on that enabled state and on hiddenRows, so
 * they follow the last layout.
 */
#include "screens/hud/console/InventoryManager.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Moves.h"
#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "match/hand/Hand.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/shared/details/ActionItemDetail.h"

namespace {

constexpr std::int32_t besideCards = 32;  // of the tray

}  // namespace

void InventoryManager::Init() {
    // This is the template that UpdateCards copies; it stays hidden, so each copy has to be
    // switched on.
    p_itemObj->GetNode()->SetActive(false);
    zone_Inventory->SetActive(false);
    UpdateCards();
}

ActionDisplayObj* InventoryManager::FindActionObj(const ActionData& action) const {
    for (const auto& card : ActionDisplayObjs)
        if (card && card->actionData()->ID == action.ID) return card.Get();
    return nullptr;
}

// ---- open and closed

void InventoryManager::OnClickBag() { isOpen ? CloseInventory() : OpenInventory(); }

void InventoryManager::OpenInventory() {
    // A bag that is open already returns here, so the sound and the slide don't start again.
    if (std::exchange(isOpen, true)) return;
    Sound::Play(Sound::Playlist().sfx_openBag);
    CloseRecycle();
    zone_Inventory->SetActive(true);
    // The local position is relative to the parent, so the parent converts the starting point, 240
    // units lower, to world space.
    engine::MoveFrom(zone_Inventory.Get(),
                     zone_Inventory->GetParent()->ToWorld(zone_Inventory->GetLocalPosition() + engine::Vec3{0, -240, 0}), 0.2f);
    AdjustBGItemSlot();
    ConsoleManager::Instant->idleItemConsole->OnReadNotif();
}

void InventoryManager::CloseInventory() {
    // The lock only keeps the tray on screen. The clean-up below runs in any case, so the
    // selection and recycling end even when the bag stays open.
    if (isOpen && !isLock) {
        Sound::Play(Sound::Playlist().sfx_openBag);
        zone_Inventory->SetActive(false);
        isOpen = false;
    }
    for (const auto& card : ActionDisplayObjs) card->DeactiveAlertNew();
    CloseHighlight();
    CloseRecycle();
    if (ActionItemDetail::Instant) ActionItemDetail::Instant->ClosePage();
    ConsoleManager::Instant->UnSelectAction();
    // Has to come after isOpen has changed, because the bag button is painted from it.
    ConsoleManager::Instant->idleItemConsole->Refresh();
}

void InventoryManager::OnLockGrid() {
    isLock = !isLock;
    btn_lock->paint = engine::Load<engine::Paint>(isLock ? "sun" : "white");
    img_lock->sprite = engine::Load<engine::Sprite>(isLock ? "marks/lock" : "marks/unlock");
}

// ---- recycling

void InventoryManager::OnRecycle() {
    if (isRecycle) return CloseRecycle();
    // Opening comes first: a closed bag calls CloseRecycle while it opens, which would end
    // recycling at once in the other order.
    OpenInventory();
    ActiveRecycle();
}
void InventoryManager::ActiveRecycle() {
    ConsoleManager::Instant->UnSelectAction();
    isRecycle = true;
    img_bg->paint = engine::Load<engine::Paint>("news");
    UpdateAllItemBtn();
}
void InventoryManager::CloseRecycle() {
    if (!std::exchange(isRecycle, false)) return;
    img_bg->paint = engine::Load<engine::Paint>("plate");
    UpdateAllItemBtn();
}

// ---- cards

void InventoryManager::UpdateCards() {
    // Drops cards that the hand no longer holds, and entries whose card is gone, before the loop
    // below: CloseRecycle may refresh every entry that is left.
    std::erase_if(ActionDisplayObjs, [](const engine::Ref<ActionDisplayObj>& card) {
        if (card && Hand::AmountOf(*card->actionData()) > 0) return false;
        if (card) engine::Destroy(card->GetNode());
        return true;
    });
    for (const Hand::Card& held : Hand::Cards()) {
        ActionDisplayObj* card = FindActionObj(*held.action);
        if (!card) {
            // A new kind of card ends recycling, while more of a kind already shown does not. This
            // runs before the new widget joins the list, so it isn't refreshed ahead of its Init.
            CloseRecycle();
            card = Service::GameObj::Created(p_itemObj.Get(), grid_Items->GetNode());
            card->GetNode()->SetActive(true);
            ActionDisplayObjs.push_back(card);
            card->Init(*this, *held.action);
        }
        card->UpdateActionCount(held.amount);
    }
    t_empty->SetActive(ActionDisplayObjs.empty());
    AdjustBGItemSlot();
}

void InventoryManager::UpdateAllItemBtn() {
    for (const auto& card : ActionDisplayObjs) card->Refresh();
}

// The tray grows with its rows, and scrolls when there are too many. Narrow screens show everything larger, so they have fewer cards
// in a row and more rows.
void InventoryManager::AdjustBGItemSlot() {
    const engine::Root* root = engine::Root::Get();
    const bool isNarrow = root && root->GetSize().y > 1.1f * float(root->height);
    const std::int32_t perLine = isNarrow ? 4 : 6, most = isNarrow ? max_Row + 1 : max_Row;
    // Rounds up: 7 cards at 6 per line give (7 + 5) / 6 = 2 rows, and an empty bag gives 0.
    const std::int32_t rows = (std::int32_t(ActionDisplayObjs.size()) + perLine - 1) / perLine;
    // At least one row is drawn, also for an empty bag. With the default sizes two rows make 42 +
    // 2 * 198 = 438.
    const std::int32_t shown = std::clamp(rows, 1, isFolded ? 1 : most), height = height_main + shown * height_perRow;
    grid_Items->maxPerLine = perLine;
    img_bg->SetSize(perLine * std::int32_t(grid_Items->cellWidth) + besideCards, height);
    // Centres the columns: with six per line the grid starts 2.5 cell widths left of the middle.
    // With the default sizes and two rows its height is 10 + 396 - 99 = 307.
    grid_Items->GetNode()->SetLocalPosition(
        {-grid_Items->cellWidth * float(perLine - 1) / 2, float(height_main / 4 + shown * height_perRow - height_perRow / 2), 0});
    grid_Items->LayOut();
    engine::Panel& view = *sc_items->GetPanel();
    const bool isScrolling = rows > shown;
    // How many rows don't fit, but at least 1, because Step divides by it.
    hiddenRows = std::max(rows - shown, 1);
    constexpr float inside = -8;  // a lifted card would be cut off
    for (const auto& card : ActionDisplayObjs) card->chosenLift = isScrolling ? inside : p_itemObj->chosenLift;
    t_arrowUp->GetParent()->SetActive(isScrolling);
    t_arrowUp->SetLocalPosition({0, float(height), 0});
    view.clipping = isScrolling ? engine::Panel::Clipping::clip : engine::Panel::Clipping::none;
    // With a height of 438 this is 438 - 21 = 417; the clip centre lies at half of it, so the
    // window starts at the lower edge.
    const auto seen = float(height - height_main / 2);  // cards that are scrolled off the top disappear behind the edge
    view.clipRange = {0, seen / 2, float(img_bg->GetWidth()), seen};
    sc_items->SetEnabled(isScrolling);
    sc_items->GetNode()->Get<engine::Collider>()->SetEnabled(isScrolling);  // between the cards; what is clipped away takes no tap
    if (isScrolling) return sc_items->ScrollToStart();
    // A tray that no longer scrolls must not keep the offset of an earlier scroll.
    sc_items->GetNode()->SetLocalPosition({});
    view.clipOffset = {};
}

void InventoryManager::Fold(bool isNowFolded) {
    if (std::exchange(isFolded, isNowFolded) == isNowFolded) return;
    // Read before the new layout, which may scroll back to the start. A position of 396 with rows
    // of 198 is row 2, and ScrollTo goes back there as far as there are hidden rows.
    const auto row = std::int32_t(std::lround(sc_items->GetPosition().y / float(height_perRow)));
    AdjustBGItemSlot();
    ScrollTo(row);
}
void InventoryManager::ScrollTo(std::int32_t row) {
    if (sc_items->IsEnabled()) sc_items->MoveTo({0, float(std::clamp(row, 0, hiddenRows) * height_perRow)});
}

// Called after a tap on something that can't be used: shows a card that can be.
void InventoryManager::SnapToTop() {
    ActionData* idle = ActionData::GetActionIdle();
    ActionDisplayObj* card = idle ? FindActionObj(*idle) : nullptr;
    if (!card) return;
    card->Shake();
    BringIntoView(*card);
}

void InventoryManager::BringIntoView(const ActionControl& card) {
    if (!sc_items->IsEnabled() || !card.GetNode()->IsBelow(sc_items->GetNode())) return;
    if (!isFolded) return sc_items->BringIntoView(*card.piece);
    // A folded tray shows a single row, so it moves by whole rows: the card at index 8 with 6 per
    // line is in row 1.
    const auto place = std::ranges::find(ActionDisplayObjs, &card, [](const auto& each) { return each.Get(); });
    ScrollTo(std::int32_t(place - ActionDisplayObjs.begin()) / std::max(grid_Items->maxPerLine, 1));
}

void InventoryManager::Step() {
    if (!isOpen || !sc_items->IsEnabled()) return;
    // The share of the hidden rows that is scrolled past. With two of them, a position of 198
    // gives 198 / 396 = 0.5, and both arrows show.
    const float at = sc_items->GetPosition().y / float(hiddenRows * height_perRow);
    t_arrowUp->SetActive(at > 0.2f);
    t_arrowDown->SetActive(at < 0.8f);
}

// ---- what the player could do

void InventoryManager::InitHighlight() {
    // Stops a timer that is still waiting, so each call starts the full wait again.
    CloseHighlight();
    hightlight = Service::Timmer::Wait(IgnoreTimeToHighLight, GetNode(), [this] {
        const ConsoleManager& console = *ConsoleManager::Instant;
        // Asked when the time is up, since the player may have selected something or started
        // recycling during the wait.
        if (!console.isCanAction() || console.GetActionData() || isRecycle) return;
        std::size_t usable = 0;
        for (const auto& card : ActionDisplayObjs) {
            if (!card->IsUsable()) continue;
            card->Shake();
            ++usable;
        }
        // Shaking cards can't be seen in a closed bag, so its button shakes as well.
        if (!isOpen && usable > 0) engine::ShakeScale(console.idleItemConsole->btn_inventory->GetNode(), {0.15f, 0.15f, 0}, 0.5f);
    });
}
void InventoryManager::CloseHighlight() {
    if (hightlight) hightlight->StopAndDelete();
}
