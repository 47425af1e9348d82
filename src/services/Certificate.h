// The key with which a server proves who it is. It is made at the first start and vouched for by its fingerprint only.
#pragma once
#include <filesystem>
#include <string>

namespace services {

// Makes both files when one is missing; throws DamagedFile when one is not what it should be. Returns the certificate's SHA-256 in hex.
std::string PrepareCertificate(const std::filesystem::path& certificateFile, const std::filesystem::path& keyFile);

}  // namespace services
