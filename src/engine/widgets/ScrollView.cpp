/*
 * Moves a node and its panel's clip offset in opposite directions, so that content slides behind a
 * window that stays in place. The pointer calls Press, Drag and Release, or Wheel; these move the
 * content at once or leave a momentum or a spring behind, which StepMotion carries on in each
 * frame. Every movement goes through Move, which also updates the bars, and GetWayInside decides
 * how far the content is out of bounds. Bounds, view and movements are all in the units of the
 * node.
 */
#include "engine/widgets/ScrollView.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/RunningList.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/inside/Bounds.h"

namespace engine {
namespace {

constexpr float slowest = 12;         // units a second; below, it rests
constexpr float outsideDrag = 0.45f;  // a drag beyond the end moves less
// Replaces friction while the content is outside. In a frame of 1/60 s it leaves about 74% of the
// speed, where the default friction leaves 94%.
constexpr float outsideFriction = 18;

}  // namespace

void ScrollView::Wake() {
    if (!GetPanel()) GetNode()->Add<Panel>()->clipping = Panel::Clipping::clip;
}
void ScrollView::Enabled() { RunningList<ScrollView>::Add(this); }
void ScrollView::Disabled() {
    RunningList<ScrollView>::Remove(this);
    // Ends the movement without calling stoppedMoving, so that nothing goes on when the view is
    // enabled again.
    isPressed = isDragging = isSpringing = isMoving = false;
    momentum = {};
}

void ScrollView::Start() {
    for (const bool isX : {true, false}) {
        const Ref<Slider> bar = isX ? horizontalBar : verticalBar;
        if (!bar) continue;
        bar->change.Add(Bound(this, [this, isX, bar](const Cause&) {
            // UpdateBars sets the bars itself, which runs this list; without this check the
            // content would be moved by its own bars.
            if (isFollowedByBars) return;
            const Vec2 value = GetBarValue();
            // The other axis keeps its present value, because SetBarValue sets both.
            SetBarValue(isX ? bar->GetValue() : value.x, isX ? value.y : bar->GetValue());
        }));
    }
    UpdateBars();
}

bool ScrollView::CanMoveHorizontally() const {
    return movement == Movement::horizontal || movement == Movement::both || (movement == Movement::custom && customMovement.x != 0);
}
bool ScrollView::CanMoveVertically() const {
    return movement == Movement::vertical || movement == Movement::both || (movement == Movement::custom && customMovement.y != 0);
}
Vec2 ScrollView::Allow(Vec2 v) const {
    if (movement == Movement::custom) return v * customMovement;
    return {CanMoveHorizontally() ? v.x : 0, CanMoveVertically() ? v.y : 0};
}

Rect ScrollView::GetView() const { return GetNode() && GetPanel() ? GetPanel()->GetView() : Rect{}; }

Rect ScrollView::GetContentBounds() const {
    if (!GetNode()) return {};
    Vec2 low, high;
    bool isFirst = true;
    for (std::size_t i = 0; i < GetNode()->GetChildCount(); ++i) {
        const Node* child = GetNode()->GetChild(i);
        const Rect r = child->IsActiveSelf() ? GetBounds(child, GetNode()) : Rect{};
        // An inactive child has an empty rectangle and is skipped like one without size; a child
        // with only a width or only a height still counts.
        if (r.width <= 0 && r.height <= 0) continue;
        low = isFirst ? Vec2{r.x, r.y} : Vec2{std::min(low.x, r.x), std::min(low.y, r.y)};
        high = isFirst ? Vec2{r.x + r.width, r.y + r.height} : Vec2{std::max(high.x, r.x + r.width), std::max(high.y, r.y + r.height)};
        isFirst = false;
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// How the content has to move to cover the view again, or to lie at its start when it is smaller.
Vec2 ScrollView::GetWayInside(Vec2 moved) const {
    const Rect content = GetContentBounds(), view = GetView();
    const Vec2 pivot = Share(contentPivot);
    const auto way = [](float low, float length, float from, float whole, float share) {
        // Content that fits is aligned by its share: 60 units in a view of 100 with share 1 end up
        // at 40 to 100. Larger content moves only if it leaves a gap: from -250 to 50 it has to
        // move by 50 to reach the end of the view at 100.
        if (length <= whole) return from + (whole - length) * share - low;
        return low > from ? from - low : low + length < from + whole ? from + whole - low - length : 0.f;
    };
    return Allow({way(content.x + moved.x, content.width, view.x, view.width, pivot.x),
                  way(content.y + moved.y, content.height, view.y, view.height, pivot.y)});
}

void ScrollView::Move(Vec2 by) {
    if (by == Vec2{} || !GetNode()) return;
    const Vec3 place = GetNode()->GetLocalPosition();
    GetNode()->SetLocalPosition({place.x + by.x, place.y + by.y, place.z});
    Panel* panel = GetPanel();
    // The opposite shift keeps the clipped area where it is while the content moves below it.
    panel->clipOffset = panel->clipOffset - by;
    UpdateBars();
}
void ScrollView::MoveTo(Vec2 position) { Move(position - GetPosition()); }

bool ScrollView::PullInside(bool atOnce) {
    const Vec2 way = GetWayInside();
    // True means that the content was outside, even if the spring has only just begun; callers
    // then leave Stop to the end of that spring.
    if (way.Length() < 0.1f) return false;
    if (atOnce) Move(way);
    else SpringTo(GetPosition() + way, 13);
    return true;
}

void ScrollView::SpringTo(Vec2 position, float strength, std::function<void()> arrived) {
    springTarget = position;
    springStrength = strength;
    // An earlier callback that is still waiting is replaced without being called.
    springArrived = std::move(arrived);
    momentum = {};
    isSpringing = true;
}

Vec2 ScrollView::GetBarValue() const {
    const Rect content = GetContentBounds(), view = GetView();
    const float restX = content.width - view.width, restY = content.height - view.height;
    // Along y the start is at the top: content from -300 to 0 seen from -200 to -100 gives (0 +
    // 200 - 100) / 200 = 0.5.
    return {restX > 0.5f ? Clamp01((view.x - content.x) / restX) : 0,
            restY > 0.5f ? Clamp01((content.y + content.height - view.y - view.height) / restY) : 0};
}

void ScrollView::SetBarValue(float x, float y) {
    isSpringing = false;
    momentum = {};
    const Rect content = GetContentBounds(), view = GetView();
    if (content.width <= 0 && content.height <= 0) return;
    const float restX = content.width - view.width, restY = content.height - view.height;
    const Vec2 way{restX > 0 ? view.x - (content.x + restX * x) : 0,
                   restY > 0 ? view.y + view.height - (content.y + content.height - restY * y) : 0};
    Move(Allow(way));
    // Brings values outside 0 to 1 back to the end, and aligns content that fits.
    PullInside(true);
    UpdateBars();
}

void ScrollView::ScrollToStart() {
    const Vec2 start = Share(contentPivot);
    // Share counts from the bottom and bars from the top, so TopLeft (0, 1) becomes bar value (0,
    // 0).
    SetBarValue(start.x, 1 - start.y);
}

void ScrollView::UpdateBars() {
    if ((!horizontalBar && !verticalBar) || isFollowedByBars) return;
    // Set during the whole update, because setting a bar's value runs its change list.
    isFollowedByBars = true;
    const Rect content = GetContentBounds(), view = GetView();
    const Vec2 value = GetBarValue();
    const auto show = [&](const Ref<Slider>& bar, float v, float seen, float whole) {
        if (!bar) return;
        bar->SetSize(whole > 0 ? seen / whole : 1);
        bar->SetValue(v);
        const bool isNeeded = whole > seen + 0.5f;
        // With whenDragging, a bar shows only while the content is moving and doesn't fit.
        bar->SetAlpha(showBars == ShowCondition::always || (isNeeded && (showBars == ShowCondition::onlyIfNeeded || isMoving)) ? 1 : 0);
    };
    show(horizontalBar, value.x, view.width, content.width);
    show(verticalBar, value.y, view.height, content.height);
    isFollowedByBars = false;
}

void ScrollView::BringIntoView(const Widget& w) {
    const Vec3 a = GetNode()->ToLocal(w.GetPoint(Side::BottomLeft)), b = GetNode()->ToLocal(w.GetPoint(Side::TopRight));
    const Rect view = GetView();
    // If the widget is larger than the view, its left or bottom end wins, because that end is
    // tested first.
    const auto way = [](float low, float high, float from, float to) { return low < from ? from - low : high > to ? to - high : 0.f; };
    const Vec2 by = Allow({way(a.x, b.x, view.x, view.x + view.width), way(a.y, b.y, view.y, view.y + view.height)});
    if (by != Vec2{}) SpringTo(GetPosition() + by, 13);
}

void ScrollView::Press() {
    isPressed = true;
    isSpringing = false;
    momentum = dragged = {};
}

bool ScrollView::Drag(Vec2 units) {
    const Rect content = GetContentBounds(), view = GetView();
    const bool fits =
        (!CanMoveHorizontally() || content.width <= view.width + 0.5f) && (!CanMoveVertically() || content.height <= view.height + 0.5f);
    const Vec2 by = Allow(units);
    // A drag that has been taken stays taken, even when this step can't move anything.
    if (!isPressed || by == Vec2{} || (fits && staysWhenFitting)) return isDragging;
    if (!isDragging) {
        isDragging = isMoving = true;
        if (dragStarted) dragStarted();
    }
    Vec2 moved = by;
    if (dragEffect == DragEffect::momentumAndSpring) {
        // Only content that is outside already is held back: a list may add rows while it moves.
        const Vec2 out = GetWayInside();
        moved = {out.x ? by.x * outsideDrag : by.x, out.y ? by.y * outsideDrag : by.y};
    } else {
        // Without a spring the step is cut so that it ends at the edge.
        moved = by + GetWayInside(by);
    }
    Move(moved);
    // Adds up what was really moved, since StepMotion derives the speed from it once a frame.
    dragged = dragged + moved;
    return true;
}

void ScrollView::Release() {
    isPressed = false;
    if (!std::exchange(isDragging, false)) return;
    if (dragEffect == DragEffect::none) momentum = {};
    // Momentum divided by friction is the distance it would still cover: 700 units a second at 3.5
    // give 200 units.
    if (auto* center = GetNode()->GetBelow<CenterOnChild>(); center && center->IsEnabled()) center->Recenter(momentum * (1 / friction));
    else if (momentum.Length() < slowest && !PullInside(false)) Stop();
}

void ScrollView::Wheel(float notches) {
    const Rect view = GetView();
    const Vec2 by = CanMoveVertically() ? Vec2{0, -notches * view.height * wheelFactor} : Vec2{notches * view.width * wheelFactor, 0};
    // Starting from the target of a running spring lets quick notches add up instead of restarting
    // at the current place.
    const Vec2 from = isSpringing ? springTarget : GetPosition();
    const Vec2 total = from + by - GetPosition();
    isMoving = true;
    SpringTo(GetPosition() + total + GetWayInside(total), 14);
}

void ScrollView::Stop() {
    // Only a drag or the wheel sets isMoving, so stoppedMoving is called once for each such
    // movement and not after other springs. The flag is cleared before UpdateBars so that
    // whenDragging bars disappear.
    if (!std::exchange(isMoving, false)) return;
    UpdateBars();
    if (stoppedMoving) stoppedMoving();
}

void ScrollView::StepMotion(float seconds) {
    if (std::exchange(hasNewContent, false)) UpdateBars();
    if (seconds <= 0) return;
    if (isPressed) {
        const Vec2 speed = std::exchange(dragged, {}) * (1 / seconds);
        // Smooths the speed over several frames: at 1/60 s, 30% of the difference is taken over.
        // Holding still before the release lets the momentum fade.
        momentum = momentum + (speed - momentum) * std::min(seconds * 18, 1.f);
        return;
    }
    if (isSpringing) {
        const Vec2 rest = springTarget - GetPosition();
        const bool hasArrived = rest.Length() < 0.5f;
        // The exponential share makes the spring equally fast at any frame rate; strength 8 covers
        // about 12% of the rest in 1/60 s.
        Move(hasArrived ? rest : rest * (1 - std::exp(-springStrength * seconds)));
        if (!hasArrived) return;
        isSpringing = false;
        // The callback is taken out and isSpringing cleared first, so that it can start another
        // spring.
        if (const auto arrived = std::exchange(springArrived, {})) arrived();
        Stop();
        return;
    }
    if (momentum == Vec2{}) return;
    const Vec2 out = GetWayInside();
    Move(momentum * seconds);
    if (momentumMoved) momentumMoved();
    momentum = momentum * std::exp(-(out.Length() > 0.5f ? outsideFriction : friction) * seconds);
    // Without the spring effect, the movement ends at the edge.
    if (dragEffect != DragEffect::momentumAndSpring && PullInside(true)) momentum = {};
    if (momentum.Length() >= slowest) return;
    momentum = {};
    if (!PullInside(false)) Stop();
}

void RunScrollViews() {
    // A copy, because callbacks during the step can enable or disable views and so change the
    // list.
    const auto views = RunningList<ScrollView>::Get();
    for (ScrollView* v : views)
        if (v->IsAlive() && v->IsRunning()) Guarded(v->GetNode(), [v] { v->StepMotion(RealStep()); });
}

}  // namespace engine
