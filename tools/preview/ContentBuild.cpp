#include "preview/ContentBuild.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/Log.h"

namespace preview {
namespace {

namespace fs = std::filesystem;

fs::file_time_type NewestFile(const fs::path& folder) {
    auto newest = fs::file_time_type::min();
    std::error_code error;
    for (fs::recursive_directory_iterator at(folder, error), end; !error && at != end; at.increment(error))
        newest = std::max(newest, fs::last_write_time(at->path(), error));
    return newest;
}

}  // namespace

bool ContentBuild::Update() {
    const fs::file_time_type newest = NewestFile("content");
    if (newest <= built) return false;
    built = newest;
    const std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "build-content";
    char* const arguments[] = {const_cast<char*>(program.c_str()), nullptr};
    pid_t child = 0;
    int status = 0;
    const bool isRunning =
        !posix_spawn(&child, program.c_str(), nullptr, nullptr, arguments, environ) && waitpid(child, &status, 0) == child;
    if (!isRunning) engine::LogError("the content builder does not start: " + program);
    hasFaults = !isRunning || status != 0;
    return true;
}

}  // namespace preview
