// A callback that only runs once, although two events may call it, such as the end of a flight and a time limit:
//
//     const auto land = engine::Once([this] { PlayHits(); });
//     shot.onLanded = land;
//     Service::Timmer::Wait(8, node, land);
//
// Copies count as one. It may be empty.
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
