// Takes pictures of models. The renderer runs on a thread of its own; jobs on any thread pass it their model and wait.
#pragma once
#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <string>
#include <thread>

#include "engine/Math.h"
#include "engine/draw/Pixels.h"

namespace builder {

struct IconShot {
    std::string mesh, clip;       // the bytes of the files; a clip makes a figure stand as it does in the game
    float yaw = 0, pitch = 0, roll = 0;
    float foot = -1e9f;           // parts below this are ignored when the model is fitted into the picture
    engine::Color seat;
    bool isPortrait = false;      // from the chest up: every face has the same size, whatever the hat
};

class IconStudio {
public:
    static constexpr int size = 1024;

    IconStudio();
    ~IconStudio();
    engine::Pixels Take(IconShot);  // throws what went wrong

private:
    struct Order {
        IconShot shot;
        std::promise<engine::Pixels> picture;
    };
    void Work(std::stop_token);

    std::mutex mutex;
    std::condition_variable_any changed;
    std::deque<Order> orders;
    std::jthread thread;  // destroyed first
};

}  // namespace builder
