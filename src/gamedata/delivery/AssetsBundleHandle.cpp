/*
 * Brings the content packages onto the device and opens them for the asset system.
 * OnStartDownloading runs one routine that settles the list, drops outdated downloads and then
 * takes the packages one after another, from the shipped folder or through the package cache.
 * Opened packages gather in dictstore, which decides what counts as done, what a retry can skip
 * and where OnLoadAsset looks. The fetch in progress is kept in current, from which the progress
 * getters read.
 */
#include "gamedata/delivery/AssetsBundleHandle.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Machine.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/files/Assets.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/delivery/AssetsBundlePath.h"
#include "gamedata/delivery/StrapiService.h"

namespace {

engine::Ref<AssetsBundleHandle> made;

// Accepts lower-case hexadecimal only. A digest with capitals fails here, and DownloadAssets then
// passes an empty hash to the cache.
bool IsDigest(std::string_view hash) {
    return hash.size() == 64 && std::ranges::all_of(hash, [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); });
}

}  // namespace

AssetsBundleHandle* AssetsBundleHandle::instance() { return made.Get(); }

AssetsBundleHandle* AssetsBundleHandle::Init() {
    if (made) return made.Get();
    // The template carries the authored package list. Without it a bare node is made, whose list
    // stays empty until a configuration supplies one.
    engine::Node* node = engine::Instantiate(engine::Load<engine::Template>("AssetsBundleHandle"));
    if (!node) node = engine::CreateNode("AssetsBundleHandle");
    made = node->Get<AssetsBundleHandle>();
    if (!made) made = node->Add<AssetsBundleHandle>();
    engine::Keep(node);
    return made.Get();
}

void AssetsBundleHandle::OnStartDownloading(bool islocal, std::function<void()> startloading, std::function<void(bool)> done) {
    // Two routines at once would overwrite each other's current, bundleName and package list.
    engine::Stop(downloading);  // left from an abandoned start
    downloading = Run(DownloadAll(islocal, std::move(startloading), std::move(done)));
}

engine::Routine AssetsBundleHandle::DownloadAll(bool islocal, std::function<void()> startloading, std::function<void(bool)> done) {
    bool isOk = true;
    co_await engine::FrameEnd();
    if (!islocal) ChooseList();
    // startloading is called only if some package is missing, so a start with everything on the
    // device opens no download page. An empty list counts as cached.
    if (!IsCached()) {
        if (startloading) startloading();
        for (const AssetsBundlePackage& package : AssetsBundlePackages) {
            if (IsHere(package)) continue;
            engine::LogInfo("a new version of package " + package.BandleName);
            OnClear(package.BandleName);
        }
    }
    for (std::size_t i = 0; i < AssetsBundlePackages.size(); ++i) {
        // DownloadAssets writes here only when something goes wrong, so its early return for an
        // open package counts as loaded.
        Outcome outcome = Outcome::loaded;
        co_await DownloadAssets(i, &outcome);
        if (outcome == Outcome::refused) co_return;  // the warning stays open; its retry starts over
        // One failure doesn't end the loop: the other packages are still fetched, and a retry has
        // only the failed ones left to do. A refusal, in contrast, returns above without calling
        // done.
        isOk &= outcome == Outcome::loaded;
    }
    current = {};
    engine::GiveBackMemory();  // unpacking took a lot of it
    engine::LogInfo(std::string("StartDownloading Done : ") + (isOk ? "True" : "False"));
    if (done) done(isOk);
}

// Uses the configuration's list, completed with what the authored list says about the same packages.
void AssetsBundleHandle::ChooseList() {
    if (StreamingAssets) {
        for (AssetsBundlePackage& package : AssetsBundlePackages) package.IsStreamingAssets = true;
        return;
    }
    std::vector<AssetsBundlePackage> list =
        GameConfigData::appversion ? GameConfigData::appversion->AssetsBundles : std::vector<AssetsBundlePackage>();
    for (AssetsBundlePackage& package : list) {
        // Matched by name; a package that the present list doesn't know keeps the configuration's
        // own values. On a retry the present list is already the completed one from the attempt
        // before, so the copied values carry over.
        const auto authored = std::ranges::find(AssetsBundlePackages, package.BandleName, &AssetsBundlePackage::BandleName);
        if (authored == AssetsBundlePackages.end()) continue;
        package.IsStreamingAssets = authored->IsStreamingAssets;
        package.AssumedSize = authored->AssumedSize;
    }
    AssetsBundlePackages = std::move(list);
}

engine::Routine AssetsBundleHandle::DownloadAssets(std::size_t index, Outcome* outcome) {
    // A copy, since the routine waits below and a reference into the public list would dangle if
    // the list were replaced meanwhile.
    const AssetsBundlePackage package = AssetsBundlePackages[index];
    bundleName = package.BandleName;
    if (dictstore.contains(package.BandleName)) co_return;
    if (package.IsStreamingAssets) {
        try {
            Keep(package.BandleName, engine::Package::Open(localFolder / AssetsBundlePath::pathOutput / package.BandleName));
        } catch (const std::exception& e) {
            *outcome = Fail(package, e.what());
        }
        co_return;
    }
    engine::LogInfo("DownloadAssets : " + package.Url);
    // Checked before the request is made, so nothing is fetched from an address that verifypath
    // turns down. The text key goes straight to showWarning; failure is left as it was.
    if (!StrapiService::verifypath(package.Url)) {
        engine::LogError("Assetsbundle BadVerify!!!!!");
        problem = package.Url;
        showWarning("err_assetsbundlebadverify");
        *outcome = Outcome::refused;
        co_return;
    }
    engine::LogInfo("StreamingAssetBundle:" + package.BandleName + ":" + package.Url);
    // The version is derived from the Update text, the same way as in IsHere. Both must agree, or
    // a finished download would be taken for missing at the next start.
    current = engine::GetPackageCache().Fetch(package.Url, package.BandleName, engine::VersionOf(package.Update),
                                              IsDigest(package.Hash) ? package.Hash : "");
    co_await engine::Until([this] { return current.IsDone(); });
    if (current.IsOk()) Keep(package.BandleName, current.GetPackage());
    else *outcome = Fail(package, current.GetError(), current.IsDamaged() ? "err_assetsbundlebadverify" : "err_downloadassetsbundle");
}

void AssetsBundleHandle::Keep(const std::string& name, engine::Package package) {
    // Registered first, because the next line moves the package into the map. An entry already
    // there under the same name would not be replaced by emplace.
    engine::AddAssetPackage(package);
    dictstore.emplace(name, std::move(package));
    engine::LogInfo("DownloadAssets done is > " + name);
}

AssetsBundleHandle::Outcome AssetsBundleHandle::Fail(const AssetsBundlePackage& package, const std::string& reason, std::string_view key) {
    failure = key;
    problem = package.BandleName + ": " + reason;
    engine::LogError(package.Url + " : " + reason);
    return Outcome::failed;
}

void AssetsBundleHandle::OpenBuilt(const std::filesystem::path& folder) {
    AssetsBundleHandle& handle = *Init();
    handle.dictstore.clear();
    // Files without an extension are taken for packages, named after the file. Errors are not
    // caught here: a missing folder or an unreadable package throws to the caller.
    for (const auto& file : std::filesystem::directory_iterator(folder / AssetsBundlePath::pathOutput))
        if (!file.path().has_extension()) handle.Keep(file.path().filename(), engine::Package::Open(file.path()));
}

int AssetsBundleHandle::CountOfDone() const {
    // Counts open packages; one that is merely in the cache doesn't count until DownloadAssets has
    // opened it.
    return int(std::ranges::count_if(AssetsBundlePackages,
                                     [this](const AssetsBundlePackage& package) { return dictstore.contains(package.BandleName); }));
}

// An open package and its file stay until the program ends; a newer version is downloaded at the next start.
bool AssetsBundleHandle::IsHere(const AssetsBundlePackage& package) const {
    return package.IsStreamingAssets || dictstore.contains(package.BandleName) ||
           engine::GetPackageCache().Has(package.BandleName, engine::VersionOf(package.Update));
}
bool AssetsBundleHandle::IsCached() const {
    return std::ranges::all_of(AssetsBundlePackages, [this](const AssetsBundlePackage& package) { return IsHere(package); });
}

void AssetsBundleHandle::GiveUp(std::string_view name) {
    // Both places have to forget the package, because IsHere is satisfied by either of them.
    if (const auto found = dictstore.find(name); found != dictstore.end()) dictstore.erase(found);
    OnClear(name);
}

// The pointer stays valid while other packages are added, but not after GiveUp for this name or
// OpenBuilt.
const engine::Package* AssetsBundleHandle::GetAssetBundle(std::string_view name) const {
    const auto found = dictstore.find(name);
    return found == dictstore.end() ? nullptr : &found->second;
}

std::optional<std::string> AssetsBundleHandle::OnLoadAsset(std::string_view name, std::string_view fullName) const {
    const engine::Package* package = GetAssetBundle(name);
    const engine::Package::Entry* entry = package ? package->Find(fullName) : nullptr;
    if (!entry) return {};
    // Data that can't be read is logged and then looks to the caller like a missing asset.
    try {
        return package->Load(*entry);
    } catch (const std::exception& e) {
        engine::LogError(std::string(fullName) + ": " + e.what());
        return {};
    }
}
