// What the player does with pointer, wheel, touches and keys. It stands still within a frame.
//
//     if (engine::IsPointerPressed()) from = engine::GetPointer();
//     if (engine::IsKeyPressed(engine::Key::escape)) Close();
//
// The window pushes what happens as InputEvents, and so do tests; both are taken in at the start of the next frame.
// A press and release within one frame are both seen; where the pointer goes after them is told in the next one, so that a click
// in a slow frame counts where it was made. The first touch is the primary button.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"
#include "engine/Math.h"

namespace engine {

ENUM(PointerButton, primary, secondary, middle)
ENUM(Key, none, escape, enter, space, tab, backspace, remove, left, right, up, down, home, end, pageUp, pageDown, shift, control, alt, a, b,
     c, d, e, f, g, h, i, j, k, l, m, n, o, p, q, r, s, t, u, v, w, x, y, z, number0, number1, number2, number3, number4, number5, number6,
     number7, number8, number9, f1, f2, f3, f4, f5, f6, f7, f8, f9, f10, f11, f12, minus, equals, grave, count)

// The pointer in pixels from the bottom left, with its primary, secondary and middle button.
Vec2 GetPointer();
Vec2 GetPointerMove();  // since the last frame
bool IsPointerPressed(PointerButton = PointerButton::primary);   // went down in this frame
bool IsPointerHeld(PointerButton = PointerButton::primary);      // is down now
bool IsPointerReleased(PointerButton = PointerButton::primary);  // went up in this frame
float GetWheel();  // notches, up is positive
bool IsPointerHovering();  // false once fingers are used: a touch has no place while it is up

struct Touch {
    std::int32_t finger = 0;
    Vec2 position, move;  // move: since the last frame
    bool isPressed = false, isReleased = false;  // in this frame
};
const std::vector<Touch>& GetTouches();

bool IsKeyPressed(Key);  // in this frame; a key that is held repeats like in a text
bool IsKeyStruck(Key);  // the same without the repeats, for what must happen once
bool IsKeyHeld(Key);

struct InputEvent {
    enum class Kind : std::uint8_t {
        pointerMoved,
        pointerPressed,
        pointerReleased,
        wheel,
        touched,
        touchMoved,
        touchEnded,
        keyPressed,
        keyReleased,
        text,
        composing
    };
    Kind kind;
    Vec2 position{};
    PointerButton button{};
    std::int32_t finger = 0;
    float amount = 0;
    Key key{};
    std::string text{};  // typed, or for now in the input method and not yet decided
};
void PushInput(InputEvent);

// All of this frame, in order: for those who must not lose a letter.
const std::vector<InputEvent>& GetInputEvents();

// Takes in what was pushed; the engine calls it in the sample phase. ResetInput() lets go of everything.
void SampleInput();
void ResetInput();

}  // namespace engine
