/*
 * Reads, lists, replaces and deletes files by their names below one folder. Read and Write report
 * failures as Faults, while Remove ignores them.
 */
#include "builder/Folder.h"

#include <unistd.h>

#include <algorithm>
#include <fstream>
#include <functional>
#include <thread>

#include "builder/Fault.h"

namespace builder {
namespace fs = std::filesystem;

// Walks only the folder part of `start`: for "a/b" it searches "a" and keeps names that begin with
// "a/b". The sort is needed because directories are listed in no fixed order.
std::vector<std::string> Folder::Names(std::string_view start, std::string_view end) const {
    std::vector<std::string> names;
    const fs::path top = path / fs::path(start).parent_path();
    if (!fs::is_directory(top)) return names;
    for (const auto& entry : fs::recursive_directory_iterator(top)) {
        std::string name = entry.path().lexically_relative(path).generic_string();
        if (entry.is_regular_file() && name.starts_with(start) && name.ends_with(end)) names.push_back(std::move(name));
    }
    std::ranges::sort(names);
    return names;
}

std::string Folder::Read(const std::string& name) const {
    std::ifstream in(path / name, std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(in), {}};
    if (!in) throw Faults({{name, 0, "cannot be read"}});
    return bytes;
}

void Folder::Write(const std::string& name, std::string_view bytes) const {
    const fs::path file = path / name;
    fs::create_directories(file.parent_path());
    fs::path beside = file;
    // Process and thread are in the name so that parallel writers don't share a file. The rename
    // at the end then replaces the old file in one step, and a failed write leaves it as it was.
    beside += "." + std::to_string(::getpid()) + "-" + std::to_string(std::hash<std::thread::id>{}(std::this_thread::get_id())) + ".new";
    std::ofstream out(beside, std::ios::binary);
    out.write(bytes.data(), std::streamsize(bytes.size()));
    out.close();
    if (!out) {
        fs::remove(beside);
        throw Faults({{file.string(), 0, "cannot be written; is the disk full?"}});
    }
    fs::rename(beside, file);
}

void Folder::Remove(const std::string& name) const {
    std::error_code ignored;
    fs::remove(path / name, ignored);
    // Goes up through the emptied folders: after "a/b/c", first "a/b", then "a". The relative path
    // ends empty, so the top folder itself stays.
    for (fs::path parent = fs::path(name).parent_path(); !parent.empty() && fs::is_empty(path / parent, ignored);
         parent = parent.parent_path())
        fs::remove(path / parent, ignored);
}

}  // namespace builder
