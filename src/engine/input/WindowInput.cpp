/*
 * Translates SDL events into InputEvents. Once StartWindowInput() has registered it as a window
 * listener, Translate() sorts each event by its type, brings positions into pixels from the bottom
 * left and hands the result to PushInput(); ToKey() and ToButton() map SDL's codes. Changes of
 * focus and of fore- and background go to TellFocus() and TellPause() instead. StartTyping() and
 * StopTyping() work the other way and tell SDL when and where text is entered.
 */
#include "engine/input/WindowInput.h"

#include <SDL.h>

#include "engine/Frame.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

// Ranges are mapped by offset: SDLK_c is SDLK_a + 2 and becomes Key::a + 2, which is Key::c. So
// the letters, digits and function keys of Key must each stay together and in this order.
Key ToKey(const SDL_Keysym& pressed) {
    const SDL_Keycode code = pressed.sym;
    if (code >= SDLK_a && code <= SDLK_z) return Key(int(Key::a) + code - SDLK_a);
    // Thai layouts have no Latin letters: shortcuts use the keys at the same positions as on other layouts.
    if (code > 0x7F && pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
        return Key(int(Key::a) + pressed.scancode - SDL_SCANCODE_A);
    if (code >= SDLK_0 && code <= SDLK_9) return Key(int(Key::number0) + code - SDLK_0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::f1) + code - SDLK_F1);
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::escape;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::enter;
    case SDLK_SPACE: return Key::space;
    case SDLK_TAB: return Key::tab;
    case SDLK_BACKSPACE: return Key::backspace;
    case SDLK_DELETE: return Key::remove;
    case SDLK_LEFT: return Key::left;
    case SDLK_RIGHT: return Key::right;
    case SDLK_UP: return Key::up;
    case SDLK_DOWN: return Key::down;
    case SDLK_HOME: return Key::home;
    case SDLK_END: return Key::end;
    case SDLK_PAGEUP: return Key::pageUp;
    case SDLK_PAGEDOWN: return Key::pageDown;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT: return Key::shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
    // The Windows or Command key counts as control, so that shortcuts work with either.
    case SDLK_LGUI:
    case SDLK_RGUI: return Key::control;
    case SDLK_LALT:
    case SDLK_RALT: return Key::alt;
    case SDLK_MINUS: return Key::minus;
    case SDLK_EQUALS: return Key::equals;
    case SDLK_BACKQUOTE: return Key::grave;
    // Translate() drops the keys that end up here.
    default: return Key::none;
    }
}

PointerButton ToButton(Uint8 button) {
    return button == SDL_BUTTON_RIGHT    ? PointerButton::secondary
           : button == SDL_BUTTON_MIDDLE ? PointerButton::middle
                                         : PointerButton::primary;
}

void Translate(const SDL_Event& e) {
    using Kind = InputEvent::Kind;
    switch (e.type) {
    case SDL_MOUSEMOTION:
        // SDL also reports touches as a simulated mouse; they arrive as finger events below and
        // would count twice.
        if (e.motion.which != SDL_TOUCH_MOUSEID)
            PushInput({.kind = Kind::pointerMoved, .position = ToScreenPoint(float(e.motion.x), float(e.motion.y))});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (e.button.which == SDL_TOUCH_MOUSEID || e.button.button > SDL_BUTTON_RIGHT) break;  // side buttons are ignored
        PushInput({.kind = e.type == SDL_MOUSEBUTTONDOWN ? Kind::pointerPressed : Kind::pointerReleased,
                   .position = ToScreenPoint(float(e.button.x), float(e.button.y)),
                   .button = ToButton(e.button.button)});
        break;
    case SDL_MOUSEWHEEL: PushInput({.kind = Kind::wheel, .amount = e.wheel.preciseY}); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        const Kind kind = e.type == SDL_FINGERDOWN ? Kind::touched : e.type == SDL_FINGERUP ? Kind::touchEnded : Kind::touchMoved;
        // SDL gives finger positions as shares of the window from the top left: y = 0.25 on a
        // screen 1000 pixels high becomes 750 from the bottom. The mask fits SDL's 64-bit finger
        // id into a 32-bit number that is not negative.
        PushInput({.kind = kind,
                   .position = {e.tfinger.x * float(GetScreenWidth()), (1 - e.tfinger.y) * float(GetScreenHeight())},
                   .finger = std::int32_t(e.tfinger.fingerId & 0x7FFFFFFF)});
        break;
    }
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (const Key key = ToKey(e.key.keysym); key != Key::none)
            PushInput({.kind = e.type == SDL_KEYDOWN ? Kind::keyPressed : Kind::keyReleased, .key = key});
        break;
    case SDL_TEXTINPUT: PushInput({.kind = Kind::text, .text = e.text.text}); break;
    case SDL_TEXTEDITING: PushInput({.kind = Kind::composing, .text = e.edit.text}); break;
    case SDL_WINDOWEVENT:
        if (e.window.event == SDL_WINDOWEVENT_FOCUS_LOST) ResetInput();  // releases go to other windows from here on
        if (e.window.event == SDL_WINDOWEVENT_FOCUS_LOST || e.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
            TellFocus(e.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
        break;
    case SDL_APP_DIDENTERBACKGROUND:
    case SDL_APP_WILLENTERFOREGROUND: TellPause(e.type == SDL_APP_DIDENTERBACKGROUND); break;
    default: break;
    }
}

}  // namespace

void StartWindowInput() { AddWindowListener(Translate); }

void StartTyping(Rect r) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    // If one window unit has 2 pixels, units is 0.5. The lower bound avoids a division by zero.
    const float units = 1 / std::max(ToScreenPoint(1, 0).x, 1e-3f);  // of the window, for each pixel
    // SDL wants the top edge, counted from above: y 100 and height 40 on a screen of 800 pixels
    // give 660, or 330 at 0.5 units per pixel.
    const SDL_Rect place{int(r.x * units), int((float(GetScreenHeight()) - r.y - r.height) * units), int(r.width * units),
                         int(r.height * units)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}
void StopTyping() {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

}  // namespace engine
