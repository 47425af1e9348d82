/*
 * Holds a picture's pixels, made in code or decoded from a file at once or on another thread.
 * FromFileSoon() knows only the size at first; FinishReading() calls TakeRead() at the first
 * access to the pixels, which waits for them.
 */
#include "engine/draw/Texture.h"

#include "engine/Job.h"
#include "engine/Log.h"

namespace engine {

Texture::Texture(int width, int height, Pixel fill) {
    pixels.width = std::clamp(width, 1, Pixels::largest);
    pixels.height = std::clamp(height, 1, Pixels::largest);
    pixels.list.assign(std::size_t(pixels.width) * std::size_t(pixels.height), fill);
}

void Texture::Apply(int firstRow, int count) {
    ++version;
    // Widens the range of changed rows to cover both. After TakeChangedRows() on 64 rows,
    // Apply(10, 5) gives 10 to 15, and Apply(30, 2) then makes it 10 to 32.
    changedFrom = std::clamp(firstRow, 0, changedFrom);
    changedTo = std::clamp(firstRow + count, changedTo, GetHeight());
}

std::unique_ptr<Texture> Texture::FromFile(std::string_view bytes) {
    auto read = ReadPicture(bytes);
    return read ? std::make_unique<Texture>(std::move(*read)) : nullptr;
}

std::unique_ptr<Texture> Texture::FromFileSoon(std::string name, std::string bytes) {
    auto size = ReadPictureSize(bytes);
    if (!size) return nullptr;
    auto texture = std::make_unique<Texture>(std::move(*size));
    texture->name = std::move(name);
    // The task owns the bytes and doesn't touch the texture, which may thus be deleted meanwhile.
    // It can't be copied, so it is shared.
    auto read = std::make_shared<std::packaged_task<std::optional<Pixels>()>>([bytes = std::move(bytes)] { return ReadPicture(bytes); });
    texture->reading = read->get_future();
    const Job job(texture->name, [read] { (*read)(); });  // a job, so that the game doesn't end in the middle of it
    if (job.HasFailed()) (*read)();                       // there was no thread to be had
    return texture;
}

void Texture::TakeRead() {
    // get() leaves the future invalid, so FinishReading() comes here once.
    if (auto read = reading.get()) {
        pixels = std::move(*read);
        return;
    }
    LogError("damaged picture " + name);
    pixels.list.resize(std::size_t(pixels.width) * std::size_t(pixels.height));
    for (int y = 0; y < pixels.height; ++y)
        for (int x = 0; x < pixels.width; ++x) pixels.At(x, y) = Missing()->Get(x % 16, y % 16);
}

std::string Texture::ToPng() {
    // Virtual, so a render target can fetch its pixels first.
    ReadBack();
    return WritePng(pixels);
}

std::unique_ptr<Texture> Texture::Copy() {
    ReadBack();
    auto copy = std::make_unique<Texture>(pixels);
    copy->border = border;
    copy->isSmooth = isSmooth;
    copy->isRepeated = isRepeated;
    return copy;
}

Texture* Texture::Missing() {
    static Texture* const missing = [] {
        auto* t = new Texture(16, 16);
        // Squares of 4 pixels: (5, 2) gives 1 + 0, odd, so the bright colour. Four to a side lets
        // the pattern repeat without a seam.
        for (int y = 0; y < 16; ++y)
            for (int x = 0; x < 16; ++x) t->Set(x, y, (x / 4 + y / 4) % 2 ? Pixel{255, 0, 220, 255} : Pixel{40, 0, 60, 255});
        t->isSmooth = false;
        t->isRepeated = true;
        return t;
    }();
    return missing;
}

}  // namespace engine
