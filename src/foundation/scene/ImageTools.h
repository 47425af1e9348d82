// Creates pictures from others: copies, PNG texts, atlases, greyscale versions.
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
Picture TextureToTexture2D(engine::Texture&);             // an editable copy
Picture RenderTextureToTexture2D(engine::RenderTarget&);
Picture CameraToTexture2D(engine::Camera&);               // renders once, now; none if the camera draws to the screen
engine::Pixel AverageColorFromTexture(engine::Texture&);  // with alpha 0
Picture AtlasTextures(const std::vector<engine::Texture*>&);  // side by side from the left, aligned at the bottom
Picture ToGray(engine::Texture&);

}  // namespace Service::Image
