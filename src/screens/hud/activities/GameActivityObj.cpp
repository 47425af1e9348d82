/*
 * Shows one event from its announcement until it begins. GameActivityConsole calls init once, then
 * Refresh several times a second, and OnActiveAndDes when the room drops the event. The node
 * carries the activity's ID as its name, by which the console finds it again.
 */
#include "screens/hud/activities/GameActivityObj.h"

#include "engine/motion/Moves.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/store/Store.h"
#include "ui/overlays/PopupInfoService.h"

void GameActivityObj::init(const GameActivityData& activity) {
    GetNode()->name = activity.ID;
    GetNode()->SetActive(true);
    lb_name->text = activity.Name();
    lb_status->text = LanguageTools::LoadName(activity.caster.GameActivity.OnStartCoolDown ? "status_working" : "status_coming");
    ui_imgIcon->texture = activity.Icon();
    max = activity.Duration;
    // Both rows start full. Refresh only changes tiled_dot, so tiled_dot_max keeps showing the
    // whole duration behind it.
    for (const auto& dots : {tiled_dot, tiled_dot_max}) {
        dots->Init(max, 0);
        dots->RefreshTiled(max);
    }
    PopupInfoService::InitPopupInfoService(activity.ID, ground->GetNode());
    // The click holds copies of the ID and a Ref to the node, not this object, and does nothing
    // once the node is gone.
    ground->GetNode()->GetOrAdd<engine::Button>()->click.Add([id = activity.ID, node = engine::Ref(ground->GetNode())] {
        if (node) PopupInfoService::OpenPopupInfo(id, node.Get(), PopupInfoService::OpenType::closebytiming);
    });
}

void GameActivityObj::Refresh(std::int32_t turnsLeft) {
    // Without this check, the effect below would play again with every poll of the console.
    if (turnsLeft == tiled_dot->GetCurrent()) return;
    tiled_dot->RefreshTiled(turnsLeft);
    // With a max of 3, going down to 2 plays the effect at position 3. At 0 or at the full count,
    // only the dots change.
    if (turnsLeft > 0 && turnsLeft < max) Store::Effect().Eff_unlockUI.DrawEffectAt(tiled_dot->GetTransform(turnsLeft + 1), 5);
}

void GameActivityObj::OnActiveAndDes() {
    constexpr float seconds = 0.35f;
    Store::Effect().Eff_unlockUI.DrawEffectAt(GetNode(), 5);
    // The new name also keeps the console's next pass, 0.25 seconds later, from ending this entry
    // a second time before it is destroyed at 0.35.
    GetNode()->name += "-over";  // the same one may be announced again meanwhile
    engine::ScaleTo(GetNode(), {1.4f, 1.4f, 1}, seconds);
    engine::DestroyAfter(GetNode(), seconds);
}
