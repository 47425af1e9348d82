// What a conductor and the clients of a match say to each other through a pipe: a letter, two numbers and a text each.
#pragma once
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>

class Pipe {
public:
    struct Word {
        char kind = 0;
        std::uint64_t line = 0;
        double seconds = 0;
        std::string text;
    };

    explicit Pipe(int f) : file(f) {}
    ~Pipe() { ::close(file); }
    Pipe(const Pipe&) = delete;

    void Say(const Word& w) {
        Head head{w.kind, w.line, w.seconds, w.text.size()};
        waiting.append(reinterpret_cast<const char*>(&head), sizeof head);
        waiting += w.text;
    }
    void Flush() {
        for (std::size_t sent = 0; sent < waiting.size();) {
            const ssize_t n = ::send(file, waiting.data() + sent, waiting.size() - sent, MSG_NOSIGNAL);
            if (n <= 0) break;  // the other end is closed: reading reports it
            sent += std::size_t(n);
        }
        waiting.clear();
    }
    std::optional<Word> Hear() {  // none if the other end is closed
        Head head;
        if (!Read(&head, sizeof head)) return {};
        Word w{head.kind, head.line, head.seconds, std::string(head.size, ' ')};
        if (!Read(w.text.data(), w.text.size())) return {};
        return w;
    }

private:
    struct Head {
        char kind;
        std::uint64_t line;
        double seconds;
        std::size_t size;
    };
    bool Read(void* to, std::size_t size) {
        for (std::size_t got = 0; got < size;) {
            const ssize_t n = ::read(file, static_cast<char*>(to) + got, size - got);
            if (n <= 0) return false;
            got += std::size_t(n);
        }
        return true;
    }

    int file;
    std::string waiting;
};
