// What comes in over HTTP and what goes back.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace services {

using Headers = std::vector<std::pair<std::string, std::string>>;

// "17" for "last" in "last=17&online=false"; empty when it isn't there.
std::string_view FromQuery(std::string_view query, std::string_view name);

struct Request {
    std::string method;   // "GET"
    std::string path;     // behind the route's prefix, without a leading slash; percent signs are decoded
    std::string query;    // behind the question mark, as it came
    std::string body;
    std::string token;    // of "Authorization: Bearer ..."
    std::string address;  // the caller's, without its port
    Headers headers;

    std::string_view Header(std::string_view name) const;  // letter case does not count; empty when missing
};

struct Answer {
    int status = 200;
    std::string type = "application/json";
    std::string body;
    std::filesystem::path file;  // sent piece by piece instead of the body; 404 when it cannot be opened
    std::uint64_t fileFrom = 0;  // leaves out the file's beginning, for a download that goes on
    Headers headers;
    bool isLost = false;         // breaks the connection instead, half way through a file, to test how callers react
};

// Call it once, from any thread, while the front exists. It does no harm when the caller has gone.
using Reply = std::function<void(Answer)>;
using HttpHandler = std::function<void(Request, Reply)>;
using BodyLimit = std::function<std::size_t(const std::string& token)>;

}  // namespace services
