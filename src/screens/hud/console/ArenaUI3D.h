// Parts of the interface that stand over the board and follow it: the bubble of a question, texts, feats.
#pragma once
#include "engine/draw/Texture.h"
#include "match/view/BlockLook.h"
#include "ui/overlays/UI3DInterface.h"

namespace ArenaUI3D {

// Asks beside a place on the board: "yes" or "no", for a ping also "pin" and "view". None while there is no interface.
UI3DInterface* AddConfirm(engine::Node* target, engine::Texture* icon, blockstatus, std::function<void(const std::string&)> answer);

// Darkens all but a round window, which follows this place on the board. A size of 1 is about three blocks.
void OnOpenVignetteView(engine::Node* target, engine::Vec3 size, bool isAnimate);
void OnCloseVignetteView();

}  // namespace ArenaUI3D
