// Random tokens and ids, and the digests under which credentials are stored. Their key lies beside the database in
// two files that only their owner can read, so a copy of the database alone opens no account, and one bad bit closes none.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

#include "core/Digest.h"

namespace services::game {

class Secrets {
public:
    explicit Secrets(const std::filesystem::path& folder);  // its "game.key" is made when there is none
    // Nobody without a password finds his account again by another key than that of the database.
    [[noreturn]] void Refuse(const std::string& reason) const;

    std::string DigestOf(std::string_view credential) const;
    // The id of an account that begins with this credential: the same again should the database be lost, so that what
    // the player's device keeps under it stays his.
    std::string IdFor(std::string_view credential) const;

    static std::string NewToken();  // 256 random bits
    static std::string NewId();     // a random UUID in small letters

private:
    const std::filesystem::path keyFile;
    core::Digest Sign(std::string_view) const;
    std::string key;
};

}  // namespace services::game
