/*
 * Stores packages as files in one folder, with name and version in the file name, and fetches
 * those that are absent or cannot be opened. Fetch() first tries the stored file; otherwise it
 * gets the bytes from the web or a local path and leaves checking, writing and opening to a Job.
 * Every outcome goes through finish, which posts it into the state shared with the PackageFetch.
 * That shared state lets the caller drop the handle at any time.
 */
#include "engine/files/PackageCache.h"

#include "core/Digest.h"
#include "core/Files.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Job.h"
#include "engine/Log.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

constexpr std::string_view ending = ".package";

// The name as a valid file name; all other characters become %XX, so that two names never collide.
std::string FileName(std::string_view name) {
    std::string safe;
    for (const unsigned char c : name) {
        // '%' is not plain either and gets escaped itself; otherwise a name containing "%20" could
        // collide with one containing a space.
        const bool isPlain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_';
        if (isPlain) safe += char(c);
        else safe += '%' + core::Hex({reinterpret_cast<const char*>(&c), 1});
    }
    // '@' cannot occur in the escaped part, so it marks the end of the name: Drop("map") looks for
    // "map@" and leaves the files of "maps" alone.
    return safe + '@';
}

}  // namespace

PackageVersion VersionOf(std::string_view text) {
    const core::Digest digest = core::Sha256(text);
    // The first half of the 32-byte digest.
    return {reinterpret_cast<const char*>(digest.data()), 16};
}

fs::path PackageCache::FileOf(std::string_view name, const PackageVersion& version) const {
    return folder / (FileName(name) + core::Hex(version) + std::string(ending));
}

bool PackageCache::Has(std::string_view name, const PackageVersion& version) const {
    std::error_code error;
    return fs::is_regular_file(FileOf(name, version), error);
}

void PackageCache::Drop(std::string_view name) {
    std::error_code ignored;
    for (const fs::path& file : ListFiles(folder, ending))
        if (file.filename().string().starts_with(FileName(name))) fs::remove(file, ignored);
}

void PackageCache::Clear() {
    std::error_code ignored;
    for (const fs::path& file : ListFiles(folder, ending)) fs::remove(file, ignored);
}

PackageFetch PackageCache::Fetch(std::string source, std::string_view name, const PackageVersion& version, std::string digest) {
    PackageFetch fetch;
    const fs::path file = FileOf(name, version);
    // Takes its own reference to the state, as it may run long after Fetch() has returned. isDone
    // is set last, when package and error are already in place. The posted function is mutable
    // because a const one could not move them out.
    const auto finish = [state = fetch.state](std::optional<Package> package, std::string error, bool isDamaged = false) {
        Post([state, package = std::move(package), error = std::move(error), isDamaged]() mutable {
            state->isDamaged = isDamaged;
            state->package = std::move(package);
            state->error = std::move(error);
            state->isDone = true;
        });
    };
    if (Has(name, version)) {
        // Opening checks the index only. If it fails, the code below fetches the package again and
        // writes over the same file.
        try {
            finish(Package::Open(file), {});
            return fetch;
        } catch (const std::exception& e) {
            LogWarning(std::string("fetched again: ") + e.what());
        }
    }
    // Writing and opening a large file takes longer than a frame.
    const auto keep = [file, finish, digest = std::move(digest)](std::function<std::string()> read) {
        Job("package", [file, finish, digest, read = std::move(read)] {
            try {
                const std::string bytes = read();
                // Compared before anything is written, so a rejected download never gets into the
                // folder. An empty digest turns the check off.
                if (!digest.empty() && core::Hex(core::Sha256(bytes)) != digest)
                    return finish({}, "the downloaded package does not match its digest", true);
                core::WriteFile(file, bytes);
                // The package is opened from the stored file, so the downloaded bytes need not
                // stay in memory.
                finish(Package::Open(file), {});
            } catch (const std::exception& e) {
                std::error_code ignored;
                // Whatever a failed write or opening left behind must go, or Has() would report it
                // as present.
                fs::remove(file, ignored);
                finish({}, e.what());
            }
        });
    };
    if (source.starts_with("http://") || source.starts_with("https://")) {
        // The call is kept in the state so that the handle can ask it for progress. The answer
        // comes later, hence keep and finish are captured by value.
        fetch.state->call = SendWeb({.address = std::move(source)}, [keep, finish](const WebAnswer& answer) {
            if (answer.IsOk()) keep([bytes = answer.bytes] { return bytes; });
            else finish({}, answer.error);
        });
    } else {
        // Reading happens inside the job too, and the exception for an absent file becomes the
        // error text there.
        keep([source = std::move(source)] {
            auto bytes = core::ReadFile(source);
            if (!bytes) throw std::runtime_error(source + ": there is no such package");
            return std::move(*bytes);
        });
    }
    return fetch;
}

PackageCache GetPackageCache() { return PackageCache(GetDataFolder() / "packages"); }

}  // namespace engine
