#include "gamedata/delivery/HttpDownload.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/Web.h"
#include "engine/draw/Texture.h"

namespace {

bool IsOver(std::int64_t since) { return since + 1000ll * HttpDownload::imgTimeout <= engine::WallClock(); }

}  // namespace

std::vector<HttpDownload::ImageStock>& HttpDownload::ImageStocks() {
    static auto* stocks = new std::vector<ImageStock>;
    return *stocks;
}

// A page that shows a picture for longer than an hour keeps it for as long again.
void HttpDownload::DropOld() {
    std::erase_if(ImageStocks(), [](const ImageStock& stock) { return IsOver(stock.date) && IsOver(stock.lastGiven); });
}

void HttpDownload::DownloadImage(const std::string& address, downloadimage_callback done) {
    for (ImageStock& stock : ImageStocks())
        if (stock.url == address && !IsOver(stock.date)) {
            stock.lastGiven = engine::WallClock();
            return done(stock.img.get());
        }
    engine::SendWeb({.address = address, .maxBytes = 32 << 20}, [address, done = std::move(done)](const engine::WebAnswer& answer) {
        auto picture = answer.IsOk() ? engine::Texture::FromFile(answer.bytes) : nullptr;
        if (!picture) {
            engine::LogError(address + ": " + (answer.IsOk() ? "this is no picture" : answer.error));
            return done(nullptr);
        }
        DropOld();
        engine::Texture* const given = picture.get();
        ImageStocks().push_back({address, std::move(picture), engine::WallClock(), engine::WallClock()});
        done(given);
    });
}
