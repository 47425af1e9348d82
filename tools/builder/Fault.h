// A fault in the content, with its place in the text. A reader collects all faults of a file before it throws.
#pragma once
#include <compare>
#include <exception>
#include <string>
#include <vector>

namespace builder {

struct Fault {
    std::string file;  // below content/
    int line = 0;      // from 1; 0 = the whole file
    std::string text;

    auto operator<=>(const Fault&) const = default;
    std::string Message() const { return file + (line ? ':' + std::to_string(line) : "") + ": " + text; }
};

struct Faults : std::exception {
    explicit Faults(std::vector<Fault> l) : list(std::move(l)) {
        for (const Fault& fault : list) message += fault.Message() + '\n';
    }
    const char* what() const noexcept override { return message.c_str(); }

    std::vector<Fault> list;
    std::string message;
};

}  // namespace builder
