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

// A page may still show the one from an hour ago: that stays where it is and gets the new pixels.
engine::Texture* HttpDownload::Keep(const std::string& address, std::unique_ptr<engine::Texture> picture) {
    for (ImageStock& stock : ImageStocks()) {
        const bool isSameSize = stock.img->GetWidth() == picture->GetWidth() && stock.img->GetHeight() == picture->GetHeight();
        if (stock.url != address || !isSameSize) continue;
        stock.img->GetPixels() = std::move(picture->GetPixels());
        stock.img->Apply();
        stock.date = engine::WallClock();
        return stock.img.get();
    }
    return ImageStocks().emplace_back(ImageStock{address, std::move(picture), engine::WallClock()}).img.get();
}

void HttpDownload::DownloadImage(const std::string& address, downloadimage_callback done) {
    for (const ImageStock& stock : ImageStocks())
        if (stock.url == address && !IsOver(stock.date)) return done(stock.img.get());
    engine::SendWeb({.address = address, .maxBytes = 32 << 20}, [address, done = std::move(done)](const engine::WebAnswer& answer) {
        auto picture = answer.IsOk() ? engine::Texture::FromFile(answer.bytes) : nullptr;
        if (!picture) {
            engine::LogError(address + ": " + (answer.IsOk() ? "this is no picture" : answer.error));
            return done(nullptr);
        }
        done(Keep(address, std::move(picture)));
    });
}
