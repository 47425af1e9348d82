// A callback that two may call, say what it waits for and a time limit, but that runs only once:
//
//     const auto land = engine::Once([this] { PlayHits(); });
//     shot.onLanded = land;
//     Service::Timmer::Wait(8, node, land);
//
// Copies count as one. It may hold nothing.
#pragma once
#include <functional>
#include <memory>
#include <utility>

namespace engine {

inline std::function<void()> Once(std::function<void()> f) {
    return [left = std::make_shared<std::function<void()>>(std::move(f))] {
        if (const auto run = std::exchange(*left, {})) run();
    };
}

}  // namespace engine
