// Pictures made from pictures: copies, PNG texts, atlases, grey ones.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Sprite.h"

namespace Service::Image {

ENUM(ImageDimensionType, Hight, Width)
using Picture = std::unique_ptr<engine::Texture>;

engine::Texture* SpriteToTexture(const engine::Sprite&);
std::unique_ptr<engine::Sprite> TextureToSprite(engine::Texture&, float pixelsPerUnit);  // all of it
std::string ByteToBase64(engine::Texture&);               // as PNG
Picture TextureToTexture2D(engine::Texture&);             // a copy whose pixels can be changed
Picture RenderTextureToTexture2D(engine::RenderTarget&);
Picture CameraToTexture2D(engine::Camera&);               // drawn now, once; none when it draws to the screen
engine::Pixel AverageColorFromTexture(engine::Texture&);  // with alpha 0
Picture AtlasTextures(const std::vector<engine::Texture*>&);  // side by side from the left, standing on the bottom row
Picture ToGray(engine::Texture&);

}  // namespace Service::Image
