// Runs a callback and logs its exceptions, so that the code after it always runs.
//
//     engine::Guarded(GetNode(), [&] { done(isWritten); });      // the log names the node
//     saves.pop_front();
//
//     engine::RunEach(waiting);                                  // the others run even if one fails
#pragma once
#include <utility>

namespace engine {

class Node;

void LogThrown(const Node*);  // call it inside a catch
template <class F> void Guarded(const Node* node, F&& fn) {
    try {
        fn();
    } catch (...) {
        LogThrown(node);
    }
}

// Takes the functions out of their list first: they may fill it again.
template <class List> void RunEach(List& functions) {
    for (const auto& each : std::exchange(functions, {})) Guarded(nullptr, each);
}

}  // namespace engine
