// Downloads the packages that the configuration lists, each version once, and serves assets from them until the program
// ends. Packages that are already on the device are only opened.
//
//     AssetsBundleHandle::Init()->OnStartDownloading(false, [] { OpenDownloadPage(); }, [](bool isOk) { ... });
//     meanwhile: bundleName, progress(), downloadedBytes(), getContentSize()
//
// After a failure the same call tries again; completed downloads are kept.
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
    bool StreamingAssets = false;                          // all packages are read from the folder shipped with the game
    std::vector<AssetsBundlePackage> AssetsBundlePackages;  // as authored; replaced at start-up by the configuration's

    static AssetsBundleHandle* Init();  // created at its first use, kept until the program ends
    static AssetsBundleHandle* instance();

    void OnStartDownloading(bool islocal, std::function<void()> startloading, std::function<void(bool isOk)> done);
    // For tools and tests: opens the packages at once, from the content builder's output folder.
    static void OpenBuilt(const std::filesystem::path& folder);
    int CountOfDone() const;
    bool IsDone() const { return CountOfDone() == int(AssetsBundlePackages.size()); }
    bool IsCached() const;

    // The package being downloaded.
    std::string bundleName;
    float progress() const { return current.GetProgress(); }
    std::int64_t downloadedBytes() const { return current.GetBytes(); }
    std::string getContentSize() const { return current.GetLength() ? std::to_string(current.GetLength()) : ""; }
    std::string problem;  // the last error, for operators
    std::string failure;  // the key of the text that tells the player about it

    const engine::Package* GetAssetBundle(std::string_view name) const;
    // The bytes of an asset by its full name; none when it or its package is missing.
    std::optional<std::string> OnLoadAsset(std::string_view package, std::string_view fullName) const;

    void GiveUp(std::string_view package);  // for a damaged package: the next start downloads it again
    void OnClear() { engine::GetPackageCache().Clear(); }
    void OnClear(std::string_view package) { engine::GetPackageCache().Drop(package); }

    // The folder beside the game with the local packages, and the function that shows the player a warning with a retry, by the
    // key of its text. src/app fills them in.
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
