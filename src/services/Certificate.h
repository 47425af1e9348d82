// The key and certificate that identify a server. They are made at the first start, and trusted by their fingerprint only.
#pragma once
#include <filesystem>
#include <string>

namespace services {

// Makes both files when one is missing; throws DamagedFile when one is damaged. Returns the certificate's SHA-256 in hex.
std::string PrepareCertificate(const std::filesystem::path& certificateFile, const std::filesystem::path& keyFile);

}  // namespace services
