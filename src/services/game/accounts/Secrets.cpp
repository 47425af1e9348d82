/*
 * Keeps the server's secret key in two files and derives from it the digests and ids of
 * credentials; tokens and new ids come straight from OpenSSL's random numbers. The constructor
 * settles the key before anything can be signed and then repairs the copies. Signing is an HMAC
 * with SHA-256, so the same credential gives the same result as long as the key stays.
 */
#include "services/game/accounts/Secrets.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "core/CheckedFile.h"
#include "core/Digest.h"
#include "core/Files.h"
#include "services/DamagedFile.h"
#include "services/game/storage/Database.h"

namespace services::game {

namespace {

core::Digest RandomBytes() {
    core::Digest bytes{};
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("this machine has no random numbers");
    return bytes;
}

// Formats them as a random UUID.
std::string IdOf(core::Digest bytes) {
    // These bits mark version 4 and the standard variant of a UUID. The other 122 of the first 128
    // stay as they are.
    bytes[6] = std::uint8_t((bytes[6] & 0x0f) | 0x40);
    bytes[8] = std::uint8_t((bytes[8] & 0x3f) | 0x80);
    std::string id = core::Hex(bytes).substr(0, 32);
    // The positions count the dashes already put in, so they must go in from left to right.
    for (const std::size_t dash : {8, 13, 18, 23}) id.insert(dash, 1, '-');
    return id;
}

}  // namespace

Secrets::Secrets(const std::filesystem::path& folder) : keyFile(folder / "game.key") {
    const std::array copies{keyFile, core::CopyOf(keyFile)};
    for (const auto& file : copies)
        if (key.empty()) key = core::ReadChecked(file, 64);
    // A file that exists but yields no key means damage, not a first start. Making a new key here
    // would change every digest and id.
    if (key.empty() && std::ranges::any_of(copies, [](const auto& file) { return std::filesystem::exists(file); }))
        Refuse("the key is damaged");
    if (key.empty()) key = NewToken();
    for (const auto& file : copies) {
        const std::string held = core::ReadChecked(file, 64), text = core::WithCheck(key);
        const bool isAnother = !held.empty() && held != key;  // possibly the right one: the database will tell
        // This restores a copy that is absent or unreadable from the other one, and leaves a sound
        // file unwritten.
        if (!isAnother && core::ReadFile(file) != text) core::WriteFile(file, text, core::ReadableBy::owner);
    }
}

void Secrets::Refuse(const std::string& reason) const {
    // The database files are named as well, since key and database only work as a pair.
    std::vector files{keyFile, core::CopyOf(keyFile)};
    for (auto& file : Database::FilesOf(keyFile.parent_path() / "game.db")) files.push_back(std::move(file));
    throw DamagedFile(files, reason);
}

core::Digest Secrets::Sign(std::string_view text) const {
    core::Digest digest{};
    // The key is used as its hex text, not as the bytes it stands for. Decoding it first would
    // change all digests.
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data(),
         nullptr);
    return digest;
}

std::string Secrets::DigestOf(std::string_view credential) const { return core::Hex(Sign(credential)); }
// The words in front keep ids apart from digests. Without them, an id would show most of the first
// half of the credential's digest.
std::string Secrets::IdFor(std::string_view credential) const { return IdOf(Sign("the id of " + std::string(credential))); }

std::string Secrets::NewToken() { return core::Hex(RandomBytes()); }

std::string Secrets::NewId() { return IdOf(RandomBytes()); }

}  // namespace services::game
