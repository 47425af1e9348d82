/*
 * Drives the signs around one hero. Oninit colours them and writes the name, the turn and death
 * handlers switch nodes on and off, and Step places and scales the name anew in each frame.
 * References are tested before use, so a template may lack some of the signs. A storey set from
 * outside takes effect in the next Step.
 */
#include "arena/figure/CharacterInterface.h"

#include <cmath>
#include <utility>

#include "arena/avatar/ColorPlayer.h"
#include "arena/camera/CameraView.h"
#include "engine/widgets/Written.h"
#include "foundation/settings/GameSetting.h"

void CharacterInterface::Oninit(const std::string& name, std::int32_t seat, std::int32_t team, bool isSelf) {
    using Shade = ColorPlayer::ColorShade;
    Switch(t_selfonly, isSelf);
    if (t_RedArrow) t_RedArrow->seat = ColorPlayer::Of(Shade::ColorSeats, team);
    Switch(t_SelfActive, false);
    Switch(t_AreaCircle, false);
    if (light) light->color = ColorPlayer::Of(Shade::ColorSeatsBase, team);
    if (!playername) return;
    auto* label = playername->GetBelow<engine::Label>(true);
    auto* plate = playername->GetBelow<engine::Piece>(true);
    if (!label || !plate) return;
    // Paints count from one, so team 0 takes "seat1"; a team outside the colour list takes
    // "slate".
    const bool hasColor = team >= 0 && team < std::int32_t(GameSetting::setting().ColorSeats.size());
    plate->paint = engine::Asset<engine::Paint>(hasColor ? "seat" + std::to_string(team + 1) : "slate");
    if (plate->paint) label->color = plate->paint->text;
    constexpr std::size_t mostLetters = 14;  // longer names would cover the board
    engine::ShowWritten(*label, std::to_string(seat + 1) + ' ' + name, mostLetters);
}

void CharacterInterface::Step() {
    const CameraView* view = CameraView::instance();
    const engine::Camera* camera = view ? view->CameraActing() : engine::Camera::Main();
    const bool isStaged = view && view->zoom && camera != view->zoom->cam.Get();  // in close-ups, signs would cover the heroes
    // std::exchange stores the new state and returns the old one, so the scale is written only
    // when a close-up begins or ends.
    if (std::exchange(isSmall, isStaged) != isStaged) GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * (isStaged ? 0.001f : 1));
    if (!camera || !playername) return;
    // The first place is remembered and put back in each frame; otherwise the lift for the storey
    // below would add up from frame to frame.
    if (!nameAt) nameAt = playername->GetLocalPosition();
    playername->SetLocalPosition(*nameAt);
    const float away = camera->ToScreen(playername->GetPosition()).z;
    // Dividing by 360 halves the angle and turns degrees into radians. With 60 degrees at a
    // distance of 10, the view is about 11.5 high, so a unit is about 0.0107.
    const float unit = 2 * away * std::tan(camera->fieldOfView * engine::pi / 360) / 1080;  // one screen unit at that distance
    playername->SetRotation(camera->GetNode()->GetRotation());
    playername->SetLocalScale({unit, unit, unit});
    constexpr float height = 54;  // of a name
    // Scaled by the unit, the gap between stacked names looks the same at any distance: storey 2
    // with a unit of 0.01 lifts the name by 1.08.
    if (storey) playername->SetPosition(playername->GetPosition() + engine::Vec3{0, 1, 0} * (unit * height * float(storey)));
}

void CharacterInterface::SwitchTurnLight(bool isOn) {
    for (const auto& shown : {t_RedArrow, light})
        if (shown) shown->GetNode()->SetActive(isOn);
}

void CharacterInterface::OnStartTurn() {
    SwitchTurnLight(true);
    if (botAnim) botAnim->Play("selfactive");
}

void CharacterInterface::OnEndTurn() {
    SwitchTurnLight(false);
    if (botAnim) botAnim->Stop();
}

void CharacterInterface::OnDead() {
    SwitchTurnLight(false);
    for (const auto& node : {t_selfonly, t_SelfActive, t_AreaCircle, playername}) Switch(node, false);
}
