/*
 * Reads whole files, and replaces them through a temporary file that is renamed over the target.
 * The temporary name carries the process id and a counter, which keeps concurrent writers apart.
 * The same id later tells the clean-up whether the writer still runs.
 */
#include "core/Files.h"

#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <system_error>

namespace core {
namespace fs = std::filesystem;
namespace {

constexpr const char* ending = ".new";

[[noreturn]] void Fail(const fs::path& file) { throw std::system_error(errno, std::generic_category(), file.string()); }

// Closes its descriptor, and removes its file unless that was renamed.
struct Beside {
    fs::path path;
    int descriptor = -1;
    ~Beside() {
        if (descriptor >= 0) ::close(descriptor);
        if (!path.empty()) ::unlink(path.c_str());
    }
};

}  // namespace

std::optional<std::string> ReadFile(const fs::path& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return {};
    std::ifstream in(path, std::ios::binary);
    const std::uintmax_t size = fs::file_size(path, error);
    // The size is only a first guess: if the file shrinks before the read, gcount cuts the string
    // to what arrived.
    std::string bytes(error ? 0 : size, '\0');  // the file may have been removed meanwhile
    in.read(bytes.data(), std::streamsize(bytes.size()));
    if (error || !in.is_open() || in.bad()) return {};
    bytes.resize(std::size_t(in.gcount()));
    return bytes;
}

void WriteFile(const fs::path& path, std::string_view bytes, ReadableBy readers) {
    std::error_code error;
    if (path.has_parent_path()) fs::create_directories(path.parent_path(), error);
    if (error) throw std::system_error(error, path.string());

    static std::atomic<unsigned> count = 0;  // two threads may write the same file
    Beside beside;
    const fs::path name = path.string() + "." + std::to_string(::getpid()) + "-" + std::to_string(++count) + ending;
    beside.descriptor = ::open(name.c_str(), O_CREAT | O_EXCL | O_WRONLY | O_CLOEXEC, readers == ReadableBy::owner ? 0600 : 0644);
    if (beside.descriptor < 0) Fail(path);
    // Set only after open succeeded, so that a name refused by O_EXCL is not unlinked.
    beside.path = name;
    while (!bytes.empty()) {
        // A write may take only part of the bytes, so the loop goes on with the rest; an
        // interrupted one is repeated.
        const ssize_t written = ::write(beside.descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) Fail(path);
        if (written > 0) bytes.remove_prefix(std::size_t(written));
    }
    // Flushed before the rename, so that the final name does not point to contents that are still
    // unwritten.
    if (::fsync(beside.descriptor)) Fail(path);
    if (::rename(name.c_str(), path.c_str())) Fail(path);
    beside.path.clear();
}

// Signal 0 delivers nothing and only tests the id. Any error but ESRCH, such as EPERM for another
// user's process, counts as running.
bool IsOtherProcess(long number) { return number > 0 && number != ::getpid() && (::kill(pid_t(number), 0) == 0 || errno != ESRCH); }

void RemoveUnfinishedFiles(const fs::path& folder) {
    std::error_code error;
    for (fs::recursive_directory_iterator at(folder, fs::directory_options::skip_permission_denied, error), end; !error && at != end;
         at.increment(error)) {
        const fs::path file = at->path();
        if (file.extension() != ending) continue;
        const std::string writer = file.stem().extension();  // ".1234-1"
        char* rest = nullptr;
        const long process = writer.empty() ? 0 : std::strtol(writer.c_str() + 1, &rest, 10);
        std::error_code ignored;
        // This process's own id counts as finished too, so call this before any thread writes
        // below the folder.
        if (process > 0 && *rest == '-' && !IsOtherProcess(process)) fs::remove(file, ignored);
    }
}

}  // namespace core
