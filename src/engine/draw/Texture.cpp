#include "engine/draw/Texture.h"

namespace engine {

Texture::Texture(int width, int height, Pixel fill) {
    pixels.width = std::clamp(width, 1, Pixels::largest), pixels.height = std::clamp(height, 1, Pixels::largest);
    pixels.list.assign(std::size_t(pixels.width) * std::size_t(pixels.height), fill);
}

void Texture::Apply(int firstRow, int count) {
    ++version;
    changedFrom = std::clamp(firstRow, 0, changedFrom);
    changedTo = std::clamp(firstRow + count, changedTo, GetHeight());
}

std::unique_ptr<Texture> Texture::FromFile(std::string_view bytes) {
    auto read = ReadPicture(bytes);
    return read ? std::make_unique<Texture>(std::move(*read)) : nullptr;
}

std::string Texture::ToPng() {
    ReadBack();
    return WritePng(pixels);
}

std::unique_ptr<Texture> Texture::Copy() {
    ReadBack();
    auto copy = std::make_unique<Texture>(pixels);
    copy->border = border;
    copy->isSmooth = isSmooth, copy->isRepeated = isRepeated;
    return copy;
}

Texture* Texture::Missing() {
    static Texture* const missing = [] {
        auto* t = new Texture(16, 16);
        for (int y = 0; y < 16; ++y)
            for (int x = 0; x < 16; ++x) t->Set(x, y, (x / 4 + y / 4) % 2 ? Pixel{255, 0, 220, 255} : Pixel{40, 0, 60, 255});
        t->isSmooth = false, t->isRepeated = true;
        return t;
    }();
    return missing;
}

}  // namespace engine
