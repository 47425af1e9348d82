/*
 * Downloads pictures and keeps them as textures by address. DownloadImage answers from the stock
 * while an entry is recent; otherwise it sends a request, checks the size and lets Unpack decode
 * the bytes in a job. Keep then stores the result, and done gets the texture, or null after a
 * failure.
 */
#include "gamedata/delivery/HttpDownload.h"

#include "engine/Job.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/Web.h"
#include "engine/draw/Texture.h"
#include "foundation/time/IEnume.h"

namespace {

bool IsOver(std::int64_t since) { return since + 1000ll * HttpDownload::imgTimeout <= engine::WallClock(); }

}  // namespace

std::vector<HttpDownload::ImageStock>& HttpDownload::ImageStocks() {
    // Never deleted, so the textures are not destroyed among the other statics when the program
    // ends.
    static auto* stocks = new std::vector<ImageStock>;
    return *stocks;
}

// A page may still show the picture from an hour ago, so the same texture gets the new pixels.
engine::Texture* HttpDownload::Keep(const std::string& address, std::unique_ptr<engine::Texture> picture) {
    for (ImageStock& stock : ImageStocks()) {
        const bool isSameSize = stock.img->GetWidth() == picture->GetWidth() && stock.img->GetHeight() == picture->GetHeight();
        // A picture of another size gets an entry of its own. The old one stays, so pointers to
        // its texture remain valid.
        if (stock.url != address || !isSameSize) continue;
        stock.img->GetPixels() = std::move(picture->GetPixels());
        stock.img->Apply();
        stock.date = engine::WallClock();
        return stock.img.get();
    }
    return ImageStocks().emplace_back(ImageStock{address, std::move(picture), engine::WallClock()}).img.get();
}

void HttpDownload::DownloadImage(const std::string& address, downloadimage_callback done, bool isPlayers) {
    for (const ImageStock& stock : ImageStocks())
        if (stock.url == address && !IsOver(stock.date)) return done(stock.img.get());
    const auto read = [address, done = std::move(done)](const engine::WebAnswer& answer) {
        // Only the dimensions are read at this point, so an oversized picture is rejected before
        // memory is spent on its pixels.
        const auto size = answer.IsOk() ? engine::ReadPictureSize(answer.bytes) : std::nullopt;
        if (size && std::max(size->width, size->height) <= largest)
            return void(Service::IEnume::StartCorotine(Unpack(address, answer.bytes, done)));
        engine::LogError(address + ": " + (!answer.IsOk() ? answer.error : size ? "this picture is too large" : "this is not a picture"));
        done(nullptr);
    };
    // 32 << 20 is 33,554,432 bytes, or 32 MiB.
    engine::SendWeb({.address = address, .maxBytes = 32 << 20, .isStrangers = isPlayers}, read);
}

engine::Routine HttpDownload::Unpack(std::string address, std::string bytes, downloadimage_callback done) {
    // Shared with the job, so the place it writes to still exists if this routine is ended during
    // the wait.
    const auto read = std::make_shared<std::optional<engine::Pixels>>();
    const engine::Job unpacking("picture", [read, bytes = std::move(bytes)] { *read = engine::ReadPicture(bytes); });
    const auto isUnpacked = [&] { return unpacking.HasEnded(); };
    co_await engine::Until(isUnpacked);
    if (*read) co_return done(Keep(address, std::make_unique<engine::Texture>(std::move(**read))));
    engine::LogError(address + ": this picture is damaged");
    done(nullptr);
}
