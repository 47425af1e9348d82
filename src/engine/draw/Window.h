// Where the game is shown. Open exactly one of these at start-up; the game is then drawn in every frame:
//
//     engine::OpenWindow({.title = "TheZarnik"});   // a window on the player's screen
//     engine::OpenPicture(1280, 720);               // the same picture without a window: for tests and tools
//     engine::OpenNothing(1280, 720);               // a size, and nothing is drawn
//
// All sizes are in pixels.
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "engine/Math.h"
#include "engine/draw/Texture.h"

union SDL_Event;

namespace engine {

struct WindowOptions {
    std::string title;
    int width = 1280, height = 720;
    bool isFullScreen = false;
};

// Each returns false, with one line in the log, if this machine doesn't support it; nothing is open then.
bool OpenWindow(const WindowOptions&);
bool OpenPicture(int width, int height);
void OpenNothing(int width, int height);
void CloseWindow();
// Reconnects to the graphics card after the system has reset it; pictures and models are uploaded again.
void RestoreWindow();
bool IsPictureDrawn();  // false after OpenNothing and while the window is minimised

int GetScreenWidth();
int GetScreenHeight();
void SetScreenSize(int width, int height);  // of the picture
void SetWindowSize(int width, int height);  // the picture follows
void SetWindowTitle(const std::string&);
bool IsFullScreen();
void SetFullScreen(bool);

// The finished picture of the last frame.
std::unique_ptr<Texture> CaptureScreen();

// Receives all system events of the window in the sample phase: pointer, keys, touches, text, focus.
using WindowListener = std::function<void(const SDL_Event&)>;
void AddWindowListener(WindowListener);
// From the window's own units, y downwards, to pixels from the bottom left.
Vec2 ToScreenPoint(float windowX, float windowY);

// 0 low, 1 normal, 2 high; changes the next picture.
int GetQuality();
void SetQuality(int level);

}  // namespace engine
