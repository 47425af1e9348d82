// The player's input from pointer, wheel, touches and keys. It is constant within a frame.
//
//     if (engine::IsPointerPressed()) from = engine::GetPointer();
//     if (engine::IsKeyPressed(engine::Key::escape)) Close();
//
// The window and tests push InputEvents, which are processed at the start of the next frame.
// A press and release within one frame are both reported; later movements of the pointer are reported in the next one, so that
// a click in a slow frame counts where it was made. The first touch is the primary button.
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
bool IsPointerHovering();  // false once fingers are used: a lifted finger has no position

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
    std::string text{};  // typed, or still being composed in the input method
};
void PushInput(InputEvent);

// All events of this frame, in order: for text entries, which must not lose a letter.
const std::vector<InputEvent>& GetInputEvents();

// Processes the pushed events; the engine calls it in the sample phase. ResetInput() releases all keys and buttons.
void SampleInput();
void ResetInput();

}  // namespace engine
