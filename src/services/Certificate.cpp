/*
 * Makes, stores and checks a server's P-256 key and self-signed certificate, and returns the
 * certificate's fingerprint. PrepareCertificate calls Make when either file is missing and then
 * reads both back from disk, so new and old pairs pass the same checks. The OpenSSL objects are
 * owned by unique_ptrs that call the matching free function.
 */
#include "services/Certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

#include <memory>
#include <stdexcept>

#include "core/Digest.h"
#include "core/Files.h"
#include "services/DamagedFile.h"

namespace services {

namespace {

template <auto free> struct Freed {
    template <class T> void operator()(T* t) const { free(t); }
};
using Certificate = std::unique_ptr<X509, Freed<X509_free>>;
using Key = std::unique_ptr<EVP_PKEY, Freed<EVP_PKEY_free>>;
using Memory = std::unique_ptr<BIO, Freed<BIO_free>>;

// OpenSSL reports a failed creation with null, which becomes an exception here. Make also calls it
// with null to throw when signing fails.
template <class T> T* Must(T* made) {
    return made ? made : throw std::runtime_error("the server's certificate cannot be made or read");
}

// The pointer leads into the BIO's own buffer, so the text is copied before the BIO is freed.
std::string TextOf(BIO* memory) {
    char* text = nullptr;
    const long size = BIO_get_mem_data(memory, &text);
    return {text, std::size_t(size)};
}

void Make(const std::filesystem::path& certificateFile, const std::filesystem::path& keyFile) {
    const Key key(Must(EVP_EC_gen("P-256")));
    const Certificate certificate(Must(X509_new()));
    X509_set_version(certificate.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate.get()), 1);
    // Validity starts a day early, so that a caller whose clock is somewhat behind accepts the
    // certificate. It ends after 36500 days.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -24 * 3600);
    X509_time_adj_ex(X509_getm_notAfter(certificate.get()), 100 * 365, 0, nullptr);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("TheZarnik server"), -1, -1, 0);
    // Issuer and subject are the same, as the certificate signs itself. All fields must be set
    // before X509_sign, since the signature covers them.
    X509_set_issuer_name(certificate.get(), name);
    if (!X509_sign(certificate.get(), key.get(), EVP_sha256())) Must<void>(nullptr);

    const Memory keyText(Must(BIO_new(BIO_s_mem()))), certificateText(Must(BIO_new(BIO_s_mem())));
    PEM_write_bio_PrivateKey(keyText.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_bio_X509(certificateText.get(), certificate.get());
    // If the first start breaks off between the two writes, the certificate is missing and the
    // next start makes both again.
    core::WriteFile(keyFile, TextOf(keyText.get()), core::ReadableBy::owner);
    core::WriteFile(certificateFile, TextOf(certificateText.get()));
}

template <class T, class Reader> T* Read(const std::filesystem::path& file, Reader reader) {
    // An unreadable file counts as empty: the reader finds no PEM in it and returns null, which
    // the caller reports as damage. The BIO does not copy the text, so the text must outlive it.
    const std::string text = core::ReadFile(file).value_or("");
    const Memory memory(Must(BIO_new_mem_buf(text.data(), int(text.size()))));
    return reader(memory.get(), nullptr, nullptr, nullptr);
}

}  // namespace

std::string PrepareCertificate(const std::filesystem::path& certificateFile, const std::filesystem::path& keyFile) {
    if (!std::filesystem::exists(certificateFile) || !std::filesystem::exists(keyFile)) Make(certificateFile, keyFile);
    const Certificate certificate(Read<X509>(certificateFile, PEM_read_bio_X509));
    const Key key(Read<EVP_PKEY>(keyFile, PEM_read_bio_PrivateKey));
    const std::vector both{keyFile, certificateFile};  // neither is of use alone
    if (!certificate) throw DamagedFile({certificateFile, keyFile}, "this is not a certificate");
    if (!key) throw DamagedFile(both, "this is not a key");
    if (!X509_check_private_key(certificate.get(), key.get()))
        throw DamagedFile(both, "this is not the key of " + certificateFile.filename().string());
    core::Digest digest{};
    // The digest is taken over the binary (DER) form, so the layout of the PEM text does not
    // affect it.
    X509_digest(certificate.get(), EVP_sha256(), digest.data(), nullptr);
    return core::Hex(digest);
}

}  // namespace services
