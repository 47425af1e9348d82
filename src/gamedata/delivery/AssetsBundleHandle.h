// Downloads the packages that the configuration lists, each once in every version, and serves assets from them for the
// whole run. Packages that are here already are only opened.
//
//     AssetsBundleHandle::Init()->OnStartDownloading(false, [] { OpenDownloadPage(); }, [](bool isOk) { ... });
//     while it runs: bundleName, progress(), downloadedBytes(), getContentSize()
//
// After a failure the same call tries again; what has arrived is kept.
#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>

#include "core/Above.h"
#include "engine/Behaviour.h"
#include "engine/files/PackageCache.h"
#include "gamedata/delivery/AssetsBundlePackage.h"

class AssetsBundleHandle : public engine::Behaviour {
public:
    bool StreamingAssets = false;                          // all packages come from the folder that came with the game
    std::vector<AssetsBundlePackage> AssetsBundlePackages;  // as authored; at start-up the configuration's take their place

    static AssetsBundleHandle* Init();  // made at first use, kept for the process
    static AssetsBundleHandle* instance();

    void OnStartDownloading(bool islocal, std::function<void()> startloading, std::function<void(bool isOk)> done);
    // At once, from where the content builder puts them: for tools and tests.
    static void OpenBuilt(const std::filesystem::path& folder);
    int CountOfDone() const;
    bool IsDone() const { return CountOfDone() == int(AssetsBundlePackages.size()); }
    bool IsCached() const;

    // The package that is on its way.
    std::string bundleName;
    float progress() const { return current.GetProgress(); }
    std::int64_t downloadedBytes() const { return current.GetBytes(); }
    std::string getContentSize() const { return current.GetLength() ? std::to_string(current.GetLength()) : ""; }
    std::string problem;  // what went wrong last, for those who look after the game
    std::string failure;  // the key of the text that tells the player

    const engine::Package* GetAssetBundle(std::string_view name) const;
    // The bytes of an asset by its full name; none when it or its package is missing.
    std::optional<std::string> OnLoadAsset(std::string_view package, std::string_view fullName) const;

    void GiveUp(std::string_view package);  // something is wrong with it: the next start fetches it anew
    void OnClear() { engine::GetPackageCache().Clear(); }
    void OnClear(std::string_view package) { engine::GetPackageCache().Drop(package); }

    // The folder beside the game in which local packages lie, and who warns the player, with a retry, by the key of a
    // text. src/app fills them in.
    static inline std::filesystem::path localFolder;
    static inline core::Above<void(std::string_view key)> showWarning;

    FIELDS_AFTER(engine::Behaviour, StreamingAssets, AssetsBundlePackages);

private:
    enum class Outcome : std::uint8_t { loaded, failed, refused };
    engine::Routine DownloadAll(bool islocal, std::function<void()> startloading, std::function<void(bool)> done);
    engine::Routine DownloadAssets(std::size_t index, Outcome*);
    void ChooseList();
    void Keep(const std::string& name, engine::Package);
    Outcome Fail(const AssetsBundlePackage&, const std::string& reason, std::string_view key = "err_downloadassetsbundle");
    bool IsHere(const AssetsBundlePackage&) const;

    engine::PackageFetch current;
    engine::Running downloading;
    std::map<std::string, engine::Package, std::less<>> dictstore;
};
