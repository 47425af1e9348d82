/*
 * Opens and closes the place the game is drawn to, and keeps the picture's size and quality. The
 * three Open functions first close what was open; OpenWindow() and OpenPicture() then get a
 * painter through Connect(), while OpenNothing() goes without. Start() hooks ReadEvents() into the
 * frame, which follows changes of the window's size and passes events to the listeners. All of it
 * shares one Screen, whose window is null except after OpenWindow().
 */
#include "engine/draw/Window.h"

#include <SDL.h>

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/draw/Drawing.h"
#include "engine/draw/gl/Painter.h"

namespace engine {
namespace {

struct Screen {
    SDL_Window* window = nullptr;
    int width = 1280, height = 720, quality = 1;
    std::vector<WindowListener> listeners;
};
Screen& TheScreen() {
    static Screen screen;
    return screen;
}

void FitToWindow() {
    Screen& screen = TheScreen();
    int width = 0, height = 0;
    // The size in real pixels, which on dense displays is larger than the window's size in its own
    // units.
    SDL_GL_GetDrawableSize(screen.window, &width, &height);
    if (width > 0 && height > 0) SetScreenSize(width, height);  // a minimised window has no size; keep the last
}

void ReadEvents() {
    Screen& screen = TheScreen();
    if (!screen.window) return;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_QUIT) Quit();
        // Before the listeners, so that they already see the new size.
        if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) FitToWindow();
        for (std::size_t i = 0; i < screen.listeners.size(); ++i) screen.listeners[i](event);
    }
}

void Start() {
    // The static runs its initialiser once, so opening another window doesn't add ReadEvents() a
    // second time.
    static const bool isStarted = [] {
        AddFrameWork(Phase::sample, ReadEvents, -100);
        return true;
    }();
    (void)isStarted;
    StartDrawing();
}

bool Connect() {
    std::string why;
    SDL_Window* window = TheScreen().window;
    // Without a window the context is made for drawing off the screen. On failure `why` goes to
    // the log and no painter is set.
    auto context = window ? gl::Context::ForWindow(window, why) : gl::Context::WithoutWindow(why);
    if (!context) {
        LogError("the game cannot be drawn here: " + why);
        return false;
    }
    SetPainter(std::make_unique<gl::Painter>(std::move(context)));
    return true;
}

// The edges of a window larger than the screen would be out of reach.
void FitIntoScreen(int& width, int& height) {
    SDL_Rect room;
    // SDL returns nonzero on failure; the wanted size is then kept.
    if (SDL_GetDisplayUsableBounds(0, &room)) return;
    width = std::min(width, room.w);
    height = std::min(height, room.h);
}

}  // namespace

bool OpenWindow(const WindowOptions& options) {
    CloseWindow();
    Screen& screen = TheScreen();
    if (SDL_Init(SDL_INIT_VIDEO)) {
        LogError("no window can be opened: " + std::string(SDL_GetError()));
        return false;
    }
    // Without a screen, the library silently chooses a driver that shows nothing.
    if (!SDL_getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        // Reached only if SDL_VIDEODRIVER isn't set: whoever names a driver there gets it, even
        // one that shows nothing.
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        LogError("no screen is connected; start the game from a desktop session");
        return false;
    }
    const auto flags = Uint32(SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                              (options.isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0));
    int width = options.width, height = options.height;
    FitIntoScreen(width, height);
    screen.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!screen.window) LogError("no window can be opened: " + std::string(SDL_GetError()));
    // Connect() must not run without the window, or it would make a context for drawing without
    // one and seem to succeed.
    if (!screen.window || !Connect()) {
        CloseWindow();
        return false;
    }
    SDL_SetWindowMinimumSize(screen.window, 320, 240);
    SDL_StopTextInput();  // keys are the game's until a text entry asks for the input method
    // The system may have given another size than the one asked for, so the real one is read
    // before the first frame.
    FitToWindow();
    Start();
    return true;
}

bool OpenPicture(int width, int height) {
    CloseWindow();
    SetScreenSize(width, height);
    if (!Connect()) return false;
    Start();
    return true;
}

void OpenNothing(int width, int height) {
    CloseWindow();
    SetScreenSize(width, height);
    // With no painter, IsPictureDrawn() stays false and CaptureScreen() gives plain black.
    Start();
}

void CloseWindow() {
    // The painter owns the graphics context, which has to go before the window it was made for.
    SetPainter(nullptr);
    Screen& screen = TheScreen();
    if (!screen.window) return;
    // The pointer is cleared as well, so a second call returns above.
    SDL_DestroyWindow(std::exchange(screen.window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void RestoreWindow() {
    // The window stays open; only the painter and its context are replaced.
    SetPainter(nullptr);
    if (Connect()) LogInfo("the graphics card was lost and is connected again");
}

bool IsPictureDrawn() {
    // After OpenPicture() there is no window to be hidden, so the painter alone decides.
    return GetPainter() && !(TheScreen().window && SDL_GetWindowFlags(TheScreen().window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

int GetScreenWidth() { return TheScreen().width; }
int GetScreenHeight() { return TheScreen().height; }
void SetScreenSize(int width, int height) {
    // At least 1, so a size of 0 never reaches the textures or the divisions that use it.
    TheScreen().width = std::clamp(width, 1, Pixels::largest);
    TheScreen().height = std::clamp(height, 1, Pixels::largest);
}

void SetWindowSize(int width, int height) {
    SDL_Window* window = TheScreen().window;
    if (!window) return;
    FitIntoScreen(width, height);
    // The picture's size isn't set here: SDL reports the change as an event, and ReadEvents() then
    // calls FitToWindow().
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

void SetWindowTitle(const std::string& title) {
    if (TheScreen().window) SDL_SetWindowTitle(TheScreen().window, title.c_str());
}
// This flag includes the bit of SDL_WINDOW_FULLSCREEN, so either kind of full screen counts.
bool IsFullScreen() { return TheScreen().window && SDL_GetWindowFlags(TheScreen().window) & SDL_WINDOW_FULLSCREEN_DESKTOP; }
void SetFullScreen(bool isFull) {
    if (TheScreen().window) SDL_SetWindowFullscreen(TheScreen().window, isFull ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

std::unique_ptr<Texture> CaptureScreen() {
    // Made in the size given to the painter below, so that its list has room for each pixel read.
    auto picture = std::make_unique<Texture>(GetScreenWidth(), GetScreenHeight(), Pixel{0, 0, 0, 255});
    if (gl::Painter* painter = GetPainter()) {
        painter->SetScreen(GetScreenWidth(), GetScreenHeight(), GetQuality());
        painter->ReadScreen(picture->GetPixels());
    }
    return picture;
}

void AddWindowListener(WindowListener listener) { TheScreen().listeners.push_back(std::move(listener)); }

Vec2 ToScreenPoint(float x, float y) {
    int width = 0, height = 0;
    if (TheScreen().window) SDL_GetWindowSize(TheScreen().window, &width, &height);
    // Without a window, x and y are taken as pixels already and only y is turned over.
    if (!width || !height) return {x, float(GetScreenHeight()) - y};
    // In a window of 640 x 360 units with a picture of 1280 x 720, (160, 90) becomes (320, 540).
    return {x * float(GetScreenWidth()) / float(width), (1 - y / float(height)) * float(GetScreenHeight())};
}

int GetQuality() { return TheScreen().quality; }
void SetQuality(int level) { TheScreen().quality = std::clamp(level, 0, 2); }

}  // namespace engine
