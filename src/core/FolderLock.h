// While it exists, other processes on this device wait before they change files in the same folder. It ends with the process, too.
//
//     const core::FolderLock lock(folder);
//     core::WriteFile(folder / "a", text);
#pragma once
#include <chrono>
#include <filesystem>

namespace core {

class FolderLock {
public:
    // Creates the folder. After `longest`, the caller goes on without the lock: its owner may hang.
    explicit FolderLock(const std::filesystem::path&, std::chrono::milliseconds longest = std::chrono::seconds(5));
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

private:
    int handle;
};

}  // namespace core
