/*
 * Drives a row of action buttons and the bag button beside them, with a badge that counts unread
 * cards. Init binds each button to its action and then calls Refresh, which paints everything from
 * the state of the hand, the bag and ConsoleManager. The other handlers change the unread count or
 * toggle the bag, and the painting is left to Refresh.
 */
#include "screens/hud/console/IdleItemConsole.h"

#include <algorithm>

#include "engine/Log.h"
#include "gamedata/match/ActionData.h"
#include "match/hand/Hand.h"
#include "screens/hud/console/ConsoleManager.h"

namespace {

constexpr engine::Color faded{1, 1, 1, 0.5f};

}  // namespace

void IdleItemConsoleObj::Init() {
    ActionData* action = ActionData::GetActionData(actionId);
    if (action) SetAction(*action);
    else engine::LogError("Action " + actionId + " == null!!");
}

void IdleItemConsoleObj::Refresh() {
    const bool isForbidden = IsBlocked();
    blocked->SetActive(isForbidden);
    Show("white", !isForbidden && ConsoleManager::Instant->isCanAction());
}

void IdleItemConsoleObj::OnSelect() {
    ConsoleManager& console = *ConsoleManager::Instant;
    if (!actionData()) return;
    // A blocked action is explained even when the player can't act at the moment; any other tap at
    // the wrong time only repaints the button.
    if (IsBlocked()) return console.CanNotUse(*actionData(), NotifType::BlockAction);
    if (console.isCanAction()) console.SelectAction(*this, false);
    else Refresh();
}

void IdleItemConsole::Init() {
    unread = 0;
    for (const auto& each : consoleIdleItemObjs) each->Init();
    Refresh();
}

void IdleItemConsole::Refresh() {
    for (const auto& each : consoleIdleItemObjs) each->Refresh();
    const ConsoleManager& console = *ConsoleManager::Instant;
    const bool isOpen = console.Inventory->IsOpen(), isUseful = !Hand::Cards().empty() && console.isCanAction();
    btn_inventory->paint = engine::Load<engine::Paint>(isOpen ? "sun" : isUseful ? "white" : "dim");
    bagPicture->color = isOpen || isUseful ? engine::Color{} : faded;

    std::int32_t held = 0;  // unread cards that were given away no longer count
    for (const Hand::Card& card : Hand::Cards()) held += card.amount;
    // The hand doesn't tell which cards are unread, so the count is only capped: 3 unread with 2
    // held becomes 2.
    unread = std::min(unread, held);
    newItems->text = std::to_string(unread);
    ui_rednotif->SetActive(unread > 0);
}

void IdleItemConsole::OnNewItem() {
    if (ConsoleManager::Instant->Inventory->IsOpen()) return Refresh();  // the player sees it
    ++unread;
    Refresh();
}
void IdleItemConsole::OnReadNotif() {
    unread = 0;
    Refresh();
}
void IdleItemConsole::OnInventory() {
    InventoryManager& bag = *ConsoleManager::Instant->Inventory;
    // An empty bag can't be opened from here, but an open one can still be closed.
    if (bag.IsOpen() || !Hand::Cards().empty()) bag.OnClickBag();
}
