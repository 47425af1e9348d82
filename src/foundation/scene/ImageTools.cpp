/*
 * Builds new pictures from textures, render targets and cameras, and reads values from them. The
 * functions that return a Picture hand its ownership to the caller and leave the source texture's
 * pixels as they were. A sprite made by TextureToSprite() refers to the given texture instead of a
 * copy.
 */
#include "foundation/scene/ImageTools.h"

#include <algorithm>

namespace Service::Image {

using engine::Pixel;
using engine::Texture;

namespace {

std::string Base64(std::string_view bytes) {
    static constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string out;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        // Three bytes become four letters of six bits each, and "=" fills the places of absent
        // bytes. The single byte "A" (65) gives the group 65 << 16, the indexes 16 and 16, and so
        // "QQ==".
        const std::size_t left = std::min<std::size_t>(3, bytes.size() - i);
        std::uint32_t group = 0;
        // The cast keeps bytes above 127 from becoming negative and filling the higher bits.
        for (std::size_t n = 0; n < 3; ++n) group = group << 8 | (n < left ? std::uint8_t(bytes[i + n]) : 0);
        for (std::size_t n = 0; n < 4; ++n) out += n <= left ? letters[group >> (18 - 6 * n) & 63] : '=';
    }
    return out;
}

}  // namespace

Texture* SpriteToTexture(const engine::Sprite& sprite) { return sprite.texture.Get(); }
std::unique_ptr<engine::Sprite> TextureToSprite(Texture& t, float pixelsPerUnit) {
    return std::make_unique<engine::Sprite>(&t,
                                            engine::SpritePlace{{0, 0, float(t.GetWidth()), float(t.GetHeight())}, {}, 1 / pixelsPerUnit});
}

std::string ByteToBase64(Texture& t) { return Base64(t.ToPng()); }
Picture TextureToTexture2D(Texture& t) { return t.Copy(); }
Picture RenderTextureToTexture2D(engine::RenderTarget& t) { return t.Copy(); }
Picture CameraToTexture2D(engine::Camera& camera) {
    if (!camera.GetTarget()) return nullptr;
    // Draws before copying, so that the picture shows the present scene and not the previous
    // frame.
    camera.DrawNow();
    return camera.GetTarget()->Copy();
}

Pixel AverageColorFromTexture(Texture& t) {
    double r = 0, g = 0, b = 0;
    const auto& pixels = t.GetPixels();
    for (const Pixel& p : pixels) {
        r += p.r;
        g += p.g;
        b += p.b;
    }
    // At least 1, so an empty texture gives black instead of dividing zero by zero.
    const double count = double(std::max<std::size_t>(pixels.size(), 1));
    return {std::uint8_t(r / count), std::uint8_t(g / count), std::uint8_t(b / count), 0};
}

Picture AtlasTextures(const std::vector<Texture*>& textures) {
    // Widths add up and the tallest height counts: 64 x 32 beside 32 x 64 needs 96 x 64.
    int width = 0, height = 0;
    for (const Texture* t : textures) {
        width += t->GetWidth();
        height = std::max(height, t->GetHeight());
    }
    auto atlas = std::make_unique<Texture>(width, height);
    int offset = 0;
    for (Texture* t : textures) {
        for (int y = 0; y < t->GetHeight(); ++y)
            for (int x = 0; x < t->GetWidth(); ++x) atlas->Set(offset + x, y, t->Get(x, y));
        offset += t->GetWidth();
    }
    atlas->Apply();
    return atlas;
}

Picture ToGray(Texture& t) {
    auto gray = t.Copy();
    // The weights add up to 0.99, so white (255) becomes 252. Alpha is kept.
    for (Pixel& p : gray->GetPixels()) p.r = p.g = p.b = std::uint8_t(0.21 * p.r + 0.71 * p.g + 0.07 * p.b);
    gray->Apply();
    return gray;
}

}  // namespace Service::Image
