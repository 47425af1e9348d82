/*
 * Takes an address apart from its end: the fingerprint after '#', then the port after the last
 * colon, and what is left is the host; text that breaks a rule gives no address.
 */
#include "online/ServerAddress.h"

#include <algorithm>
#include <charconv>

namespace online {

std::optional<ServerAddress> ServerAddress::Parse(std::string_view text) {
    ServerAddress a;
    if (const std::size_t hash = text.find('#'); hash != text.npos) {
        for (const char c : text.substr(hash + 1))
            if (c != ':') a.fingerprint += c >= 'A' && c <= 'F' ? char(c + 32) : c;
        text = text.substr(0, hash);
        const bool isHex = std::all_of(a.fingerprint.begin(), a.fingerprint.end(),
                                       [](char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'f'); });
        if (a.fingerprint.size() != 64 || !isHex) return {};
    }
    // The last colon counts, so "[::1]:7350" gives port 7350 and the host "[::1]", which then
    // loses its brackets.
    const std::size_t colon = text.rfind(':');
    if (colon == text.npos || colon == 0) return {};
    a.host = text.substr(0, colon);
    if (a.host.starts_with('[') && a.host.ends_with(']')) a.host = a.host.substr(1, a.host.size() - 2);
    const std::string_view port = text.substr(colon + 1);
    const auto [end, error] = std::from_chars(port.data(), port.data() + port.size(), a.port);
    // from_chars reports 70000 as out of range and stops at the x in "73x0", so only a whole
    // number from 1 to 65535 passes.
    if (error != std::errc{} || end != port.data() + port.size() || !a.port) return {};
    const bool isHere = a.host == "localhost" || a.host == "::1" || a.host.starts_with("127.");
    if (a.fingerprint.empty() && !isHere) return {};
    return a;
}

}  // namespace online
