// Random tokens and ids, and the digests under which credentials are stored. Their key lies beside the database in a
// file that only its owner can read, so a copy of the database alone opens no account.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

namespace services::game {

class Secrets {
public:
    explicit Secrets(const std::filesystem::path& keyFile);  // made when missing

    std::string DigestOf(std::string_view credential) const;

    static std::string NewToken();  // 256 random bits
    static std::string NewId();     // a random UUID in small letters

private:
    std::string key;
};

}  // namespace services::game
