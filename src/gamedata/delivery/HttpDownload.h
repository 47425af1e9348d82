// Pictures from the web: news, the manual, players. Each is fetched again after an hour. They are decoded on another thread,
// and none may exceed 2048 pixels a side, since players can name any address.
//
//     HttpDownload::DownloadImage(news.url, engine::Bound(this, [this](engine::Texture* picture) { if (picture) Show(picture); }));
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Routine.h"

namespace engine {
class Texture;
}

class HttpDownload {
public:
    using downloadimage_callback = std::function<void(engine::Texture*)>;  // none: the download failed

    // Calls back at once for a cached picture, else in a later frame. Addresses named by players may only lead to the public internet.
    static void DownloadImage(const std::string& address, downloadimage_callback, bool isPlayers = false);

    static constexpr std::int32_t imgTimeout = 3600;  // seconds
    static constexpr int largest = 2048;              // of a side, in pixels

private:
    struct ImageStock {
        std::string url;
        std::unique_ptr<engine::Texture> img;
        std::int64_t date = 0;  // milliseconds since 1970
    };
    static std::vector<ImageStock>& ImageStocks();
    static engine::Routine Unpack(std::string address, std::string bytes, downloadimage_callback);
    static engine::Texture* Keep(const std::string& address, std::unique_ptr<engine::Texture>);
};
