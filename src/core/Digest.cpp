/*
 * Computes digests with OpenSSL and spells bytes as lower-case hexadecimal, two digits each.
 */
#include "core/Digest.h"

#include <openssl/evp.h>
#include <openssl/sha.h>

namespace core {

Digest Sha256(std::string_view bytes) {
    Digest digest;
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest.data());
    return digest;
}

std::string Md5(std::string_view bytes) {
    std::string digest(16, '\0');
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_md5(), nullptr);
    return Hex(digest);
}

std::string Hex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        // The high half comes first, so 0x3a becomes "3a". The byte must be unsigned: a negative
        // char would shift to a negative index.
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
std::string Hex(const Digest& digest) { return Hex({reinterpret_cast<const char*>(digest.data()), digest.size()}); }

}  // namespace core
