// Random tokens and ids, and the digests under which credentials are stored. Their key is beside the database in two files that only
// their owner can read: so a copy of the database alone opens no account, and one damaged file locks nobody out.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "core/Digest.h"

namespace services::game {

class Secrets {
public:
    explicit Secrets(const std::filesystem::path& folder);  // its "game.key" is made when there is none
    // Throws a DamagedFile: with another key, players without a password would lose their accounts.
    [[noreturn]] void Refuse(const std::string& reason) const;

    std::string DigestOf(std::string_view credential) const;
    // The id for a new account with this credential. It is always the same: if the database is lost, the player's device still finds
    // what it keeps under that id.
    std::string IdFor(std::string_view credential) const;

    static std::string NewToken();  // 256 random bits
    static std::string NewId();     // a random UUID in small letters

private:
    const std::filesystem::path keyFile;
    core::Digest Sign(std::string_view) const;
    std::string key;
};

}  // namespace services::game
