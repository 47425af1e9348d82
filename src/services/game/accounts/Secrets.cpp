#include "services/game/accounts/Secrets.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <stdexcept>

#include "core/Digest.h"
#include "core/Files.h"

namespace services::game {

namespace {

core::Digest RandomBytes() {
    core::Digest bytes{};
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("this machine has no random numbers");
    return bytes;
}

}  // namespace

Secrets::Secrets(const std::filesystem::path& keyFile) {
    if (!std::filesystem::exists(keyFile)) core::WriteFile(keyFile, NewToken(), core::ReadableBy::owner);
    key = core::ReadFile(keyFile).value_or("");
    if (key.size() < 64) throw std::runtime_error(keyFile.string() + ": the key is cut off");
}

std::string Secrets::DigestOf(std::string_view credential) const {
    core::Digest digest{};
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(credential.data()), credential.size(), digest.data(), nullptr);
    return core::Hex(digest);
}

std::string Secrets::NewToken() { return core::Hex(RandomBytes()); }

std::string Secrets::NewId() {
    core::Digest bytes = RandomBytes();
    bytes[6] = std::uint8_t((bytes[6] & 0x0f) | 0x40);
    bytes[8] = std::uint8_t((bytes[8] & 0x3f) | 0x80);
    std::string id = core::Hex(bytes).substr(0, 32);
    for (const std::size_t dash : {8, 13, 18, 23}) id.insert(dash, 1, '-');
    return id;
}

}  // namespace services::game
