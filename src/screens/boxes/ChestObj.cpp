/*
 * Draws a chest card from what ChestService reports and keeps it current. Init does the whole
 * refresh and can be repeated: it runs at the start, when the resource bar changes or is replaced,
 * when a countdown ends, and after the chest was opened on its page.
 */
#include "screens/boxes/ChestObj.h"

#include "engine/widgets/Arrangement.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "screens/boxes/GachaPage.h"
#include "screens/shared/opening/ChestService.h"
#include "ui/widgets/TimeCountDown.h"

// The bar above may be created later than this cell.
void ChestObj::Step() {
    if (bar.Get() != ResourcePage::Instant.Get()) Init();
}

void ChestObj::Show(bool isShown) {
    // Without a change the grid isn't marked, so frequent refreshes don't disturb its arrangement.
    if (GetNode()->IsActiveSelf() == isShown) return;
    GetNode()->SetActive(isShown);
    if (auto* grid = GetNode()->GetAbove<engine::Arrangement>()) grid->Mark();
}

bool ChestObj::Init() {
    const Gacha::GachaData* data = Gacha::GachaData::GetGachaData(Id);
    const bool isThere = data && FeatureUnlocking::isUnlockedFeature(FeatureDefine::chest);
    // Storing the bar keeps Step from calling Init again until the bar is replaced. This comes
    // before the card may be hidden, so a hidden chest still hears of updates and can appear
    // later.
    if (bar = ResourcePage::Instant; bar) bar->onUpdateResource.Add("UpdateChest" + Id, engine::Bound(this, [this] { Init(); }));
    Show(isThere && ChestService(*data).Status() != ChestService::ArmyBoxStatus::locked);
    // Show hides the card when there is no data, so data can be dereferenced after this line.
    if (!GetNode()->IsActiveSelf()) return false;

    const ChestService chest(*data);
    const ChestService::Request request = chest.GetRequest();
    const bool isEnough = chest.isEnough();
    ui_imgIcon->texture = data->GachaIcon();
    lb_name->text = data->Name();
    ground->paint = engine::Load<engine::Paint>(isEnough ? "leaf" : "well");
    badge->SetActive(isEnough);
    lb_redNotif->text = std::to_string(chest.Stack());
    t_available->SetActive(isEnough);
    t_request->SetActive(!isEnough);
    ui_imgResourceIcon->texture = request.Icon;
    ui_textResource->text = std::to_string(request.Has) + " / " + std::to_string(request.Needs);
    ui_textResource->color = engine::Load<engine::Paint>(chest.isTime() ? "ink" : "bad")->face;
    // Counts down to the next one, even while some are available.
    const bool isFilling = chest.isTime() && !chest.isFullStack();
    t_next->SetActive(isFilling && isEnough);
    // With a chest available the time has its own label. Otherwise it takes the place of the
    // amounts written to ui_textResource above, so this has to come after them.
    if (isFilling)
        TimeCountDown::InitTimeExpire(isEnough ? lb_next.Get() : ui_textResource.Get(), GetNode(), chest.timeNext(),
                                      engine::Bound(this, [this] { Init(); }), {}, {});
    return true;
}

void ChestObj::OnSelectMe() {
    if (const Gacha::GachaData* data = Gacha::GachaData::GetGachaData(Id))
        GachaPage::OpenPage(*data, engine::Bound(this, [this](const auto&) { Init(); }));
}
