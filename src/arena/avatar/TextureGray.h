// Grey copies of pictures, each made once.
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include "engine/draw/Texture.h"

namespace TextureGray {

engine::Texture* ToGray(engine::Texture&);
engine::Texture* Find(std::string_view name);  // none while it has not been made
void Clear();

}  // namespace TextureGray
