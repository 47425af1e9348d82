// Grey copies of pictures, each made once.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "engine/draw/Texture.h"

namespace TextureGray {

engine::Texture* ToGray(engine::Texture&);
engine::Texture* Find(std::string_view name);  // none before it has been made
void Clear();

}  // namespace TextureGray
