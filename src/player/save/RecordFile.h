// A player's record as a file on this device: Save/<user id>.thezarnik. These functions touch nothing but the file, so any
// thread may call them.
#pragma once
#include <filesystem>
#include <optional>

#include "player/record/UserProperty.h"

namespace RecordFile {

std::filesystem::path getPath();  // the folder
std::filesystem::path getFilePath(std::string_view userID);

// The file's text, indented so that a player can read it. Its hash tells whether somebody changed it; white space doesn't count.
struct Text {
    explicit Text(std::string_view json);
    std::string text, hash;
};

struct Reading {
    std::optional<User::UserProperty> record;
    std::string hash;
    std::string fault;  // why there is a file but no record
};
Reading Read(const std::filesystem::path&);

}  // namespace RecordFile
