/*
 * Holds an exclusive flock on the folder itself, which closing the descriptor releases.
 */
#include "core/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <thread>

namespace core {

FolderLock::FolderLock(const std::filesystem::path& folder, std::chrono::milliseconds longest) {
    std::error_code ignored;  // writing to the folder will report it
    std::filesystem::create_directories(folder, ignored);
    handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const auto end = std::chrono::steady_clock::now() + longest;
    // LOCK_NB returns at once, so this retries each millisecond until the deadline. Any other
    // error, such as a bad handle, ends the wait without the lock.
    while (::flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}
FolderLock::~FolderLock() {
    if (handle >= 0) ::close(handle);
}

}  // namespace core
