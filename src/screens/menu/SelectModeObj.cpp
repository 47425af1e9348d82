/*
 * Shows one mode as a card that glides between places counted in steps from the middle. Init fills
 * it and has its island drawn once into a texture; SetPlace sets the goal and what is visible, and
 * Step moves the card there frame by frame. Taps go back to the page, which starts the mode or
 * turns the card to the middle.
 */
#include "screens/menu/SelectModeObj.h"

#include <cmath>

#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/GameObjectiveData.h"
#include "gamedata/match/PlayModeData.h"
#include "screens/menu/SelectModePage.h"
#include "ui/lists/FillList.h"
#include "ui/overlays/PopupInfoService.h"

namespace {

constexpr float farAway = -500, apart = 50;  // no other camera looks there
constexpr float nameOverAims = -132, nameAlone = -196;

}  // namespace

void SelectModeObj::Init(PlayModeData& mode) {
    m_PlayModeData = &mode;
    lb_name->text = mode.Name();
    PopupInfoService::InitPopupInfoService(mode.ID, GetNode()->GetBelow<engine::Button>(true)->GetNode());
    GetNode()->GetAbove<SelectModePage>()->Run(DrawIsland());  // also for hidden cards, which may be turned to later
    freeForAllTap->SetActive(false);
    FillList(*aims, aim, mode.GameObjectiveDatas(), [](Obj& row, const GameObjectiveData* objective) {
        row.icon->texture = objective->Icon;
        row.label_header->text = LanguageTools::LoadName(objective->LanguageKey);
    });
}

engine::Routine SelectModeObj::DrawIsland() {
    const auto* scene = engine::Load<engine::Template>("ui/modes/" + m_PlayModeData->ID);
    if (!scene || !engine::IsPictureDrawn()) co_return;
    const engine::Ref<SelectModeObj> card = this;
    const engine::Ref<engine::Node> made = engine::Instantiate(scene);
    made->SetParent(GetNode()->GetAbove<SelectModePage>()->GetNode());  // so that it is destroyed with the page
    // The islands stand 50 apart, to keep them out of each other's pictures: the card at index 3
    // uses x = 150 and then waits 0.05 * 4 = 0.2 seconds.
    made->SetPosition({apart * float(GetNode()->GetIndex()), farAway, 0});
    co_await engine::Seconds(0.05 * double(1 + GetNode()->GetIndex()));  // the heroes take their pose; one picture a frame
    // The card may have been destroyed during the wait. The scene hangs on the page, not on the
    // card, so it has to be removed here.
    if (!card) co_return engine::Destroy(made);
    engine::RenderTarget picture(img_gameMode->GetWidth() * 2, img_gameMode->GetHeight() * 2);
    auto* eye = made->GetBelow<engine::Camera>(true);
    eye->SetTarget(&picture);
    eye->DrawNow();
    // The target ends with this routine, so the card keeps a copy. The image gets a bare pointer
    // to it, so island must live as long as the image shows it.
    island = picture.Copy();
    img_gameMode->texture = island.get();
    engine::Destroy(made);
}

void SelectModeObj::SetPlace(std::int32_t steps, bool isAtOnce) {
    // With three cards, one that turns from 1 to -1 is 2 away and jumps; a neighbour that moves to
    // the middle is 1 away and glides.
    const bool isFar = std::abs(float(steps) - place) > 1.5f;  // it moves around the back
    goal = float(steps);
    if (isAtOnce || isFar) place = goal;
    t_chosen->SetActive(steps == 0);
    aims->GetNode()->SetActive(steps == 0);
    lb_name->GetNode()->SetLocalPosition({0, steps == 0 ? nameOverAims : nameAlone, 0});
    freeForAllTap->SetActive(false);
    GetNode()->SetActive(std::abs(steps) <= 1);
    // This changes the order of the nodes; the order of the modes is kept in the page's modeObjs.
    if (steps == 0) GetNode()->SetLast();
}

void SelectModeObj::Step() {
    // Covers a share of the remaining way, at 60 frames a second 12 / 60 = 0.2 of it. The clamp
    // keeps a long frame from overshooting.
    place = engine::Mix(place, goal, engine::Clamp01(engine::GameStep() * 12));
    const float scale = engine::Mix(1.f, smaller, std::min(std::abs(place), 1.f));
    GetNode()->SetLocalPosition({place * distance, 0, 0});
    GetNode()->SetLocalScale({scale, scale, 1});
}

void SelectModeObj::OnSelect() {
    if (m_PlayModeData->ID != "mode_ffa") return SelectModePage::Instant->Play(m_PlayModeData->ID);
    // Comes first because placing the cards hides this choice on all of them; done afterwards, it
    // would make the choice vanish at once.
    SelectModePage::Instant->SelectMode(*this);
    freeForAllTap->SetActive(!freeForAllTap->IsActiveSelf());
}
void SelectModeObj::OnSelectSolo() { SelectModePage::Instant->Play("mode_ffa"); }
void SelectModeObj::OnSelectTeam() { SelectModePage::Instant->Play("mode_team"); }
