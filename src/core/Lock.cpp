/*
 * Encrypts a text with AES-256 in GCM mode through OpenSSL, and writes the result as hex digits.
 * Lock puts nonce, tag and ciphertext into one buffer; Unlock takes the same layout apart and
 * gives the text out only when the tag fits. A change to the layout, the digest or the hex form
 * makes texts locked earlier unreadable.
 */
#include "core/Lock.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "core/Digest.h"

namespace core {

namespace {

// The locked text: nonce, authentication tag, ciphertext.
constexpr std::size_t onceBytes = 12, sealBytes = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype([](EVP_CIPHER_CTX* c) { EVP_CIPHER_CTX_free(c); })>;
unsigned char* Bytes(std::string& text, std::size_t from = 0) { return reinterpret_cast<unsigned char*>(text.data() + from); }
const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

// Accepts lower-case digits in pairs: "3f" is 3 * 16 + 15 = 63. An odd length or any other
// character gives none.
std::optional<std::string> FromHex(std::string_view hex) {
    if (hex.size() % 2) return {};
    std::string bytes;
    for (std::size_t i = 0; i < hex.size(); i += 2) {
        int value = 0;
        for (const char c : hex.substr(i, 2)) {
            const bool isDigit = c >= '0' && c <= '9';
            if (!isDigit && !(c >= 'a' && c <= 'f')) return {};
            value = value * 16 + (isDigit ? c - '0' : c - 'a' + 10);
        }
        bytes += char(value);
    }
    return bytes;
}

}  // namespace

std::string Lock(std::string_view text, std::string_view key) {
    const Digest digest = Sha256(key);
    // In GCM the ciphertext is as long as the text, so all three parts can be written in place.
    std::string locked(onceBytes + sealBytes + text.size(), '\0');
    const Cipher cipher(EVP_CIPHER_CTX_new());
    int size = 0;
    // The order matters: the nonce must be drawn before the setup reads it, and the tag exists
    // only after the final step. A nonce must not be used twice with the same key.
    const bool isLocked =
        cipher && RAND_bytes(Bytes(locked), onceBytes) == 1 &&
        EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, digest.data(), Bytes(locked)) == 1 &&
        EVP_EncryptUpdate(cipher.get(), Bytes(locked, onceBytes + sealBytes), &size, Bytes(text), int(text.size())) == 1 &&
        EVP_EncryptFinal_ex(cipher.get(), Bytes(locked, locked.size()), &size) == 1 &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, sealBytes, Bytes(locked, onceBytes)) == 1;
    if (!isLocked) throw std::runtime_error("a text could not be locked");
    return Hex(locked);
}

std::optional<std::string> Unlock(std::string_view hex, std::string_view key) {
    std::optional<std::string> locked = FromHex(hex);
    // Exactly 28 bytes is a locked empty text; anything shorter lacks a full nonce and tag.
    if (!locked || locked->size() < onceBytes + sealBytes) return {};
    const Digest digest = Sha256(key);
    const std::string_view inside = std::string_view(*locked).substr(onceBytes + sealBytes);
    std::string text(inside.size(), '\0');
    const Cipher cipher(EVP_CIPHER_CTX_new());
    int size = 0;
    // The text is decrypted before it is verified. The tag has to be set before the final step,
    // which compares it, so text is handed out only if that succeeds.
    const bool isOpen = cipher && EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, digest.data(), Bytes(*locked)) == 1 &&
                        EVP_DecryptUpdate(cipher.get(), Bytes(text), &size, Bytes(inside), int(inside.size())) == 1 &&
                        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, sealBytes, Bytes(*locked, onceBytes)) == 1 &&
                        EVP_DecryptFinal_ex(cipher.get(), Bytes(text, text.size()), &size) == 1;
    return isOpen ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace core
