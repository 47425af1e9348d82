/*
 * Lists, finds, adds and removes the files on offer, which come from two places. Built packages
 * are read from their folder each time; uploads live in `list`, which is loaded from files.json at
 * the start and written back after every change. An upload takes two steps: NewPlace gives out an
 * id and a path, and Add lists the file once its bytes are there.
 */
#include "services/content/Shelf.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

#include "core/Digest.h"
#include "core/Files.h"
#include "services/Clock.h"
#include "services/DamagedFile.h"

namespace services::content {
namespace fs = std::filesystem;
using wire::content::FileData;

namespace {

constexpr std::string_view digestEnding = ".sha256";

std::string TimeOf(const fs::path& file) {
    std::error_code error;
    const auto time = fs::last_write_time(file, error);
    return error ? std::string()
                 : WriteTime(std::chrono::time_point_cast<std::chrono::milliseconds>(std::chrono::file_clock::to_sys(time)));
}

// The same after every build, since published configurations refer to it. Those of uploads are lower.
std::int32_t IdOf(std::string_view package) {
    // Hashes the name alone, so new bytes under the same name keep the id. Bit 30 plus 24 bits of
    // the hash gives 1073741824 to 1090519039, far above uploads, which count up from 1001.
    const core::Digest digest = core::Sha256(package);
    return 1 << 30 | digest[0] << 16 | digest[1] << 8 | digest[2];
}

}  // namespace

std::string WriteTime(std::chrono::sys_time<std::chrono::milliseconds> time) {
    // Rounding down, not toward zero, keeps the time of day positive for dates before 1970 too.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d.%03dZ", int(date.year()), unsigned(date.month()), unsigned(date.day()),
                  int(clock.hours().count()), int(clock.minutes().count()), int(clock.seconds().count()), int(clock.subseconds().count()));
    return text;
}

Shelf::Shelf(fs::path b, fs::path u, const Clock& c) : built(std::move(b)), uploads(std::move(u)), clock(c) {
    ReadOwnFile(uploads / "files.json", [&] {
        if (const auto text = core::ReadFile(uploads / "files.json")) core::FromJson(*text, list, {.file = "files.json"});
    });
    // Numbering goes on after the highest listed id, so a new upload does not overwrite a listed
    // one.
    for (const FileData& file : list) lastId = std::max(lastId, file.id);
}

std::vector<FileData> Shelf::BuiltPackages() const {
    std::vector<FileData> found;
    std::error_code error;
    for (fs::directory_iterator at(built, error), end; !error && at != end; at.increment(error)) {
        const fs::path digest = at->path();
        if (digest.extension() != digestEnding) continue;
        // Cuts the last ending: "a.zip.sha256" leads to "a.zip". A package is listed when both
        // files are there and can be read.
        const fs::path package = fs::path(digest).replace_extension();
        std::error_code missing;
        const auto size = fs::file_size(package, missing);
        const auto hash = core::ReadFile(digest);
        if (missing || !hash) continue;
        FileData file{.name = package.filename(), .hash = *hash, .size = double(size), .mime = "application/octet-stream"};
        file.id = IdOf(file.name);
        file.url = "/uploads/" + std::to_string(file.id);
        file.created_at = file.updated_at = TimeOf(package);
        found.push_back(file);
    }
    std::ranges::sort(found, {}, &FileData::name);
    return found;
}

std::optional<Shelf::Item> Shelf::Find(std::int32_t id) const {
    std::int32_t place = 0;  // once the package's id, which older configurations still use
    // `place` counts from 1 in name order: id 2 finds the second package by name, whatever its
    // hashed id.
    for (const FileData& file : BuiltPackages())
        if (++place == id || file.id == id) return Item{file, built / file.name};
    for (const FileData& file : list)
        if (file.id == id) return Item{file, PlaceOf(id)};
    return {};
}

fs::path Shelf::NewPlace(std::int32_t& id) {
    // Counts up before anything is written, so two uploads under way get different paths.
    id = ++lastId;
    return PlaceOf(id);
}

FileData Shelf::Add(std::int32_t id, const std::string& name, const std::string& mime, const std::string& hash, std::size_t size) {
    const std::string now = WriteTime(clock.Real());
    list.push_back({id, name, hash, double(size), mime, "/uploads/" + std::to_string(id), now, now});
    Save();
    return list.back();
}

bool Shelf::Remove(std::int32_t id) {
    if (std::erase_if(list, [&](const FileData& file) { return file.id == id; }) == 0) return false;
    // The list is saved first: a stop in between leaves a stray file, not a listed one without
    // bytes. Built packages are not in `list`, so their ids got false above.
    Save();
    std::error_code ignored;
    fs::remove(PlaceOf(id), ignored);
    return true;
}

void Shelf::Save() const { core::WriteFile(uploads / "files.json", core::ToJson(list, {.indent = true})); }

}  // namespace services::content
