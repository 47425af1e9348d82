// A player in its own process: the program talk, with its input and output.
#pragma once
#include <gtest/gtest.h>

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <string>
#include <vector>

#include "ProjectPaths.h"

namespace test {

class Terminal {
public:
    Terminal(std::uint16_t port, const std::string& user) {
        int in[2], out[2];
        if (::pipe2(in, O_CLOEXEC) || ::pipe2(out, O_CLOEXEC)) throw std::runtime_error("no pipes");
        process = ::fork();
        if (process == 0) {
            ::dup2(in[0], 0);
            ::dup2(out[1], 1);
            ::setenv("XDG_DATA_HOME", (testing::TempDir() + "talk-" + std::to_string(::getppid()) + "-" + user).c_str(), 1);
            const std::string address = "127.0.0.1:" + std::to_string(port);
            ::execl(TALK_PROGRAM, "talk", address.c_str(), user.c_str(), nullptr);
            ::_exit(127);
        }
        ::close(in[0]);
        ::close(out[1]);
        toProcess = in[1];
        fromProcess = out[0];
    }
    ~Terminal() {
        Kill();
        ::close(toProcess);
        ::close(fromProcess);
    }
    Terminal(const Terminal&) = delete;

    void Type(const std::string& line) { EXPECT_EQ(::write(toProcess, (line + "\n").data(), line.size() + 1), ssize_t(line.size() + 1)); }

    // Reads until this line comes; all lines before it are dropped.
    testing::AssertionResult Shows(const std::string& wanted) {
        std::string seen;
        for (std::string line; ReadLine(line);) {
            if (line == wanted) return testing::AssertionSuccess();
            seen += line + "\n";
        }
        return testing::AssertionFailure() << "never saw \"" << wanted << "\", but:\n" << seen;
    }
    // The next line that holds this; empty when none comes.
    std::string LineWith(const std::string& part) {
        for (std::string line; ReadLine(line);)
            if (line.find(part) != line.npos) return line;
        return {};
    }
    // All lines up to this one.
    std::vector<std::string> Until(const std::string& last) {
        std::vector<std::string> lines;
        for (std::string line; ReadLine(line) && line != last;) lines.push_back(line);
        return lines;
    }

    // Without closing anything, as when the power fails.
    void Kill() {
        if (process > 0) {
            ::kill(process, SIGKILL);
            ::waitpid(process, nullptr, 0);
        }
        process = 0;
    }

private:
    bool ReadLine(std::string& line) {
        for (;;) {
            if (const std::size_t end = buffer.find('\n'); end != buffer.npos) {
                line = buffer.substr(0, end);
                buffer.erase(0, end + 1);
                return true;
            }
            pollfd waiting{.fd = fromProcess, .events = POLLIN, .revents = 0};
            char piece[4096];
            const ssize_t n = ::poll(&waiting, 1, 30'000) == 1 ? ::read(fromProcess, piece, sizeof piece) : 0;
            if (n <= 0) return false;
            buffer.append(piece, std::size_t(n));
        }
    }

    pid_t process = 0;
    int toProcess = -1, fromProcess = -1;
    std::string buffer;
};

}  // namespace test
