// One frame of the game and its phases, in order. Modules hang their work into a phase at start-up.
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
// | removal    | what was destroyed goes                                                                   |
// | layout     | anchors, grids, text                                                                      |
// | draw       | the picture                                                                               |
// | frameEnd   | routines that wait for the frame's end                                                    |
#pragma once
#include <cstdint>
#include <functional>

namespace engine {

enum class Phase : std::uint8_t { between, sample, start, pointer, fixedStep, step, routines, motion, queued, removal, layout, draw, frameEnd, count };

// Runs in every frame, after the engine's own part of that phase; lower order first.
void AddFrameWork(Phase, std::function<void()>, int order = 0);

// Runs fn on the main thread in the next sample phase; callable from any thread.
void Post(std::function<void()>);

// One frame of the given length in seconds. RunFrame() measures the length itself.
void RunFrame(double seconds);
void RunFrame();

// Asks the game to end. Behaviours that must finish first hold it back (10 s at most).
void Quit();
bool IsQuitting();

}  // namespace engine
