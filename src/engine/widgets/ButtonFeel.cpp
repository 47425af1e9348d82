/*
 * Animates a piece from the state of the button on its node. Wake finds the piece and remembers
 * its sheen; after that each Step reads the button's state and updates grey look, ink, sinking,
 * growth, focus ring and busy sign, in this order. Values that are replaced for a while, such as
 * paint and ring, are kept here and put back.
 */
#include "engine/widgets/ButtonFeel.h"

#include "engine/Time.h"
#include "engine/widgets/inside/Focus.h"

namespace engine {
namespace {

constexpr float pressTime = 0.06f, releaseTime = 0.14f, overshoot = 0.12f;
constexpr float leftOver = 4;  // of the side, when fully pressed
constexpr float focusRing = 6, focusGap = 4, dimmedAlpha = 0.5f;

}  // namespace

void ButtonFeel::Wake() {
    if (!piece) piece = GetNode()->Get<Piece>();
    if (!piece) return;
    sheen = piece->sheen;
    Ink();
    PlaceFace();
}

void ButtonFeel::Ink() {
    const Paint* now = piece->paint.Get();
    // Compares only which paint it is, so colours that other code gives to the inked widgets last
    // until the paint changes.
    if (now == inkedWith) return;
    inkedWith = now;
    if (!now) return;
    for (const Ref<Widget>& w : inked) {
        if (!w) continue;
        // Alpha stays, since SetGrey uses it to dim widgets.
        w->color = {now->text.r, now->text.g, now->text.b, w->color.a};
        auto* label = dynamic_cast<Label*>(w.Get());
        if (!label) continue;
        label->effect = now->outline.a > 0 ? Label::Effect::outline : Label::Effect::none;
        label->effectColor = now->outline;
    }
}

void ButtonFeel::SetGrey(bool grey) {
    isGrey = grey;
    if (disabledPaint) {
        // Saved when turning grey, because the next line replaces it; turning back needs it.
        if (grey) paint = piece->paint;
        piece->paint = grey ? disabledPaint : paint;
    }
    piece->sheen = grey ? 0 : sheen;
    for (const Ref<Widget>& w : dimmed)
        if (w) w->color.a = grey ? dimmedAlpha : 1;
}

void ButtonFeel::PlaceFace() {
    if (!face) return;
    const auto down = std::int32_t(std::lround(piece->sunk));
    // Keeps the target that the edge already has.
    const auto hold = [](Edge& e, float side, std::int32_t by) { e.Hold(e.target.Get(), side, by); };
    hold(face->left, 0, 0);
    hold(face->right, 1, 0);
    // Both edges go down by the same amount, so the face keeps its height: with a side of 13 and
    // sunk at 5, the bottom is held at 8 and the top at -5.
    hold(face->bottom, 0, std::int32_t(piece->side) - down);
    hold(face->top, 1, -down);
}

// Other code may scale the node, too: a scale written since the last step becomes its normal size.
void ButtonFeel::Grow(bool isOver, float step) {
    if (!isOver && grown == 0) return;
    // Covers a share of the remaining way, a quarter in 1/64 of a second; the limit of 1 keeps
    // long steps from overshooting.
    grown += ((isOver ? 1.f : 0.f) - grown) * std::min(step * 16, 1.f);
    // The approach alone would never quite end; at 0 the scale is left alone from the next step
    // on.
    if (grown < 0.005f && !isOver) grown = 0;
    const Vec3 now = GetNode()->GetLocalScale();
    if (now != shownScale) ownScale = now;
    shownScale = ownScale * (1 + grown * (hoverScale - 1));
    GetNode()->SetLocalScale(shownScale);
}

void ButtonFeel::Step() {
    const auto* button = GetNode()->Get<Button>();
    if (!button || !piece) return;
    const auto state = button->GetState();
    // Before Ink, so that the captions take the colours of the new paint in the same step.
    if ((state == ButtonColor::State::disabled) != isGrey) SetGrey(!isGrey);
    Ink();

    // Down fast, and back with a little swing.
    const bool isDown = state == ButtonColor::State::pressed && !button->isBusy;
    const float step = RealStep();
    sink = isDown ? std::min(sink + step / pressTime, 1.f) : std::max(sink - step / releaseTime, 0.f);
    // Zero at both ends, so letting go of a full press doesn't jump. Halfway back, 0.5 - 0.12
    // leaves 0.38, which is 3.4 units for a side of 13.
    const float swing = isDown ? 0 : overshoot * std::sin(sink * pi);
    // A piece whose side is 4 or less doesn't sink.
    piece->sunk = std::max(sink - swing, 0.f) * std::max(piece->side - leftOver, 0.f);
    PlaceFace();

    Grow(state == ButtonColor::State::hover, step);

    const bool hasFocus = HasFocusRing() && GetFocus() == GetNode();
    if (hasFocus != isFocused) {
        isFocused = hasFocus;
        if (hasFocus) {
            // The piece's own ring is kept here until the focus leaves.
            ring = std::exchange(piece->ring, focusRing);
            ringGap = piece->ringGap;
        } else if (piece->ring == focusRing) {  // else it was selected or deselected meanwhile
            piece->ring = ring;
        }
        piece->ringGap = hasFocus ? focusGap : ringGap;
        const Paint* now = piece->paint.Get();
        if (hasFocus) ringColor = piece->ringColor;
        piece->ringColor = hasFocus && now && now->face == ringColor ? Color{} : ringColor;  // visible beside its own colour, too
    }
    // Acts only when the sign and isBusy disagree, and then switches sign and face in opposite
    // ways.
    if (busy && face && busy->IsActiveSelf() != button->isBusy) {
        busy->SetActive(button->isBusy);
        face->GetNode()->SetActive(!button->isBusy);
    }
}

}  // namespace engine
