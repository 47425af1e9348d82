// One frame of the game and its phases, in order. Modules add their work to a phase at start-up.
//
// | between    | focus, pause and quit notices; a requested scene load                                     |
// | sample     | clocks and input; work posted by other threads, in order of arrival                       |
// | start      | Start() of active behaviours from earlier frames                                          |
// | pointer    | pointer and key calls to the interface, then to colliders in the world                    |
// | fixedStep  | FixedStep(), 0.02 s of game time each                                                     |
// | step       | Step(), in creation order                                                                 |
// | routines   | routines whose wait is over                                                               |
// | motion     | clips, state animators, tweens, springs, particles, with their events and finish lists    |
// | queued     | hooks queued with Later()                                                                 |
// | removal    | destroyed objects are freed                                                               |
// | layout     | anchors, grids, text                                                                      |
// | draw       | the picture                                                                               |
// | frameEnd   | routines that wait for the frame's end                                                    |
#pragma once
#include <cstdint>
#include <functional>
#include <memory>

namespace engine {

enum class Phase : std::uint8_t {
    between,
    sample,
    start,
    pointer,
    fixedStep,
    step,
    routines,
    motion,
    queued,
    removal,
    layout,
    draw,
    frameEnd,
    count
};

// Runs in every frame, after the engine's own part of that phase; lower order first. A plain function isn't added twice, so
// a module may be started again.
void AddFrameWork(Phase, std::function<void()>, int order = 0);

// Runs fn on the main thread in the next sample phase; callable from any thread.
void Post(std::function<void()>);
void RunPosted();  // now: for programs that run no frames

// One frame of the given length in seconds. RunFrame() measures the length itself and keeps the frame rate; a game step
// is then at most a third of a second long, however long the machine hung.
void RunFrame(double seconds);
void RunFrame();
int GetFrameRate();
void SetFrameRate(int framesPerSecond);  // 60 at start

// Notifications from the system. Active behaviours get them between frames: FocusChanged(), PauseChanged().
void TellFocus(bool hasFocus);
void TellPause(bool isPaused);  // game and real time skip the pause

// Asks the game to end: calls Quitting(), then frames continue while a result of HoldQuit() is kept, 10 s at most.
void Quit();
bool IsQuitting();
std::shared_ptr<void> HoldQuit();  // delays the end until its last copy is gone; one for each unfinished save
bool HasEnded();                   // the main loop stops
// After the last frame: everything is destroyed, saved values are written, jobs get a moment to end.
void CloseGame();

}  // namespace engine
