/*
 * Writes and reads archives made of a mark, the length of the index, the index, and then the bytes
 * of all assets back to back. The index stores sizes but no offsets, so its order must be that of
 * the bytes; WritePackage() uses one list for both, and ReadIndex() adds the sizes up again.
 * Open() checks the head and the index, and Load() later reads a single asset through the same
 * open file and compares its digest. Copies of a Package share that file, which is closed with the
 * last of them.
 */
#include "engine/files/Package.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <unordered_set>

#include "engine/files/Bytes.h"

namespace engine {
namespace {

constexpr std::string_view mark = "pack\x01";
// 64 MiB. The length comes from the file, and this limits how much memory it can make Open()
// allocate.
constexpr std::uint32_t maxIndexSize = 64 << 20;

// Names must not lead out of the package, which may come from anywhere.
bool IsSoundName(std::string_view name) {
    if (name.empty() || name.size() > 1024 || name.front() == '/') return false;
    // As unsigned char, the bytes of UTF-8 letters are above 127 and pass; as negative numbers
    // they would count as control characters.
    if (std::ranges::any_of(name, [](unsigned char c) { return c < ' ' || c == '\\' || c == ':'; })) return false;
    // The <= gives a trailing slash an empty last part: after "a" in "a/", from is 2, equal to the
    // size, and the name is refused. "a//b" fails in the same way.
    for (std::size_t from = 0; from <= name.size();) {
        const std::size_t to = std::min(name.find('/', from), name.size());
        const std::string_view part = name.substr(from, to - from);
        if (part.empty() || part == "." || part == "..") return false;
        from = to + 1;
    }
    return true;
}

std::string WriteIndex(const std::vector<PackedAsset>& assets) {
    ByteWriter index;
    index.Put(std::uint32_t(assets.size()));
    for (const PackedAsset& asset : assets) {
        if (!IsSoundName(asset.name)) throw BadBytes("an asset cannot be named \"" + asset.name + '"');
        // ReadIndex() takes the fields in exactly this order and these widths.
        index.Text(asset.name);
        index.Put(KindOfAsset(asset.name));
        index.Put(std::uint64_t(asset.bytes.size()));
        index.Put(core::Sha256(asset.bytes));
    }
    // A member of a local object is copied on return unless it is moved explicitly.
    return std::move(index.bytes);
}

std::vector<Package::Entry> ReadIndex(std::string_view bytes, std::uint64_t offset, std::uint64_t fileSize) {
    ByteReader index(bytes);
    // The least an entry can take: 4 bytes of name length, 1 of kind, 8 of size and 32 of digest.
    // Count() thus refuses an absurd count before the vector is allocated; 90 bytes allow at most
    // 2 entries.
    std::vector<Package::Entry> entries(index.Count(45));
    // These views point into the names of the entries, which works because the vector already has
    // its full size and never moves them.
    std::unordered_set<std::string_view> names;
    for (Package::Entry& entry : entries) {
        entry.name = index.Text();
        entry.kind = AssetKind(index.Get<std::uint8_t>());
        entry.size = index.Get<std::uint64_t>();
        entry.digest = index.Get<core::Digest>();
        entry.offset = offset;
        // Relies on prefab being the last kind. A kind added after it must take its place here.
        if (entry.kind > AssetKind::prefab) throw BadBytes("unknown kind of asset");
        if (!IsSoundName(entry.name) || !names.insert(entry.name).second) throw BadBytes("invalid name \"" + entry.name + '"');
        // The offset never exceeds fileSize, so the subtraction cannot wrap, whereas offset + size
        // could. With a file of 100 bytes and offset 60, size 40 passes and 41 is refused.
        if (entry.size > fileSize - offset) throw BadBytes("cut short");
        offset += entry.size;
    }
    if (!index.AtEnd()) throw BadBytes("index too long");
    return entries;
}

}  // namespace

struct Package::File {
    explicit File(const std::filesystem::path& p) : name(p.string()), handle(::open(p.c_str(), O_RDONLY | O_CLOEXEC)) {
        // A constructor that throws runs no destructor, so close() never sees the invalid handle.
        if (handle < 0) throw BadBytes(name + ": " + std::generic_category().message(errno));
    }
    ~File() { ::close(handle); }
    File(const File&) = delete;

    // Returns exactly the bytes asked for or throws. pread() may deliver fewer or be interrupted,
    // hence the loop; 0 means that the file ended too early. It leaves the file position alone, so
    // users of the shared handle do not disturb each other.
    std::string ReadAt(std::uint64_t offset, std::uint64_t size) const {
        std::string bytes(size, 0);
        for (std::size_t done = 0; done < size;) {
            const ssize_t count = ::pread(handle, bytes.data() + done, size - done, off_t(offset + done));
            if (count == 0 || (count < 0 && errno != EINTR)) throw BadBytes(name + ": cannot be read");
            if (count > 0) done += std::size_t(count);
        }
        return bytes;
    }

    const std::string name;
    const int handle;
};

AssetKind KindOfAsset(std::string_view fullName) {
    static constexpr std::pair<std::string_view, AssetKind> kinds[] = {
        {".png", AssetKind::picture}, {".jpg", AssetKind::picture}, {".mesh", AssetKind::mesh},  {".clip", AssetKind::clip},
        {".wav", AssetKind::sound},   {".ogg", AssetKind::sound},   {".mp3", AssetKind::sound},  {".ttf", AssetKind::font},
        {".txt", AssetKind::text},    {".json", AssetKind::json},   {".prefab", AssetKind::prefab},
    };
    // Letter case counts: "a.PNG" is of the kind other.
    for (const auto& [extension, kind] : kinds)
        if (fullName.ends_with(extension)) return kind;
    return AssetKind::other;
}

std::string WritePackage(const std::vector<PackedAsset>& assets) {
    const std::string index = WriteIndex(assets);
    ByteWriter out;
    out.bytes = mark;
    // Text() puts the four-byte length in front, which Open() reads as indexSize.
    out.Text(index);
    for (const PackedAsset& asset : assets) out.bytes += asset.bytes;
    return std::move(out.bytes);
}

Package Package::Open(const std::filesystem::path& path) {
    const auto file = std::make_shared<const File>(path);
    std::error_code failure;
    const std::uint64_t fileSize = std::filesystem::file_size(path, failure);
    if (failure) throw BadBytes(file->name + ": " + failure.message());
    try {
        constexpr std::size_t headSize = mark.size() + 4;
        if (fileSize < headSize) throw BadBytes("cut short");
        const std::string head = file->ReadAt(0, headSize);
        ByteReader in(head);
        in.Expect(mark);
        const auto indexSize = in.Get<std::uint32_t>();
        // The earlier check against headSize keeps this subtraction from wrapping.
        if (indexSize > maxIndexSize || indexSize > fileSize - headSize) throw BadBytes("cut short");
        // Asset bytes begin right after the index: the head takes 5 + 4 = 9 bytes, so with an
        // index of 100 bytes the first offset is 109.
        Package package;
        package.file = file;
        package.entries = ReadIndex(file->ReadAt(headSize, indexSize), headSize + indexSize, fileSize);
        return package;
    } catch (const BadBytes& fault) {
        throw BadBytes(file->name + ": not a valid package: " + fault.what());
    }
}

// Goes through the entries one by one. The pointer leads into this package's own list and must not
// outlive it.
const Package::Entry* Package::Find(std::string_view fullName) const {
    const auto found = std::ranges::find(entries, fullName, &Entry::name);
    return found == entries.end() ? nullptr : &*found;
}

// The entry must come from this package, as its offset is applied to this file.
std::string Package::Load(const Entry& entry) const {
    std::string bytes = file->ReadAt(entry.offset, entry.size);
    if (core::Sha256(bytes) != entry.digest) throw BadBytes(file->name + ": " + entry.name + " is damaged");
    return bytes;
}

std::string Package::Load(std::string_view fullName) const {
    const Entry* entry = Find(fullName);
    if (!entry) throw BadBytes(file->name + ": holds no " + std::string(fullName));
    return Load(*entry);
}

}  // namespace engine
