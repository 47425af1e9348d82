// The arena as figures and effects see it: the node that all of a match hangs from, its camera, how far blocks lie apart.
#pragma once
#include "engine/Node.h"

namespace Arena {

inline engine::Ref<engine::Node> root;  // none outside a match
inline bool isReady = false;            // a match is being played
inline engine::Vec2 blockSize{2, 1.732f};

void SheckCamera();  // an impact, as strong as the player likes it

}  // namespace Arena
