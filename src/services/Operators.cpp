/*
 * Lets another process on the same machine run named commands inside the server through a Unix
 * socket. Ask() sends the words as one line of JSON. Listen(), on a thread of its own, takes one
 * connection at a time; Do() posts the command to the front and waits for its answer, which goes
 * back as a second line. So a slow command holds up other operators, not the front. Add() has to
 * be finished before Start(), because the commands are then read without a lock.
 */
#include "services/Operators.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstring>
#include <future>
#include <stdexcept>

#include "core/Json.h"
#include "services/Front.h"

namespace services {

namespace {

struct Spoken {
    bool isDone = false;
    std::string text;
    FIELDS(isDone, text);
};

// A socket's path has at most 107 characters, a folder's may have more: so the folder is named by its open handle.
class Place {
public:
    explicit Place(const std::filesystem::path& folder) : handle(::open(folder.c_str(), O_PATH | O_DIRECTORY | O_CLOEXEC)) {
        // With handle 7 the address is /proc/self/fd/7/operators.sock, which the kernel follows
        // into the folder. This works only while the handle is open, so a Place must outlive the
        // bind() or connect() that uses it.
        std::snprintf(address.sun_path, sizeof address.sun_path, "/proc/self/fd/%d/operators.sock", handle);
    }
    ~Place() { ::close(handle); }
    Place(const Place&) = delete;
    const sockaddr* Address() const { return reinterpret_cast<const sockaddr*>(&address); }
    static constexpr socklen_t size = sizeof(sockaddr_un);

private:
    int handle;
    sockaddr_un address{AF_UNIX, {}};
};

// Reads up to the end of the line, or of the text; commands and answers are short.
std::string ReadLine(int socket) {
    std::string text;
    char piece[4096];
    while (text.find('\n') == text.npos && text.size() < (1 << 20)) {
        // Zero means that the other end has closed, a negative number an error or the timeout set
        // in Listen(). Both end the reading with what has arrived so far.
        const ssize_t n = ::recv(socket, piece, sizeof piece, 0);
        if (n <= 0) break;
        text.append(piece, std::size_t(n));
    }
    return text.substr(0, text.find('\n'));
}

void SendLine(int socket, std::string text) {
    text += '\n';
    for (std::size_t sent = 0; sent < text.size();) {
        // send() may take only a part, and the loop goes on from there. Without MSG_NOSIGNAL a
        // reader that has gone would raise SIGPIPE, which ends the process by default.
        const ssize_t n = ::send(socket, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
        if (n <= 0) return;
        sent += std::size_t(n);
    }
}

}  // namespace

Operators::Operators(const std::filesystem::path& folder, Front& front) : folder(folder), front(front) {}

void Operators::Add(std::string name, std::string usage, Command run) { commands[std::move(name)] = {std::move(usage), std::move(run)}; }

void Operators::Start() {
    // A socket file left over from an earlier run would make bind() fail.
    std::filesystem::remove(folder / "operators.sock");
    const Place place(folder);
    listener = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    ::fchmod(listener, 0600);  // so the file that bind() creates is open to its owner only from the start
    if (::bind(listener, place.Address(), Place::size) != 0 || ::listen(listener, 8) != 0 || ::pipe2(wake, O_CLOEXEC) != 0)
        throw std::runtime_error((folder / "operators.sock").string() + ": " + std::strerror(errno));
    thread = std::thread([this] { Listen(); });
}

void Operators::Stop() {
    // The thread polls these handles, so it must have ended before they are closed. A second call
    // finds no thread and handles of -1, and does nothing.
    if (thread.joinable()) {
        (void)!::write(wake[1], "x", 1);
        thread.join();
        std::filesystem::remove(folder / "operators.sock");
    }
    for (int* handle : {&listener, &wake[0], &wake[1]})
        if (*handle >= 0) ::close(std::exchange(*handle, -1));
}

void Operators::Listen() {
    for (;;) {
        // Built anew in each round, so after an interrupted poll() both revents are zero and the
        // loop simply waits again.
        pollfd events[] = {{listener, POLLIN, 0}, {wake[0], POLLIN, 0}};
        if (::poll(events, 2, -1) < 0 && errno != EINTR) return;
        if (events[1].revents) return;
        if (!events[0].revents) continue;
        const int socket = ::accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
        if (socket < 0) continue;
        // Connections are served one after the other, so a client that connects and stays silent
        // must not keep the thread waiting.
        const timeval patience{5, 0};
        ::setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        Outcome outcome;
        try {
            std::vector<std::string> words;
            core::FromJson(ReadLine(socket), words, {.file = "command"});
            outcome = Do(std::move(words));
        } catch (const std::exception& e) {
            outcome = {false, e.what()};
        }
        SendLine(socket, core::ToJson(Spoken{outcome.isDone, outcome.text}));
        ::close(socket);
    }
}

Operators::Outcome Operators::Do(std::vector<std::string> words) {
    const auto command = commands.find(words.empty() ? "" : words.front());
    if (command == commands.end()) return {false, Usage()};
    words.erase(words.begin());
    // Shared, because a command may answer after the 30 seconds below, when this call has already
    // returned. The late answer then goes into a promise that nobody reads.
    const auto answered = std::make_shared<std::promise<Outcome>>();
    front.Post([&command = command->second, words = std::move(words), answered] {
        const auto answer = [answered](Outcome outcome) { answered->set_value(std::move(outcome)); };
        try {
            command.run(words, answer);
        } catch (const std::exception& e) {
            answer({false, e.what()});
        }
    });
    auto answer = answered->get_future();
    if (answer.wait_for(std::chrono::seconds(30)) != std::future_status::ready) return {false, "the servers do not answer"};
    return answer.get();
}

std::string Operators::Usage() const {
    std::string text = "Commands:";
    for (const auto& [name, known] : commands) text += "\n  " + name + ' ' + known.usage;
    return text;
}

Operators::Outcome Operators::Ask(const std::filesystem::path& folder, const std::vector<std::string>& words) {
    const Place place(folder);
    const int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (::connect(socket, place.Address(), Place::size) != 0) {
        ::close(socket);
        return {false, "no servers are running on " + folder.string()};
    }
    SendLine(socket, core::ToJson(words));
    const std::string line = ReadLine(socket);
    ::close(socket);
    // This text stands when the connection ends without a line.
    Spoken spoken{false, "the servers ended before they answered"};
    if (!line.empty()) core::FromJson(line, spoken);
    return {spoken.isDone, spoken.text};
}

}  // namespace services
