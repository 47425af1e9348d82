/*
 * Converts between png or jpg bytes and RGBA pixels whose first row is the bottom one. Both public
 * readers go through Read(), which picks the decoder from the first bytes; each decoder checks the
 * size before it reserves memory, and stops there if only the size is wanted.
 */
#include "engine/draw/Pixels.h"

#include <png.h>
#include <turbojpeg.h>

#include <memory>
#include <stdexcept>

namespace engine {
namespace {

// Files begin with the top row, our pictures with the bottom one.
bool ReadPng(std::string_view file, Pixels& pixels, bool isSizeEnough) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, file.data(), file.size())) return false;
    // Set after the header is read, which fills in the file's own format; this asks libpng to
    // convert to four bytes a pixel.
    image.format = PNG_FORMAT_RGBA;
    pixels.width = int(image.width);
    pixels.height = int(image.height);
    const bool isFine = image.width <= Pixels::largest && image.height <= Pixels::largest;
    if (!isFine || isSizeEnough) {
        // png_image_finish_read() would free the reader's state, but it isn't reached on this
        // path.
        png_image_free(&image);
        return isFine;
    }
    pixels.list.resize(std::size_t(image.width) * image.height);
    // The negative row length makes libpng store the rows from the bottom up.
    return png_image_finish_read(&image, nullptr, pixels.list.data(), -pixels.width * 4, nullptr);
}

bool ReadJpg(std::string_view file, Pixels& pixels, bool isSizeEnough) {
    // Frees the decoder on every return below.
    const std::unique_ptr<void, int (*)(void*)> reader(tjInitDecompress(), tjDestroy);
    const auto* data = reinterpret_cast<const unsigned char*>(file.data());
    int& width = pixels.width;
    int& height = pixels.height;
    int sampling = 0, space = 0;
    if (!reader || tjDecompressHeader3(reader.get(), data, file.size(), &width, &height, &sampling, &space)) return false;
    if (width < 1 || height < 1 || width > Pixels::largest || height > Pixels::largest) return false;
    if (isSizeEnough) return true;
    pixels.list.resize(std::size_t(width) * std::size_t(height));
    // A row length of 0 means tightly packed rows. TurboJPEG returns 0 on success, hence the
    // negation.
    return !tjDecompress2(reader.get(), data, file.size(), reinterpret_cast<unsigned char*>(pixels.list.data()), width, 0, height,
                          TJPF_RGBA, TJFLAG_BOTTOMUP);
}

std::optional<Pixels> Read(std::string_view file, bool isSizeEnough) {
    Pixels pixels;
    // What doesn't begin with the png signature is tried as jpg, whose header check turns away
    // other data.
    if (!(file.starts_with("\x89PNG") ? ReadPng : ReadJpg)(file, pixels, isSizeEnough)) return {};
    return pixels;
}

}  // namespace

std::optional<Pixels> ReadPicture(std::string_view file) { return Read(file, false); }
std::optional<Pixels> ReadPictureSize(std::string_view file) { return Read(file, true); }

// The list must hold width * height pixels, as libpng gets only a pointer to it.
std::string WritePng(const Pixels& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(pixels.width);
    image.height = png_uint_32(pixels.height);
    image.format = PNG_FORMAT_RGBA;
    // An upper bound for the file; writing replaces it with the true length, to which the string
    // is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.list.data(), -pixels.width * 4, nullptr))
        throw std::runtime_error("a picture cannot be written: " + std::string(image.message));
    file.resize(size);
    return file;
}

}  // namespace engine
