/*
 * Turns a user id into a path, and a record's JSON into the text and hash to be stored. Read puts
 * a file's content through Text again, so both hashes come from the same layout.
 */
#include "player/save/RecordFile.h"

#include <algorithm>

#include "core/Digest.h"
#include "engine/Files.h"

namespace fs = std::filesystem;

fs::path RecordFile::getPath() { return engine::GetDataFolder() / "Save"; }

fs::path RecordFile::getFilePath(std::string_view userID) {
    // The id comes from a server, which must not choose where this game writes.
    const bool isName = !userID.empty() && std::ranges::all_of(userID, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' || c == '_';
    });
    // An id such as "a/b" becomes the 64 hex digits of its SHA-256.
    return getPath() / ((isName ? std::string(userID) : core::Hex(core::Sha256(userID))) + ".thezarnik");
}

RecordFile::Text::Text(std::string_view json)
    : text(core::ToJson(core::Json::Parse(json), {.indent = true})), hash(core::Hex(core::Sha256(text))) {
    // Added after hashing; parsing drops it again, so Read gets the same hash.
    text += '\n';
}

RecordFile::Reading RecordFile::Read(const fs::path& file) {
    Reading reading;
    std::error_code error;
    // A check that fails is not taken for a missing file.
    if (!fs::exists(file, error) && !error) return reading;
    const auto text = core::ReadFile(file);
    if (!text) {
        reading.fault = file.string() + " cannot be read";
        return reading;
    }
    try {
        reading.hash = Text(*text).hash;
        reading.record = User::UserProperty::Deserialize(*text);
    } catch (const std::exception& e) {
        reading.fault = e.what();
    }
    return reading;
}
