// Keeps downloaded packages on this device, each under its name and version, so that an unchanged one is fetched once.
//
//     const PackageVersion version = VersionOf(file.updated_at);
//     if (!GetPackageCache().Has("maps", version)) GetPackageCache().Drop("maps");     // the old ones
//     PackageFetch fetch = GetPackageCache().Fetch(file.url, "maps", version);
//     co_await engine::Until([&] { return fetch.IsDone(); });
//     if (fetch.IsOk()) engine::AddAssetPackage(fetch.GetPackage());
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/Web.h"
#include "engine/files/Package.h"

namespace engine {

using PackageVersion = std::string;               // 16 bytes
PackageVersion VersionOf(std::string_view text);  // the same text, the same version

class PackageFetch {  // a handle; the fetch continues without it
public:
    bool IsDone() const { return state && state->isDone; }
    bool IsOk() const { return state && state->package; }
    bool IsDamaged() const { return state && state->isDamaged; }  // something was loaded, but not the expected package
    std::string GetError() const { return state ? state->error : ""; }
    const Package& GetPackage() const { return state->package.value(); }
    // Of the transfer; all 0 when none was needed.
    float GetProgress() const { return IsDone() ? 1 : state ? state->call.GetProgress() : 0; }
    std::int64_t GetBytes() const { return state ? state->call.GetBytes() : 0; }
    std::int64_t GetLength() const { return state ? state->call.GetLength() : 0; }

private:
    friend class PackageCache;
    struct State {
        WebCall call;
        std::optional<Package> package;
        std::string error;
        bool isDone = false, isDamaged = false;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

class PackageCache {
public:
    explicit PackageCache(std::filesystem::path f) : folder(std::move(f)) {}

    bool Has(std::string_view name, const PackageVersion&) const;
    void Drop(std::string_view name);  // all its versions
    void Clear();
    // From the cache, else from a web address or a file on this device. A damaged package in the cache is fetched again.
    // With a digest (SHA-256 in 64 lower-case hexadecimal digits), any other file is rejected.
    PackageFetch Fetch(std::string source, std::string_view name, const PackageVersion&, std::string digest = {});

private:
    std::filesystem::path FileOf(std::string_view name, const PackageVersion&) const;

    std::filesystem::path folder;
};

PackageCache GetPackageCache();  // the game's own, in its data folder

}  // namespace engine
