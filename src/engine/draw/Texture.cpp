#include "engine/draw/Texture.h"

#include <png.h>
#include <turbojpeg.h>

#include "engine/Log.h"

namespace engine {
namespace {

// Files begin with the top row, our pictures with the bottom one.
bool ReadPng(std::string_view bytes, int& width, int& height, std::vector<Pixel>& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return false;
    image.format = PNG_FORMAT_RGBA;
    width = int(image.width), height = int(image.height);
    if (width > Texture::largest || height > Texture::largest) return png_image_free(&image), false;
    pixels.resize(std::size_t(width) * height);
    return png_image_finish_read(&image, nullptr, pixels.data(), -width * 4, nullptr);
}

bool ReadJpg(std::string_view bytes, int& width, int& height, std::vector<Pixel>& pixels) {
    const std::unique_ptr<void, int (*)(void*)> reader(tjInitDecompress(), tjDestroy);
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    int sampling = 0, space = 0;
    if (!reader || tjDecompressHeader3(reader.get(), data, bytes.size(), &width, &height, &sampling, &space)) return false;
    if (width < 1 || height < 1 || width > Texture::largest || height > Texture::largest) return false;
    pixels.resize(std::size_t(width) * height);
    return !tjDecompress2(reader.get(), data, bytes.size(), reinterpret_cast<unsigned char*>(pixels.data()), width, 0, height, TJPF_RGBA, TJFLAG_BOTTOMUP);
}

}  // namespace

Texture::Texture(int w, int h, Pixel fill) : width(std::clamp(w, 1, largest)), height(std::clamp(h, 1, largest)) {
    pixels.assign(std::size_t(width) * height, fill);
}

std::unique_ptr<Texture> Texture::FromFile(std::string_view bytes) {
    int width = 0, height = 0;
    std::vector<Pixel> pixels;
    const bool isPng = bytes.starts_with("\x89PNG");
    if (!(isPng ? ReadPng(bytes, width, height, pixels) : ReadJpg(bytes, width, height, pixels))) return nullptr;
    auto texture = std::make_unique<Texture>(1, 1);
    texture->width = width, texture->height = height;
    texture->pixels = std::move(pixels);
    return texture;
}

std::string Texture::ToPng() {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width), image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, GetPixels().data(), -width * 4, nullptr)) {
        LogError("a picture could not be written: " + std::string(image.message));
        return {};
    }
    bytes.resize(size);
    return bytes;
}

std::unique_ptr<Texture> Texture::Copy() {
    auto copy = std::make_unique<Texture>(width, height);
    copy->pixels = GetPixels();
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
