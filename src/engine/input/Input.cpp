/*
 * Turns a queue of input events into a state that stays the same throughout a frame. PushInput()
 * only queues; SampleInput(), meant to run once a frame, clears what lasted one frame and applies
 * the waiting events in order. It stops early when an event would move the pointer away from a
 * press or release of the same frame, and the rest waits for the next call. The first finger also
 * acts as the primary button, so code for the pointer works with touch as well. The getters read
 * this one shared state.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <bitset>

namespace engine {
namespace {

constexpr std::int32_t noFinger = -1;

struct State {
    // Pushed but not yet applied, and applied by the latest SampleInput().
    std::vector<InputEvent> waiting, now;
    Vec2 pointer, move;
    float wheel = 0;
    // isDown lasts from press to release; the other two last one frame.
    std::array<bool, 3> isDown{}, isPressed{}, isReleased{};
    // keysPressed includes the repeats of a held key, keysStruck only presses of a key that was
    // up.
    std::bitset<std::size_t(Key::count)> keysDown, keysPressed, keysStruck;
    std::vector<Touch> touches;
    std::int32_t firstFinger = noFinger;  // the one that is the primary button
    bool usesFingers = false;
};
State& Get() {
    static auto* state = new State;
    return *state;
}

void Press(State& s, PointerButton b, Vec2 at) {
    s.pointer = at;
    s.isDown[std::size_t(b)] = s.isPressed[std::size_t(b)] = true;
}
void Release(State& s, PointerButton b, Vec2 at) {
    s.pointer = at;
    // A release without a press before it moves the pointer but is not reported.
    if (std::exchange(s.isDown[std::size_t(b)], false)) s.isReleased[std::size_t(b)] = true;
}

Touch* FindTouch(State& s, std::int32_t finger) {
    // A finger that has ended stays listed until the next sample. Skipping it lets the same number
    // start a new touch within one frame.
    for (Touch& t : s.touches)
        if (t.finger == finger && !t.isReleased) return &t;
    return nullptr;
}

void TakeTouch(State& s, const InputEvent& e) {
    s.usesFingers = true;
    Touch* touch = FindTouch(s, e.finger);
    if (e.kind == InputEvent::Kind::touched && !touch) {
        s.touches.push_back({e.finger, e.position, {}, true, false});
        // Only a new touch can become the first finger. When the first one lifts, others already
        // down do not take over.
        if (s.firstFinger == noFinger) {
            s.firstFinger = e.finger;
            Press(s, PointerButton::primary, e.position);
        }
        return;
    }
    if (!touch) return;
    // Adds up all moves of the frame and needs the old position, so it comes before the update:
    // from 10 to 14 and then to 20 gives 4 + 6 = 10.
    touch->move = touch->move + (e.position - touch->position);
    touch->position = e.position;
    touch->isReleased = e.kind == InputEvent::Kind::touchEnded;
    if (e.finger != s.firstFinger) return;
    s.pointer = e.position;
    if (touch->isReleased) {
        s.firstFinger = noFinger;
        Release(s, PointerButton::primary, e.position);
    }
}

void Take(State& s, const InputEvent& e) {
    using Kind = InputEvent::Kind;
    switch (e.kind) {
    case Kind::pointerMoved:
        s.pointer = e.position;
        s.usesFingers = false;
        break;
    case Kind::pointerPressed:
        s.usesFingers = false;
        Press(s, e.button, e.position);
        break;
    case Kind::pointerReleased: Release(s, e.button, e.position); break;
    case Kind::wheel: s.wheel += e.amount; break;
    case Kind::touched:
    case Kind::touchMoved:
    case Kind::touchEnded: TakeTouch(s, e); break;
    case Kind::keyPressed:
        // Must look at keysDown before the next line sets it, or no key would ever count as
        // struck.
        if (!s.keysDown[std::size_t(e.key)]) s.keysStruck.set(std::size_t(e.key));
        s.keysDown.set(std::size_t(e.key));
        s.keysPressed.set(std::size_t(e.key));
        break;
    case Kind::keyReleased: s.keysDown.reset(std::size_t(e.key)); break;
    case Kind::text:
    // These change no state; they reach the game through GetInputEvents().
    case Kind::composing: break;
    }
}

// Moves the pointer away from where it was pressed or released in this frame.
bool LeavesPress(const State& s, const InputEvent& e) {
    using Kind = InputEvent::Kind;
    // A new touch counts as a move when there is no first finger, since it will take the pointer
    // along. After a tap at (10, 10), a second touch at (50, 10) waits a frame, so the release is
    // still seen at (10, 10).
    const bool isMove = e.kind == Kind::pointerMoved || (e.kind == Kind::touchMoved && e.finger == s.firstFinger) ||
                        (e.kind == Kind::touched && s.firstFinger == noFinger);
    return isMove && e.position != s.pointer && std::ranges::count(s.isPressed, true) + std::ranges::count(s.isReleased, true) > 0;
}

}  // namespace

Vec2 GetPointer() { return Get().pointer; }
Vec2 GetPointerMove() { return Get().move; }
bool IsPointerPressed(PointerButton b) { return Get().isPressed[std::size_t(b)]; }
bool IsPointerHeld(PointerButton b) { return Get().isDown[std::size_t(b)]; }
bool IsPointerReleased(PointerButton b) { return Get().isReleased[std::size_t(b)]; }
float GetWheel() { return Get().wheel; }
bool IsPointerHovering() { return !Get().usesFingers; }
const std::vector<Touch>& GetTouches() { return Get().touches; }
bool IsKeyPressed(Key k) { return Get().keysPressed[std::size_t(k)]; }
bool IsKeyStruck(Key k) { return Get().keysStruck[std::size_t(k)]; }
// A key pressed and released within one frame is already up again, but counts as held for that
// frame.
bool IsKeyHeld(Key k) { return Get().keysDown[std::size_t(k)] || Get().keysPressed[std::size_t(k)]; }
const std::vector<InputEvent>& GetInputEvents() { return Get().now; }

void PushInput(InputEvent e) { Get().waiting.push_back(std::move(e)); }

void SampleInput() {
    State& s = Get();
    s.isPressed = s.isReleased = {};
    s.keysPressed.reset();
    s.keysStruck.reset();
    s.wheel = 0;
    // Ended touches were kept for one frame so that their release could be seen.
    std::erase_if(s.touches, [](const Touch& t) { return t.isReleased; });
    for (Touch& t : s.touches) {
        t.move = {};
        t.isPressed = false;
    }
    const Vec2 before = s.pointer;
    auto rest = s.waiting.begin();
    // The flags were cleared above, so the first event is never held back and each call makes
    // progress. Tap, move, tap therefore spreads over two frames.
    for (; rest != s.waiting.end() && !LeavesPress(s, *rest); ++rest) Take(s, *rest);
    // The applied events are moved out before they are erased; those from rest on stay first in
    // the queue.
    s.now.assign(std::move_iterator(s.waiting.begin()), std::move_iterator(rest));
    s.waiting.erase(s.waiting.begin(), rest);
    s.move = s.pointer - before;
}

// Also drops waiting events, and whatever was held is forgotten without being reported as
// released.
void ResetInput() { Get() = {}; }

}  // namespace engine
