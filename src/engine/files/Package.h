// An archive of assets in a fixed order, each with its full name, kind and digest.
//
//     const Package costumes = Package::Open(file);           // throws BadBytes when the file is damaged
//     std::string bytes = costumes.Load("costume/fox/knight.mesh");
//
// Only the index is read at first. Every asset is checked against its digest when it is loaded. The file stays open, so
// that it may be removed meanwhile: another running copy of the game may have fetched a newer one.
#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Digest.h"

namespace engine {

enum class AssetKind : std::uint8_t { other, picture, mesh, clip, sound, font, text, json, prefab };

// The kind of an asset, by the extension of its name.
AssetKind KindOfAsset(std::string_view fullName);

class Package {
public:
    struct Entry {
        std::string name;
        AssetKind kind = AssetKind::other;
        std::uint64_t offset = 0, size = 0;
        core::Digest digest{};
    };

    static Package Open(const std::filesystem::path& file);
    const std::vector<Entry>& Entries() const { return entries; }
    const Entry* Find(std::string_view fullName) const;
    std::string Load(const Entry&) const;                // throws BadBytes when the asset is damaged
    std::string Load(std::string_view fullName) const;   // throws BadBytes when there is none

private:
    struct File;
    std::shared_ptr<const File> file;
    std::vector<Entry> entries;
};

struct PackedAsset {
    std::string name, bytes;
};

// The bytes of a package file that holds the assets in this order.
std::string WritePackage(const std::vector<PackedAsset>& assets);

}  // namespace engine
