/*
 * Claims the data folder with an flock on servers.lock and passes the port of its servers on
 * through the same file. The program that gets the lock calls WritePort once it listens; one that
 * doesn't keeps the file open just for ReadPort.
 */
#include "services/DataFolder.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <chrono>
#include <cstring>
#include <stdexcept>
#include <thread>

namespace services {

DataFolder::DataFolder(std::filesystem::path p) : path(std::move(p)) {
    // An existing folder keeps its permissions; the files in it are closed to others anyway.
    if (std::filesystem::create_directories(path)) std::filesystem::permissions(path, std::filesystem::perms::owner_all);
    const std::filesystem::path file = path / "servers.lock";
    // Opened without O_TRUNC, since the file may hold the port of the program that has the lock.
    lock = ::open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (lock < 0) throw std::runtime_error(file.string() + ": " + std::strerror(errno));
    isOurs = ::flock(lock, LOCK_EX | LOCK_NB) == 0;
    if (!isOurs) return;
    if (::ftruncate(lock, 0) != 0) throw std::runtime_error(file.string() + ": " + std::strerror(errno));
    ::unlink((path / "reserve").c_str());
}

DataFolder::~DataFolder() {
    // The port goes while the lock is still held: after close(), another program may have written
    // its own.
    if (isOurs) {
        (void)!::ftruncate(lock, 0);
        if (const int reserve = ::open((path / "reserve").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); reserve >= 0) {
            (void)::posix_fallocate(reserve, 0, reservedBytes);
            ::close(reserve);
        }
    }
    ::close(lock);
}

void DataFolder::WritePort(std::uint16_t port) {
    const std::string text = std::to_string(port) + '\n';
    if (::pwrite(lock, text.data(), text.size(), 0) != ssize_t(text.size()))
        throw std::runtime_error((path / "servers.lock").string() + ": " + std::strerror(errno));
}

// Waits about a second at most, 100 times 10 ms. The newline shows that the port is complete:
// "41234\n" gives 41234, while "412" is read again.
std::uint16_t DataFolder::ReadPort() const {
    for (int tries = 0; tries < 100; ++tries) {
        char text[16] = {};
        if (::pread(lock, text, sizeof text - 1, 0) > 0 && std::strchr(text, '\n')) return std::uint16_t(std::atoi(text));
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return 0;
}

}  // namespace services
