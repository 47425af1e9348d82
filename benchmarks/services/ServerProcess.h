// Servers in a process of their own, pinned to one core, so that their time and memory can be read from outside.
#pragma once
#include <fcntl.h>
#include <sched.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <sstream>
#include <stdexcept>
#include <string>

namespace bench {

class ServerProcess {
public:
    // Create it before any thread. serve() starts everything and returns the address; the process then lives until
    // this object is destroyed, and the caller runs on the other cores.
    explicit ServerProcess(const std::function<std::string()>& serve) {
        rlimit files{};
        ::getrlimit(RLIMIT_NOFILE, &files);
        files.rlim_cur = files.rlim_max;
        ::setrlimit(RLIMIT_NOFILE, &files);

        int ready[2], ending[2];
        if (::pipe(ready) || ::pipe(ending)) throw std::runtime_error("no pipes");
        // Real-time priority, if allowed, so that the work of other programs isn't measured.
        const sched_param first{.sched_priority = 1};
        ::sched_setscheduler(0, SCHED_RR, &first);
        process = ::fork();
        if (process == 0) {
            ::close(ending[1]);
            KeepTo([](int core) { return core == 0; });
            const std::string address = serve() + "\n";
            char end;
            if (::write(ready[1], address.data(), address.size()) > 0 && ::read(ending[0], &end, 1)) {}
            ::_exit(0);
        }
        ::close(ready[1]);
        ::close(ending[0]);
        stop = ending[1];
        statistics = ::open(("/proc/" + std::to_string(process) + "/stat").c_str(), O_RDONLY);
        for (char c; ::read(ready[0], &c, 1) == 1 && c != '\n';) address += c;
        ::close(ready[0]);
        KeepTo([](int core) { return core != 0; });
    }
    ~ServerProcess() {
        ::close(statistics);
        ::close(stop);
        ::waitpid(process, nullptr, 0);
    }
    ServerProcess(const ServerProcess&) = delete;

    const std::string& Address() const { return address; }
    double CpuSeconds() const {
        std::string all(1000, ' ');
        all.resize(std::size_t(std::max<ssize_t>(0, ::pread(statistics, all.data(), all.size(), 0))));
        std::istringstream fields(all.substr(all.rfind(')') + 2));
        std::string skipped;
        for (int i = 0; i < 11; ++i) fields >> skipped;
        double user = 0, system = 0;
        fields >> user >> system;
        return (user + system) / double(::sysconf(_SC_CLK_TCK));
    }
    // How long it wanted to run but found its core taken by others.
    double WaitedSeconds() const {
        double waited = 0;
        for (const auto& thread : std::filesystem::directory_iterator("/proc/" + std::to_string(process) + "/task")) {
            double ran = 0, nanoseconds = 0;
            std::ifstream(thread.path() / "schedstat") >> ran >> nanoseconds;
            waited += nanoseconds / 1e9;
        }
        return waited;
    }
    double Megabytes() const {  // the peak so far
        std::ifstream in("/proc/" + std::to_string(process) + "/status");
        for (std::string line; std::getline(in, line);)
            if (line.starts_with("VmHWM:")) return std::atof(line.c_str() + 6) / 1024;
        return 0;
    }

private:
    static void KeepTo(bool (*isAllowed)(int core)) {
        cpu_set_t cores;
        CPU_ZERO(&cores);
        for (int core = 0; core < int(::sysconf(_SC_NPROCESSORS_ONLN)); ++core)
            if (isAllowed(core)) CPU_SET(core, &cores);
        ::sched_setaffinity(0, sizeof cores, &cores);
    }

    pid_t process = 0;
    int stop = -1, statistics = -1;  // the latter is opened early: later the load may have used up all file handles
    std::string address;
};

// One line of the result; false when the target is missed.
inline bool Print(const std::string& what, double value, const std::string& unit, double target = 0) {
    const bool isMet = target == 0 || value <= target;
    std::printf("  %-34s %10.1f %-6s", what.c_str(), value, unit.c_str());
    if (target != 0) std::printf(" target %g, %s", target, isMet ? "met" : "MISSED");
    std::printf("\n");
    return isMet;
}

}  // namespace bench
