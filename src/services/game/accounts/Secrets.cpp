#include "services/game/accounts/Secrets.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <stdexcept>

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

// As a random UUID.
std::string IdOf(core::Digest bytes) {
    bytes[6] = std::uint8_t((bytes[6] & 0x0f) | 0x40);
    bytes[8] = std::uint8_t((bytes[8] & 0x3f) | 0x80);
    std::string id = core::Hex(bytes).substr(0, 32);
    for (const std::size_t dash : {8, 13, 18, 23}) id.insert(dash, 1, '-');
    return id;
}

}  // namespace

Secrets::Secrets(const std::filesystem::path& folder) : keyFile(folder / "game.key") {
    if (!std::filesystem::exists(keyFile)) core::WriteFile(keyFile, NewToken(), core::ReadableBy::owner);
    key = core::ReadFile(keyFile).value_or("");
    if (key.size() < 64) Refuse("the key is cut off");
}

void Secrets::Refuse(const std::string& reason) const {
    std::vector files{keyFile};
    for (auto& file : Database::FilesOf(keyFile.parent_path() / "game.db")) files.push_back(std::move(file));
    throw DamagedFile(files, reason);
}

core::Digest Secrets::Sign(std::string_view text) const {
    core::Digest digest{};
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest.data(),
         nullptr);
    return digest;
}

std::string Secrets::DigestOf(std::string_view credential) const { return core::Hex(Sign(credential)); }
std::string Secrets::IdFor(std::string_view credential) const { return IdOf(Sign("the id of " + std::string(credential))); }

std::string Secrets::NewToken() { return core::Hex(RandomBytes()); }

std::string Secrets::NewId() { return IdOf(RandomBytes()); }

}  // namespace services::game
