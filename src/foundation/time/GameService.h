// The node "#GameService": it survives scene loads and carries every timer and routine that has no node of its own.
#pragma once

namespace engine {
class Node;
}
namespace AddOn {
class IEnume;
class Timmer;
}  // namespace AddOn

namespace Service {

namespace Tools {
engine::Node* gameservice();

// On the node, or on "#GameService" if it is none or destroyed.
AddOn::Timmer* AddTimmer(engine::Node* addTarget);
AddOn::IEnume* AddIEnume(engine::Node* addTarget);
}  // namespace Tools

// Ends everything on "#GameService"; no callback runs.
void Clear();

}  // namespace Service
