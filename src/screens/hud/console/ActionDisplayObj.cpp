/*
 * Draws one card and decides what a tap on it does. Refresh derives from IsBlocked and the bag's
 * recycle mode whether the card accepts a tap, and keeps the result in isCanClick. OnSelect and
 * IsUsable read that stored value, so a change of either needs a Refresh before it counts.
 */
#include "screens/hud/console/ActionDisplayObj.h"

#include "engine/motion/Moves.h"
#include "gamedata/match/ActionData.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/console/InventoryManager.h"

namespace {

// The limit itself is still written out: 1000 gives "1000", 1001 gives the infinity sign.
constexpr std::int32_t countless = 1000;

struct KindLook {
    const char *paint, *mark;
};
KindLook LookOf(ActionType type) {
    switch (type) {
        case ActionType::Atk: return {"coral", "marks/crosshair"};
        case ActionType::Ward: return {"sky", "marks/shield"};
        default: return {"leaf", "marks/plus"};
    }
}

}  // namespace

void ActionDisplayObj::Init(InventoryManager& inventory, ActionData& action) {
    bag = &inventory;
    SetAction(action);
    mark->sprite = engine::Load<engine::Sprite>(LookOf(action.ActionType).mark);
    fresh->SetActive(!action.isIdle());
    Refresh();
}

std::string ActionDisplayObj::CountOf(std::int32_t amount) { return amount > countless ? "∞" : std::to_string(amount); }

void ActionDisplayObj::UpdateActionCount(std::int32_t amount) {
    // Only growth from a count above zero shakes the label: 3 to 5 does, 0 to 3 and 5 to 4 don't.
    const bool isMore = amount > m_amount && m_amount > 0;
    m_amount = amount;
    count->text = CountOf(amount);
    if (isMore && amount <= countless) engine::ShakeScale(count->GetNode()->GetParent(), {0.35f, 0.35f, 0}, 0.4f);
}

void ActionDisplayObj::DeactiveAlertNew() { fresh->SetActive(false); }
void ActionDisplayObj::Shake() { engine::ShakePosition(GetNode(), {10, 0, 0}, 0.5f); }

void ActionDisplayObj::Refresh() {
    if (!actionData()) return;
    const bool isForbidden = IsBlocked(), isRecycling = bag->IsRecycle();
    // An idle action can't be recycled, so it is dimmed in that mode, but without the blocked
    // sign, which is kept for forbidden ones.
    isCanClick = !isForbidden && !(isRecycling && actionData()->isIdle());
    blocked->SetActive(isForbidden);
    recycle->SetActive(isRecycling && isCanClick);
    Show("white", isCanClick);
    kind->paint = engine::Load<engine::Paint>(isCanClick ? LookOf(actionData()->ActionType).paint : "dim");
    well->color = isCanClick ? engine::Color{0.961f, 0.910f, 0.8f, 1} : engine::Color{0.302f, 0.267f, 0.408f, 1};
}

void ActionDisplayObj::OnSelect() {
    ConsoleManager& console = *ConsoleManager::Instant;
    // A refused tap ends here, so the card keeps its sign of being new.
    if (!isCanClick) return console.CanNotUse(*actionData(), NotifType::BlockAction);
    DeactiveAlertNew();
    if (bag->IsRecycle()) return console.Recycle(*actionData());
    if (console.isCanAction()) console.SelectAction(*this, false);
}
