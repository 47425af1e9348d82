/*
 * Turns the keys of one frame into a moved focus, a pressed widget or a changed slider. All of it
 * works on one shared state: the focused node and whether its ring shows. Each move collects the
 * candidates anew from the colliders of the widget tree and keeps those that picking at their
 * middle would reach, so it needs a root with a camera. While an uncovered text entry is selected,
 * it gets the events and the other keys do nothing. A pointer press clears the focus before the
 * keys are looked at.
 */
#include "engine/widgets/inside/Focus.h"

#include "engine/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextEntry.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/inside/Pick.h"
#include "engine/widgets/inside/WidgetTree.h"

namespace engine {
namespace {

constexpr float sliderStep = 0.05f;

struct FocusState {
    Ref<Node> focus;
    bool isShown = false;
};
FocusState& Focused() {
    // Made at first use and never deleted, so no destructor runs for it at exit.
    static auto* state = new FocusState;
    return *state;
}

// The first kind found decides alone: a node with a disabled button isn't asked for its other
// widgets.
bool TakesKeys(const Node* n) {
    if (const auto* b = n->Get<Button>()) return b->isEnabled;
    if (const auto* t = n->Get<Toggle>()) return t->isEnabled;
    if (const auto* s = n->Get<Slider>()) return s->isEnabled;
    const auto* e = n->Get<TextEntry>();
    return e && e->isEnabled;
}

Vec3 GetMiddle(const Node* n) {
    const auto* w = n->Get<Widget>();
    return w ? w->GetPoint(Side::Center) : n->GetPosition();
}

// Whether a pointer could press it, if need be after scrolling there.
bool IsReachable(const Node* n, const Panel& panel, const Camera& camera) {
    Vec3 at = GetMiddle(n);
    // If its middle is out of sight in the panel, the middle of the scroll view around it is
    // tested instead.
    const auto* view = panel.IsVisibleAt(at) ? nullptr : n->GetAbove<ScrollView>();
    if (view) {
        const Rect r = view->GetPanel()->GetView();
        at = view->GetNode()->ToWorld({r.x + r.width / 2, r.y + r.height / 2, 0});
    }
    const Vec3 pixel = camera.ToScreen(at);
    const Hit hit = PickAt({pixel.x, pixel.y});
    // For a scroll view it is enough that nothing is hit there or something inside the view; a hit
    // elsewhere means that the view itself is covered.
    return hit.node.Get() == n || (view && (!hit.node || hit.node->IsBelow(view->GetNode())));
}

// Whether something in front of it covers it and gets the keys instead.
bool IsCovered(const Node* n) {
    const Root* root = Root::Get();
    if (!root || !root->camera) return false;
    WidgetTree::Get().Update();
    const auto& colliders = WidgetTree::Get().GetColliders();
    const auto find = [&](const Node* of) {
        return std::ranges::find_if(colliders, [of](const auto& entry) { return entry.collider->GetNode() == of; });
    };
    const auto own = find(n);
    // Without a collider there is nothing to compare, and what can be reached isn't covered.
    if (own == colliders.end() || IsReachable(n, *own->panel, *root->camera)) return false;
    const Vec3 pixel = root->camera->ToScreen(GetMiddle(n));
    const auto over = find(PickAt({pixel.x, pixel.y}).node.Get());
    // Not being reachable isn't enough, as the node may just be off the screen. What was hit must
    // also have a later place than its own.
    return over != colliders.end() && over->GetPlace() > own->GetPlace();
}

struct Candidate {
    Node* node;
    Vec2 place;  // in units of the interface
};

std::vector<Candidate> GetCandidates() {
    std::vector<Candidate> found;
    const Root* root = Root::Get();
    if (!root || !root->camera) return found;
    WidgetTree::Get().Update();
    // This is a copy, so the loop doesn't depend on the tree's list staying as it is while PickAt
    // runs.
    const auto colliders = WidgetTree::Get().GetColliders();
    for (const auto& entry : colliders) {
        Node* n = entry.collider->GetNode();
        if (!TakesKeys(n) || !entry.panel->IsSeenBy(*root->camera) || !IsReachable(n, *entry.panel, *root->camera)) continue;
        // Places from different panels become comparable in the space of the root, where MoveFocus
        // measures distances.
        const Vec3 at = root->GetNode()->ToLocal(GetMiddle(n));
        found.push_back({n, {at.x, at.y}});
    }
    return found;
}

void MoveFocus(Vec2 way) {
    const auto candidates = GetCandidates();
    const auto now = std::find_if(candidates.begin(), candidates.end(), [](const Candidate& c) { return c.node == Focused().focus.Get(); });
    if (candidates.empty()) return;
    if (now == candidates.end()) {  // begin at the top left
        const auto first = std::min_element(candidates.begin(), candidates.end(), [](const Candidate& a, const Candidate& b) {
            // Height counts double: (0, 100) gives -200, (150, 100) gives -50 and (0, 0) gives 0,
            // so the first of these wins.
            return a.place.x - 2 * a.place.y < b.place.x - 2 * b.place.y;
        });
        return SetFocus(first->node);
    }
    const Candidate* best = nullptr;
    float least = 0;
    for (const Candidate& c : candidates) {
        const Vec2 to = c.place - now->place;
        // Going right, a candidate at (100, 20) costs 100 + 2.5 * 20 = 150. One at (40, 50) is
        // nearer but costs 165, so the straighter way wins.
        const float along = to.x * way.x + to.y * way.y, across = std::abs(to.x * way.y) + std::abs(to.y * way.x);
        // Drops the focused node itself, whatever lies behind it and what is too far to the side.
        if (along < 1 || across > along * 4) continue;
        if (const float cost = along + 2.5f * across; !best || cost < least) {
            best = &c;
            least = cost;
        }
    }
    if (best) SetFocus(best->node);
}

void MoveToNext(bool isBack) {
    const auto candidates = GetCandidates();
    if (candidates.empty()) return;
    const auto now = std::find_if(candidates.begin(), candidates.end(), [](const Candidate& c) { return c.node == Focused().focus.Get(); });
    const std::size_t count = candidates.size(), at = std::size_t(now - candidates.begin());
    // Going back is count - 1 steps forward, which avoids a negative index: from 0 of 5 it leads
    // to 4. Without a focus among the candidates, both ways begin at the first.
    SetFocus(candidates[now == candidates.end() ? 0 : (at + (isBack ? count - 1 : 1)) % count].node);
}

void PressFocused() {
    Node* n = Focused().focus.Get();
    if (!n) return;
    // A slider has no case here, so enter and space do nothing to it; it answers to the arrows in
    // MoveSlider.
    if (auto* b = n->Get<Button>()) b->Click();
    else if (auto* t = n->Get<Toggle>()) t->OnClick();
    else if (auto* e = n->Get<TextEntry>()) e->Select();
}

// False leaves the key to MoveFocus. That includes arrows across the slider's direction, so the
// focus can still leave it that way.
bool MoveSlider(Key key) {
    auto* slider = Focused().focus ? Focused().focus->Get<Slider>() : nullptr;
    if (!slider || IsCovered(slider->GetNode())) return false;
    const bool isAcross = slider->direction == Slider::Direction::right || slider->direction == Slider::Direction::left;
    if (isAcross != (key == Key::left || key == Key::right)) return false;
    // A slider with 5 steps moves by 1/4, from one step to the next; one with fewer than two moves
    // by sliderStep.
    const float step = slider->steps > 1 ? 1 / float(slider->steps - 1) : sliderStep;
    // The key that points the slider's own way raises the value, so on a slider that grows to the
    // left it is the left arrow.
    const bool isUp = key == (slider->direction == Slider::Direction::left    ? Key::left
                              : slider->direction == Slider::Direction::right ? Key::right
                              : slider->direction == Slider::Direction::up    ? Key::up
                                                                              : Key::down);
    slider->SetValue(slider->GetValue() + (isUp ? step : -step));
    // Each key press counts as a finished drag. The value is read back from the slider, as it may
    // differ from the one that was asked for.
    slider->released.Run({.node = slider->GetNode(), .number = double(slider->GetValue())});
    return true;
}

// Presses the button with this key, unless something covers it; of several, the one on top.
bool PressByKey(Key Button::*kind) {
    const Root* root = Root::Get();
    if (!root || !root->camera) return false;
    WidgetTree::Get().Update();
    Button* top = nullptr;
    std::array<std::int32_t, 3> topPlace{};
    for (const auto& entry : WidgetTree::Get().GetColliders()) {
        auto* b = entry.collider->GetNode()->Get<Button>();
        // The picking in IsReachable comes last, so it is done only for buttons that pass the
        // simpler tests. Of two with equal places, the later one wins.
        if (!b || b->*kind == Key::none || !b->isEnabled || !IsKeyStruck(b->*kind) || (top && entry.GetPlace() < topPlace) ||
            !IsReachable(b->GetNode(), *entry.panel, *root->camera))
            continue;
        top = b;
        topPlace = entry.GetPlace();
    }
    // The click waits until the loop has ended, so that what it sets off can't change the list
    // being walked.
    if (top) top->Click();
    return top;
}

// One frame may contain letters, Tab and more letters: each goes into the entry that was selected when it was typed.
void RunTyping() {
    FocusState& s = Focused();
    // The events are copied, so that what an entry does with one of them can't disturb the loop.
    for (const InputEvent& e : std::vector(GetInputEvents())) {
        TextEntry* entry = TextEntry::Selected();
        // Tab with alt held isn't navigation and goes to the entry like other events.
        if (e.kind != InputEvent::Kind::keyPressed || e.key != Key::tab || IsKeyHeld(Key::alt)) {
            if (entry) entry->Take(e);
            continue;
        }
        if (entry) {
            // The focus goes to the entry being left, so that MoveToNext counts from there.
            s.focus = entry->GetNode();
            entry->Deselect();
        }
        s.isShown = true;
        MoveToNext(IsKeyHeld(Key::shift));
        // An entry that is reached is selected at once, so the next letters of this frame land in
        // it. Other widgets are only focused.
        if (s.focus && s.focus->Get<TextEntry>()) PressFocused();
    }
}

}  // namespace

Node* GetFocus() { return Focused().focus.Get(); }
bool HasFocusRing() { return Focused().isShown; }
// Null clears the focus. A node inside a scroll view is also scrolled into sight, provided that it
// has a widget.
void SetFocus(Node* n) {
    Focused().focus = n;
    auto* view = n ? n->GetAbove<ScrollView>() : nullptr;
    if (const auto* w = n ? n->Get<Widget>() : nullptr; view && w) view->BringIntoView(*w);
}

void RunFocus() {
    FocusState& s = Focused();
    if (IsPointerPressed()) {
        s.isShown = false;
        s.focus = nullptr;
    }
    // A covered entry stays selected but no longer holds the keys, so whatever lies over it can be
    // used.
    if (const TextEntry* entry = TextEntry::Selected(); entry && !IsCovered(entry->GetNode())) return RunTyping();
    if (IsKeyHeld(Key::alt)) return;  // meant for the desktop
    if (IsKeyPressed(Key::tab)) {
        s.isShown = true;
        return MoveToNext(IsKeyHeld(Key::shift));
    }
    constexpr std::pair<Key, Vec2> ways[] = {{Key::left, {-1, 0}}, {Key::right, {1, 0}}, {Key::up, {0, 1}}, {Key::down, {0, -1}}};
    for (const auto& [key, way] : ways) {
        if (!IsKeyPressed(key) || areArrowsTaken()) continue;
        // An arrow changes a slider only if the ring was already visible. The first arrow shows
        // the ring and moves the focus instead.
        const bool wasShown = std::exchange(s.isShown, true);
        if (!(wasShown && MoveSlider(key))) MoveFocus(way);
    }
    const bool isFocusedPress = s.isShown && s.focus && s.focus->IsActive() && (IsKeyStruck(Key::enter) || IsKeyStruck(Key::space)) &&
                                !IsCovered(s.focus.Get());
    // The focused widget goes first, so one enter can't also press a button that has enter as its
    // key. Spare keys are tried only if no button was pressed by its main key.
    if (isFocusedPress) PressFocused();
    else if (!PressByKey(&Button::key)) PressByKey(&Button::spareKey);
}

}  // namespace engine
