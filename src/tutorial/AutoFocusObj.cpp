/*
 * Lays a highlight over one target, keeps it there while the target moves, and turns a tap on it
 * into the lesson's advance and the target's own effect. Init copies the target and the step's id,
 * and has to come before OpenVignette, which reads the size and the frame's shape that are set
 * there. Step repeats the positioning and the lifting of signs, while Clear undoes both and
 * forgets the target, after which a tap does nothing.
 */
#include "tutorial/AutoFocusObj.h"

#include "engine/draw/Camera.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "screens/flow/InterfaceSystem.h"
#include "tutorial/TutorialManager.h"

// The size is settled first, since button, frame, arrow and the choice of shape derive from it.
// The target needs a live targetTransform, which is used here unchecked.
void AutoFocusObj::Init(const FocusTarget& shown, const TutorialData& lesson) {
    target = shown;
    step = lesson.TutorialID();
    const auto* widget = target.targetTransform->Get<engine::Widget>();
    size = widget ? engine::Vec2{float(widget->GetWidth()), float(widget->GetHeight())} : blockSize;
    if (target.isWrong) size = size * 0.5f;  // leaves room to tap its neighbour, the right one
    GetNode()->SetActive(true);
    Follow();
    button->SetSize(std::int32_t(size.x), std::int32_t(size.y));
    button->GetNode()->SetActive(bool(target.onClick));
    resting->SetEnabled(bool(target.trigger));
    // Hovering or holding completes here under the target's own conditions, and the completion is
    // then handed to the target's trigger.
    if (const auto own = target.trigger) {
        resting->trigger_pc = own->trigger_pc;
        resting->timehold_toComplete_pc = own->timehold_toComplete_pc;
        resting->trigger_mobile = own->trigger_mobile;
        resting->timehold_toComplete_mobile = own->timehold_toComplete_mobile;
        resting->Init(engine::Bound(own.Get(), [own] { own->Complete(); }));
    }
    const float slim = size.x / size.y;
    // Blocks are told from buttons by their proportions: 300 by 330 gives 0.91, a hexagon, while a
    // square button gives 1 and a rounded frame. Halving a wrong target's size keeps the ratio.
    const bool isHexagon = slim > 0.88f && slim < 0.98f;
    frame->GetNode()->SetActive(target.onClick && !target.isWrong);
    frame->SetSize(std::int32_t(size.x), std::int32_t(size.y));
    frame->shape = isHexagon ? engine::Piece::Shape::hexagon : engine::Piece::Shape::rounded;
    const auto& height = lesson.Formula()["aposY"];
    rootArrow->SetLocalPosition({0, height.isHave ? float(height.Value) : size.y / 2, 0});
    arrow->SetActive(lesson.Formula()["arrow"].Status);
    arrowhold->SetActive(lesson.Formula()["arrowhold"].Status);
}

void AutoFocusObj::OpenVignette(const TutorialData& lesson) {
    constexpr float window = 400;
    const bool isHexagon = frame->shape == engine::Piece::Shape::hexagon;
    const float soft = isHexagon ? 1.25f : 1.5f;  // the round window has to include a rectangle's corners
    // A block of 300 by 330 gets 300 * 1.25 / 400 + 0.1 = 1.04 across and 1.13 upwards, before the
    // lesson's own factors.
    const engine::Vec2 scale = size * (soft / window) + engine::Vec2{0.1f, 0.1f};
    const engine::Vec3 wider = lesson.vignetteSize();
    if (InterfaceSystem* screen = InterfaceSystem::instan())
        screen->OnOpenVignetteView(GetNode(), scale.x * wider.x, scale.y * wider.y, 1, lesson.isDisplayAnim());
}

void AutoFocusObj::Shake() { engine::ShakePosition(frame->GetNode(), {18, 0, 0}, 0.4f); }

void AutoFocusObj::Clear() {
    GetNode()->SetActive(false);
    DropSigns();
    target = {};
    if (InterfaceSystem* screen = InterfaceSystem::instan()) screen->OnCloseVignetteView();
}

void AutoFocusObj::OnClick() {
    // The copy keeps the callback usable even if advancing the lesson clears this object or gives
    // it another target.
    const FocusTarget tapped = target;
    if (!tapped.onClick) return;
    if (!tapped.isIgnoreNext) TutorialManager::Instant->ForceNextStep(step);
    tapped.onClick();
}

void AutoFocusObj::Step() {
    Follow();
    LiftSigns();
}

// Draws counts and tags at the corner of a button above the ring. Repeated, since they may appear later.
void AutoFocusObj::LiftSigns() {
    const auto* own = GetNode()->GetAbove<engine::Panel>();
    if (!own || !target.targetTransform || !frame->GetNode()->IsActive() || IsOnBoard()) return;
    for (engine::Node* each : target.targetTransform->GetDescendants()) {
        // A sign with a panel is passed over, so repeated calls add none twice and a sign's own
        // panel is never put on the list for removal.
        if ((each->name != "badge" && each->name != "NewTag") || !each->IsActive() || each->Get<engine::Panel>()) continue;
        auto* panel = signs.emplace_back(each->Add<engine::Panel>()).Get();
        panel->sortingLayer = own->sortingLayer;
        panel->depth = own->depth + 1;
    }
}
void AutoFocusObj::DropSigns() {
    // The list is emptied before anything is destroyed, so Removed after Clear finds nothing left.
    // A panel may already have gone with its node.
    for (const auto& panel : std::exchange(signs, {}))
        if (panel) engine::Destroy(panel.Get());
}

// Blocks are on the board, which another camera shows.
bool AutoFocusObj::IsOnBoard() const { return target.targetTransform && !target.targetTransform->GetAbove<engine::Panel>(); }

void AutoFocusObj::Follow() {
    const engine::Node* node = target.targetTransform.Get();
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    if (!node || !root) return;
    const engine::Camera* arena = IsOnBoard() ? engine::Camera::Main() : nullptr;
    // A block's position belongs to the arena's world and is converted through the main camera; a
    // widget's position is taken as it is.
    GetNode()->SetPosition(arena ? root->FromWorld(node->GetPosition(), *arena) : node->GetPosition());
}
