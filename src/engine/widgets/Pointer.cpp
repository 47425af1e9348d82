/*
 * Turns the pointer's state into calls of the PointerHooks on nodes. RunPointer first finds the
 * node under the pointer, then carries on a drag, ends a press, begins a new one, and last reports
 * hovering and the wheel. The steps share one State, which holds nodes by Ref because a hook may
 * remove them between two steps.
 */
#include "engine/widgets/Pointer.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextEntry.h"
#include "engine/widgets/inside/Pick.h"
#include "engine/widgets/inside/WidgetTree.h"

namespace engine {
namespace {

constexpr float shakyShare = 0.015f;  // of the screen's height: how far the pointer may move during a click
constexpr double doubleClick = 0.3;   // seconds

struct State {
    Ref<Node> hovered, pressed, over;  // over: what the pressed one is dragged over
    Ref<Node> lastPressed;             // until the frame of its release has ended
    // Below zero, so that a press in the first 0.3 seconds isn't taken for a second click.
    double clickedAt = -1;
    std::vector<Ref<Node>> seenAtClick;  // of the interface
    Ref<ScrollView> scroll;
    Vec2 from, last;
    bool isInterface = false, isHoveredInterface = false;
    bool isDragged = false, isDragTaken = false;
};
State& Get() {
    static auto* state = new State;
    return *state;
}

template <class F> void Tell(Node* node, F&& call) {
    if (!node) return;
    // Works on a copy, as a hook may add or remove behaviours of the node. Each one is checked
    // again right before its call.
    std::vector<Ref<Behaviour>> all;
    for (Behaviour* b : node->GetBehaviours()) all.push_back(b);
    for (const Ref<Behaviour>& b : all) {
        auto* hooks = b && b->IsRunning() ? dynamic_cast<PointerHooks*>(b.Get()) : nullptr;
        if (hooks) Guarded(node, [&] { call(*hooks); });
    }
}

bool WantsDrag(const Node* node) {
    for (Behaviour* b : node->GetBehaviours())
        if (const auto* hooks = dynamic_cast<const PointerHooks*>(b); hooks && hooks->KeepsDrag()) return true;
    return false;
}

// Goes by where the press began, not by what is hovered now, so the unit stays the same during a
// drag.
Vec2 ToUnits(Vec2 pixels) {
    const Root* root = Root::Get();
    return Get().isInterface && root ? pixels * root->GetUnitsPerPixel() : pixels;
}

void Hover(const Hit& hit) {
    State& s = Get();
    s.isHoveredInterface = hit.isInterface;
    if (s.hovered == hit.node) return;
    // The new node is stored before the old one is told, so OnLeave already sees it through
    // GetHoveredNode.
    const Ref<Node> left = std::exchange(s.hovered, hit.node);
    Tell(left.Get(), [](PointerHooks& h) { h.OnLeave(); });
    Tell(s.hovered.Get(), [](PointerHooks& h) { h.OnEnter(); });
}

// On a screen 1000 pixels high, more than 15 pixels from the start of the press count as moved.
bool IsMoved() { return (GetPointer() - Get().from).Length() > shakyShare * float(GetScreenHeight()); }

void Press() {
    State& s = Get();
    // The second click of a double click isn't meant for something that the first one has opened.
    const bool isSecondHalf = s.isHoveredInterface && RealTime() < s.clickedAt + doubleClick && !IsMoved() &&
                              std::ranges::find(s.seenAtClick, s.hovered) == s.seenAtClick.end();
    // A dropped second click leaves nothing pressed, so no press, drag or click follows from it.
    // This has to come before from is written, because IsMoved still measures from the press
    // before.
    s.pressed = s.lastPressed = isSecondHalf ? nullptr : s.hovered;
    s.isInterface = s.isHoveredInterface;
    s.from = s.last = GetPointer();
    s.isDragged = s.isDragTaken = false;
    s.over = nullptr;
    // The nearest scroll view above takes part in the drag, unless the pressed node keeps drags
    // for itself.
    s.scroll = s.pressed && s.isInterface && !WantsDrag(s.pressed.Get()) ? s.pressed->GetAbove<ScrollView>() : nullptr;
    if (s.scroll) s.scroll->Press();
    if (TextEntry* typed = TextEntry::Selected(); typed && typed->GetNode() != s.pressed.Get()) typed->Deselect();
    Tell(s.pressed.Get(), [](PointerHooks& h) { h.OnPress(); });
}

void Drag() {
    State& s = Get();
    const Vec2 move = GetPointer() - s.last;
    if (!s.pressed || move == Vec2{}) return;
    s.last = GetPointer();
    const bool begins = !s.isDragged && IsMoved();
    s.isDragged = s.isDragged || begins;
    // A scroll view gets nothing until the pointer has moved far enough, then the whole way at
    // once. With a limit of 15, straight moves of 10 and 8 reach it as a single 18, while OnDrag
    // hears of both.
    const Vec2 units = ToUnits(begins ? GetPointer() - s.from : move);
    if (s.scroll && s.isDragged && s.scroll->Drag(units)) s.isDragTaken = true;
    Tell(s.pressed.Get(), [&](PointerHooks& h) { h.OnDrag(ToUnits(move)); });
    // Each node is reported once on arrival. Empty space clears over, so coming back from there
    // reports the node again.
    if (!s.isDragged || s.hovered == s.pressed || s.over == s.hovered) return;
    s.over = s.hovered;
    Tell(s.over.Get(), [&](PointerHooks& h) { h.OnDragOver(s.pressed.Get()); });
}

Ref<Node> LetGo() {
    State& s = Get();
    // Cleared before the hooks run, so a second call finds nothing to release. lastPressed stays,
    // and GetPressedNode still answers during this frame.
    const Ref<Node> pressed = std::exchange(s.pressed, nullptr);
    if (s.scroll) s.scroll->Release();
    s.scroll = nullptr;
    Tell(pressed.Get(), [](PointerHooks& h) { h.OnRelease(); });
    return pressed;
}

void Release() {
    State& s = Get();
    const Ref<Node> pressed = LetGo();
    if (!pressed) return;
    // Released over the same node it is a click however far the pointer went, unless a scroll view
    // has taken the drag.
    if (pressed == s.hovered && !s.isDragTaken) {
        s.clickedAt = RealTime();
        s.seenAtClick.clear();
        // Noted before OnClick runs, so that what the click opens is missing from the list and
        // Press can tell it apart.
        for (const auto& entry : WidgetTree::Get().GetColliders()) s.seenAtClick.emplace_back(entry.collider->GetNode());
        Tell(pressed.Get(), [](PointerHooks& h) { h.OnClick(); });
    } else if (s.isDragged && s.hovered) {
        Tell(s.hovered.Get(), [&](PointerHooks& h) { h.OnDrop(pressed.Get()); });
    }
    s.isDragged = false;
}

}  // namespace

Node* GetHoveredNode() { return Get().hovered.Get(); }
Node* GetPressedNode() { return Get().lastPressed.Get(); }
bool IsDragged() { return Get().isDragged; }
bool IsPointerOnInterface() { return Get().hovered && Get().isHoveredInterface; }
// Forgets a press without telling its hooks.
void ResetPointer() { Get() = {}; }

void RunPointer() {
    const bool isUsed = IsPointerHeld() || IsPointerPressed() || IsPointerReleased();
    if (isUsed || IsPointerHovering()) Hover(PickAt(GetPointer()));
    if (isUsed) Drag();
    else {  // the window may have lost the pointer during a press
        // Only LetGo, not Release: the node hears OnRelease but gets no click or drop.
        LetGo();
        Get().lastPressed = nullptr;
        Get().isDragged = false;
    }
    // One frame may hold a release and the next press, or a whole click.
    if (IsPointerReleased()) Release();
    // For a whole click in one frame, the Release above finds nothing pressed and returns; then
    // the press begins and, as the pointer is no longer held, ends here.
    if (IsPointerPressed()) {
        Press();
        if (!IsPointerHeld()) Release();
    }
    // Comes after the release, which compares the pressed node with the hovered one and would
    // otherwise never see a click.
    if (!IsPointerHeld() && !IsPointerHovering()) Hover({});
    Tell(GetHoveredNode(), [](PointerHooks& h) { h.OnOver(); });

    if (const float notches = GetWheel(); notches != 0 && GetHoveredNode()) {
        Tell(GetHoveredNode(), [&](PointerHooks& h) { h.OnScroll(notches); });
        // Asks for the hovered node again, since OnScroll may have removed it.
        if (auto* view = IsPointerOnInterface() ? GetHoveredNode()->GetAbove<ScrollView>() : nullptr) view->Wheel(notches);
    }
}

}  // namespace engine
