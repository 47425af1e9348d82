// A small picture before a text. The text starts after it; without a picture, at its authored position.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

inline void PutPictureBefore(engine::Label* text, engine::Image* picture, const engine::Asset<engine::Texture>& texture,
                             std::int32_t offset) {
    if (!picture) return;
    picture->texture = texture;
    picture->SetEnabled(bool(texture));
    if (text) text->left.offset = offset + (texture ? picture->GetWidth() : 0);
}
