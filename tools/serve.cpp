// The servers as a program of their own, for a local network; also sends operators' commands to running servers.
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <netinet/in.h>
#include <signal.h>
#include <sys/resource.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "services/Host.h"
#include "services/Operators.h"
#include "services/objects/ObjectServer.h"

namespace {

constexpr const char* usage =
    "./serve [--data FOLDER]                starts the servers for this machine and its local network\n"
    "./serve [--data FOLDER] do COMMAND...  sends a command to running servers; without one it lists all commands\n";

std::filesystem::path DefaultFolder() {
    // A variable that is set but empty counts as unset. Without HOME too, the data goes below the
    // current folder.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "TheZarnik" / "servers";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/TheZarnik/servers";
}

// The address by which others on the network reach this machine.
std::string OwnAddress() {
    // Remains the answer if the interfaces can't be listed or none has another IPv4 address.
    std::string found = "127.0.0.1";
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0) return found;
    for (const ifaddrs* a = all; a; a = a->ifa_next) {
        // An interface can be without an address, so the pointer is checked before the family is
        // read.
        if (!a->ifa_addr || a->ifa_addr->sa_family != AF_INET) continue;
        char text[INET_ADDRSTRLEN];
        ::inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(a->ifa_addr)->sin_addr, text, sizeof text);
        // Skips loopback addresses. With several others, the last one listed wins.
        if (std::strncmp(text, "127.", 4) != 0) found = text;
    }
    ::freeifaddrs(all);
    return found;
}

// A player uses up to three connections, and many systems allow a program only a thousand by default.
void AllowManyLines() {
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one without special rights.
    files.rlim_cur = files.rlim_max;
    ::setrlimit(RLIMIT_NOFILE, &files);
}

int Serve(const std::filesystem::path& folder) {
    // These signals have to be blocked for sigwait to receive them. Unblocked, they would end the
    // process at once, without running the host's destructor. Threads inherit the mask, so this
    // comes before the host is made.
    sigset_t ends;
    sigemptyset(&ends);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&ends, signal);
    ::pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // for the servers' threads too

    AllowManyLines();
    services::Host host(folder, services::Settings::ForLocalNetwork(), services::objects::Start);
    // Another process already serves this folder, so this one only tells its port and leaves.
    if (!host.IsOurs()) {
        std::printf("The servers for %s are already running, on port %d.\n", folder.c_str(), host.Port());
        return 1;
    }
    std::printf("The servers are running; their data is in %s.\n", folder.c_str());
    // Without a fingerprint there is no address to pass on to other players, so none is printed.
    if (host.Fingerprint().empty()) std::printf("Their settings allow no connections from other machines.\n");
    else
        std::printf(
            "Other players start the game with\n\n    ./play --server %s:%d#%s\n\n"
            "Players who add the same room name, such as --room PANDA, meet in that room at once.\n",
            OwnAddress().c_str(), host.Port(), host.Fingerprint().c_str());
    std::printf("Ctrl+C stops the servers.\n");
    // Output into a pipe or file is buffered, and the text would otherwise stay there for as long
    // as the servers run.
    std::fflush(stdout);
    // This thread sleeps until one of the blocked signals arrives. Returning afterwards destroys
    // the host.
    int signal = 0;
    ::sigwait(&ends, &signal);
    std::printf("Stopping.\n");
    return 0;
}

// A refused command goes to stderr and gives status 1, so that scripts can tell it from an answer.
int Do(const std::filesystem::path& folder, const std::vector<std::string>& words) {
    const auto outcome = services::Operators::Ask(folder, words);
    std::fprintf(outcome.isDone ? stdout : stderr, "%s\n", outcome.text.c_str());
    return outcome.isDone ? 0 : 1;
}

}  // namespace

// The try covers the whole body, so an exception from either command ends with a message and
// status 1. Status 2 means that the words weren't understood.
int main(int count, char** words) try {
    std::vector<std::string> rest(words + 1, words + count);
    std::filesystem::path folder = DefaultFolder();
    // Needs a folder after it. "--data" alone stays in the list, matches no command and leads to
    // the usage text.
    if (rest.size() >= 2 && rest[0] == "--data") {
        folder = rest[1];
        rest.erase(rest.begin(), rest.begin() + 2);
    }
    if (rest.empty()) return Serve(folder);
    // "do" without further words passes an empty list, which asks for all commands.
    if (rest[0] == "do") return Do(folder, {rest.begin() + 1, rest.end()});
    std::fputs(usage, stderr);
    return 2;
} catch (const std::exception& e) {
    std::fprintf(stderr, "The servers cannot start: %s\n", e.what());
    return 1;
}
