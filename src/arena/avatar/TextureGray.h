// Grey copies of pictures, each made once.
#pragma once
#include "engine/draw/Texture.h"

namespace TextureGray {

engine::Texture* ToGray(engine::Texture&);
engine::Texture* Find(std::string_view name);  // none while it has not been made
void Clear();

}  // namespace TextureGray
