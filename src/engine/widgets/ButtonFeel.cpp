#include "engine/widgets/ButtonFeel.h"

#include "engine/Time.h"
#include "engine/widgets/Focus.h"

namespace engine {
namespace {

constexpr float pressTime = 0.06f, releaseTime = 0.14f, overshoot = 0.12f;
constexpr float focusRing = 6, focusGap = 4;

}  // namespace

void ButtonFeel::Start() {
    if (!piece) piece = GetNode()->Get<Piece>();
    if (face) facePlace = face->GetLocalPosition();
    if (!piece) return;
    paint = piece->paint;
    sheen = piece->sheen;
    ring = piece->ring;
}

// Grey when it can't be pressed; the outline of the texts goes along.
void ButtonFeel::ApplyPaint(bool grey) {
    isGrey = grey;
    if (!disabledPaint) return;
    const Paint* before = (grey ? paint : disabledPaint).Get();
    if (grey) paint = piece->paint, before = paint.Get();
    piece->paint = grey ? disabledPaint : paint;
    piece->sheen = grey ? 0 : sheen;
    const Paint* after = piece->paint.Get();
    if (!before || !after || !face) return;
    for (Label* l : face->GetAllBelow<Label>(true)) {
        if (l->effectColor == before->outline) l->effectColor = after->outline;
        if (l->color == before->text) l->color = after->text;
    }
}

void ButtonFeel::Step() {
    const auto* button = GetNode()->Get<Button>();
    if (!button || !piece) return;
    const bool canPress = button->GetState() != ButtonColor::State::disabled;
    if (canPress == isGrey) ApplyPaint(!canPress);

    // Down fast, and back with a little swing.
    const bool isDown = button->GetState() == ButtonColor::State::pressed && !isBusy;
    const float step = RealStep();
    sink = isDown ? std::min(sink + step / pressTime, 1.f) : std::max(sink - step / releaseTime, 0.f);
    const float swing = isDown ? 0 : overshoot * std::sin(sink * pi);
    const float most = std::max(piece->side - leftOver, 0.f);
    piece->sunk = std::max(sink - swing, 0.f) * most;
    if (face) face->SetLocalPosition(facePlace - Vec3{0, piece->sunk, 0});

    const bool isOver = button->GetState() == ButtonColor::State::hover;
    const float before = grown;
    grown += ((isOver ? 1 : 0) - grown) * std::min(step * 16, 1.f);
    if (grown < 0.005f && !isOver) grown = 0;
    if (grown != before) {
        const float factor = (1 + grown * (hoverScale - 1)) / (1 + before * (hoverScale - 1));
        GetNode()->SetLocalScale(GetNode()->GetLocalScale() * factor);
    }

    const bool hasFocus = HasFocusRing() && GetFocus() == GetNode();
    if (hasFocus != isFocused) {
        isFocused = hasFocus;
        piece->ring = hasFocus ? focusRing : ring;
        piece->ringGap = hasFocus ? focusGap : 0;
    }
    if (busy && face && busy->IsActiveSelf() != isBusy) busy->SetActive(isBusy), face->SetActive(!isBusy);
}

}  // namespace engine
