// The files that the content service hands out: the packages that the content builder made, read in place, and those that publishers
// have uploaded, kept in the data folder.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "wire/Content.h"

namespace services {
class Clock;
}

namespace services::content {

class Shelf {
public:
    // `built` may be empty: then there are only uploads.
    Shelf(std::filesystem::path built, std::filesystem::path uploads, const Clock&);

    // Sorted by name. They are read anew each time, so that a rebuilt package is listed at once.
    std::vector<wire::content::FileData> BuiltPackages() const;
    const std::vector<wire::content::FileData>& Uploads() const { return list; }

    struct Item {
        wire::content::FileData data;
        std::filesystem::path path;
    };
    std::optional<Item> Find(std::int32_t id) const;

    // Reserves a place; the bytes are written on any thread, then the file is listed.
    std::filesystem::path NewPlace(std::int32_t& id);
    wire::content::FileData Add(std::int32_t id, const std::string& name, const std::string& mime, const std::string& hash,
                                std::size_t size);
    bool Remove(std::int32_t id);

private:
    std::filesystem::path PlaceOf(std::int32_t id) const { return uploads / std::to_string(id); }
    void Save() const;

    const std::filesystem::path built, uploads;
    const Clock& clock;
    std::vector<wire::content::FileData> list;
    std::int32_t lastId = 1000;  // lower ones once stood for built packages
};

std::string WriteTime(std::chrono::sys_time<std::chrono::milliseconds>);  // "2026-12-24T18:00:00.000Z"

}  // namespace services::content
