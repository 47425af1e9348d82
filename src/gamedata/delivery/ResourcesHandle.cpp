/*
 * Maps a package, a path and a kind of file to the full name of an asset, and loads it by that
 * name. The private Find checks that the package is there and contains the asset, and the three
 * loaders return none when it gives an empty name. Texts are read from the package by full name,
 * while pictures and templates go through the engine, which wants the name without its extension.
 */
#include "gamedata/delivery/ResourcesHandle.h"

#include "core/Letters.h"
#include "engine/Template.h"
#include "engine/draw/Texture.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/AssetsBundlePath.h"

namespace {

using FileType = ResourcesHandle::FileType;

std::string FullName(std::string_view package, std::string_view path) {
    return std::string(AssetsBundlePath::pathInput) + '/' + std::string(package) + '/' + std::string(path);
}

// The asset's full name in the package; empty when it isn't there.
std::string Find(std::string_view package, std::string_view path, FileType type) {
    // Tries png before jpg, so png wins when a picture exists as both.
    if (type == FileType::img) {
        const std::string png = Find(package, path, FileType::png);
        return png.empty() ? Find(package, path, FileType::jpg) : png;
    }
    const AssetsBundleHandle* handle = AssetsBundleHandle::instance();
    const engine::Package* bundle = handle ? handle->GetAssetBundle(package) : nullptr;
    std::string name = FullName(package, path);
    // "ActionIcon/act_dig" gets ".png" here, while "notes.txt" stays as it is.
    if (path.find('.') == path.npos) name += '.' + std::string(core::NameOf(type));
    return bundle && bundle->Find(name) ? name : std::string();
}

// Cuts at the last dot only, so "fox.v2.prefab" becomes "fox.v2".
std::string WithoutEnding(const std::string& name) { return name.substr(0, name.rfind('.')); }

}  // namespace

void ResourcesHandle::Init(std::function<void(bool)> done) {
    // The lambda around showDownload looks it up when the download page is needed, so it may be
    // filled in after this call. On failure the warning is shown before done hears of it.
    AssetsBundleHandle::Init()->OnStartDownloading(false, [] { showDownload(); }, [done = std::move(done)](bool isOk) {
        if (!isOk) AssetsBundleHandle::showWarning(AssetsBundleHandle::instance()->failure);
        done(isOk);
    });
}

std::optional<std::string> ResourcesHandle::Load(std::string_view package, std::string_view path, FileType type) {
    const std::string name = Find(package, path, type);
    // A name that was found proves that the handle exists, so instance() needs no check here.
    return name.empty() ? std::nullopt : AssetsBundleHandle::instance()->OnLoadAsset(package, name);
}

// The engine caches pictures and templates by name and shares them with the templates that use them.
engine::Texture* ResourcesHandle::LoadTexture(std::string_view package, std::string_view path, FileType type) {
    const std::string name = Find(package, path, type);
    return name.empty() ? nullptr : engine::Load<engine::Texture>(WithoutEnding(name));
}
engine::Template* ResourcesHandle::LoadTemplate(std::string_view package, std::string_view path) {
    const std::string name = Find(package, path, FileType::prefab);
    return name.empty() ? nullptr : engine::Load<engine::Template>(WithoutEnding(name));
}

std::vector<std::string> ResourcesHandle::LoadAll(std::string_view package, std::string_view path) {
    std::vector<std::string> found;
    const AssetsBundleHandle* handle = AssetsBundleHandle::instance();
    const engine::Package* bundle = handle ? handle->GetAssetBundle(package) : nullptr;
    if (!bundle) return found;
    // The search text begins with the package's folder, so an empty path matches everything below
    // it. End a folder with a slash: "Map" would also match "MapIcon/a.png". Case is ignored only
    // in comparing; the names returned keep their own.
    const std::string wanted = core::ToLower(FullName(package, path));
    for (const engine::Package::Entry& entry : bundle->Entries())
        if (core::ToLower(entry.name).find(wanted) != std::string::npos) found.push_back(entry.name);
    return found;
}
