/*
 * Turns a kind and a name into a path and loads the asset, either through ResourcesHandle from a
 * downloaded package or from the folders shipped with the game. For templates, PackageOf makes
 * that choice. Single pictures pass through LoadKept, which shares the lists held by GetPath,
 * while calls for a whole folder gather names first and hand them to LoadEach. A downloaded asset
 * is found only once its package is there, so Init has to come first.
 */
#include "gamedata/delivery/LoadAssetsCenter.h"

#include <list>

#include "engine/Log.h"
#include "engine/draw/Texture.h"
#include "engine/files/Assets.h"
#include "gamedata/delivery/AssetsBundleHandle.h"

namespace {

using PrefabsType = LoadAssetsCenter::PrefabsType;

// The package of a kind; empty for kinds shipped with the game.
std::string_view PackageOf(PrefabsType type) {
    switch (type) {
        case PrefabsType::Character: return LoadAssetsCenter::AssetsPath::character;
        case PrefabsType::Environment: return LoadAssetsCenter::AssetsPath::environment;
        case PrefabsType::Background: return LoadAssetsCenter::AssetsPath::background;
        // A new kind lands here until it gets a case of its own, and is then looked for below
        // Prefabs/.
        default: return {};
    }
}

std::string BuiltInFolder(PrefabsType type) { return "Prefabs/" + std::string(core::NameOf(type)) + '/'; }

// Loads those of the assets that have one of the extensions, by their name without it.
template <class T> std::vector<T*> LoadEach(const std::vector<std::string>& names, std::initializer_list<std::string_view> endings) {
    // The extension is cut off because the engine loads by name without it: "a/fox.prefab" is
    // loaded as "a/fox". Names with other endings and assets that fail to load are left out, so
    // the list can be shorter than the names and holds no null.
    std::vector<T*> list;
    for (const std::string& name : names)
        for (const std::string_view ending : endings)
            if (name.ends_with(ending))
                if (T* one = engine::Load<T>(name.substr(0, name.size() - ending.size()))) list.push_back(one);
    return list;
}

engine::Texture* LoadKept(LoadAssetsCenter::ImagePath folder, std::string_view key, const std::string& path) {
    Service::Var::Textures& kept = LoadAssetsCenter::GetPath(folder).textures;
    if (engine::Texture* there = kept[key].Get()) return there;
    // A picture that isn't found is not kept, so the next request searches the package again.
    engine::Texture* picture = ResourcesHandle::LoadTexture(LoadAssetsCenter::AssetsPath::texture, path);
    if (picture) kept.Add(key, picture);
    return picture;
}

}  // namespace

std::vector<LoadAssetsCenter::Map> LoadAssetsCenter::LoadMaps() {
    std::vector<Map> maps;
    // The empty path matches the whole package. LoadAll gives no names when there is no handle, so
    // instance() is not null inside the loop.
    for (const std::string& name : ResourcesHandle::LoadAll(AssetsPath::maps, ""))
        if (name.ends_with(".txt"))
            if (auto text = AssetsBundleHandle::instance()->OnLoadAsset(AssetsPath::maps, name))
                maps.push_back({name.substr(name.rfind('/') + 1, name.rfind('.') - name.rfind('/') - 1), std::move(*text)});
    return maps;
}

engine::Template* LoadAssetsCenter::Load(PrefabsType type, std::string_view name) {
    if (const std::string_view package = PackageOf(type); !package.empty()) return ResourcesHandle::LoadTemplate(package, name);
    // Built-in templates are checked with their extension but loaded without it, as in
    // "Prefabs/Weapon/axe.prefab" and "Prefabs/Weapon/axe".
    const std::string fullName = BuiltInFolder(type) + std::string(name);
    return engine::HasAsset(fullName + ".prefab") ? engine::Load<engine::Template>(fullName) : nullptr;
}

LoadAssetsCenter::Templates LoadAssetsCenter::LoadAll(PrefabsType type) {
    const std::string_view package = PackageOf(type);
    return package.empty() ? BuiltIn(BuiltInFolder(type)) : LoadEach<engine::Template>(ResourcesHandle::LoadAll(package, ""), {".prefab"});
}

LoadAssetsCenter::Templates LoadAssetsCenter::BuiltIn(const std::string& folder) {
    std::vector<std::string> names = engine::FindAssets(folder);
    // Only names that begin with the folder may stay, whatever else the search returns.
    std::erase_if(names, [&](const std::string& name) { return !name.starts_with(folder); });
    return LoadEach<engine::Template>(names, {".prefab"});
}

// Accessories ignore the avatar, since all avatars share one folder; skins have a folder for each
// avatar. An empty costumeId leaves the folder with its slash, which LoadCostumes relies on. Other
// types give an empty path, which both callers take as "nothing to load".
std::string LoadAssetsCenter::CostumePath(Costume::CostumeType type, std::string_view avatarId, std::string_view costumeId) {
    switch (type) {
        case Costume::CostumeType::Accessorie: return "AvatarAccessorie/" + std::string(costumeId);
        case Costume::CostumeType::Skin: return "AvatarCostume/" + std::string(avatarId) + '/' + std::string(costumeId);
        default: return {};
    }
}

engine::Template* LoadAssetsCenter::LoadCostume(Costume::CostumeType type, std::string_view avatarId, std::string_view costumeId) {
    const std::string path = CostumePath(type, avatarId, costumeId);
    return path.empty() ? nullptr : ResourcesHandle::LoadTemplate(AssetsPath::costume, path);
}

LoadAssetsCenter::Templates LoadAssetsCenter::LoadCostumes(Costume::CostumeType type, std::string_view avatarId) {
    const std::string path = CostumePath(type, avatarId, {});
    // LoadAll looks for the text anywhere in a name, so the slash at the end of the path matters:
    // "AvatarCostume/fox/" does not match the costumes of an avatar called "fox2".
    return path.empty() ? Templates() : LoadEach<engine::Template>(ResourcesHandle::LoadAll(AssetsPath::costume, path), {".prefab"});
}

// ---- Pictures ----

LoadAssetsCenter::imageData& LoadAssetsCenter::GetPath(ImagePath folder) {
    // A list, not a vector: callers hold references to its elements, and these must stay valid
    // when another folder is added.
    static std::list<imageData> imageDatas;
    for (imageData& data : imageDatas)
        if (data.path == folder) return data;
    return imageDatas.emplace_back(imageData{folder, {}});
}

engine::Texture* LoadAssetsCenter::LoadImage(ImagePath folder, std::string_view name) {
    // The key is the bare name, which is enough because each folder has its own list of kept
    // pictures.
    const std::string start = folder == ImagePath::None ? "" : std::string(core::NameOf(folder)) + '/';
    return LoadKept(folder, name, start + std::string(name));
}

// Cached by kind and name, since two kinds may have an item of the same name.
engine::Texture* LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType kind, std::string_view name) {
    const std::string key = std::string(core::NameOf(kind)) + '/' + std::string(name);
    return LoadKept(ImagePath::ItemBag, key, "ItemBag/" + key);
}

LoadAssetsCenter::Textures LoadAssetsCenter::LoadAllImage(ImagePath folder) {
    // Whole folders go straight to the engine and neither read nor fill the pictures kept by
    // LoadKept.
    return LoadEach<engine::Texture>(ResourcesHandle::LoadAll(AssetsPath::texture, std::string(core::NameOf(folder)) + '/'),
                                     {".png", ".jpg"});
}
LoadAssetsCenter::Textures LoadAssetsCenter::LoadAllItembugImage(ItemBag::ItemBagType kind) {
    return LoadEach<engine::Texture>(ResourcesHandle::LoadAll(AssetsPath::texture, "ItemBag/" + std::string(core::NameOf(kind)) + '/'),
                                     {".png", ".jpg"});
}

engine::Template* LoadAssetsCenter::Stock::Find(std::string_view path, std::string_view row) {
    if (engine::Template** kept = dict.Find(path)) return *kept;
    engine::Template* found = Load(m_type, path);
    // Only templates that were found are stored. A missing one is searched for and logged again at
    // each call, so every row that asks for it shows up in the log.
    if (found) return dict[path] = found;
    engine::LogError("Stock Find NotFound : [" + std::string(core::NameOf(m_type)) + '/' + std::string(path) + ']' +
                     (row.empty() ? "" : ", which \"" + std::string(row) + "\" asks for"));
    return nullptr;
}
