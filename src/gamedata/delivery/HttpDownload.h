// Pictures from the web: news, the manual. Each is asked for again after an hour.
//
//     HttpDownload::DownloadImage(news.url, engine::Bound(this, [this](engine::Texture* picture) { if (picture) Show(picture); }));
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Texture;
}

class HttpDownload {
public:
    using downloadimage_callback = std::function<void(engine::Texture*)>;  // none: it could not be had

    // At once when the picture is here, else in a later frame.
    static void DownloadImage(const std::string& address, downloadimage_callback);

    static constexpr std::int32_t imgTimeout = 3600;  // seconds

private:
    struct ImageStock {
        std::string url;
        std::unique_ptr<engine::Texture> img;
        std::int64_t date = 0;  // milliseconds since 1970
    };
    static std::vector<ImageStock>& ImageStocks();
    static engine::Texture* Keep(const std::string& address, std::unique_ptr<engine::Texture>);
};
