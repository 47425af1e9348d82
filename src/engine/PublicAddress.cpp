#include "engine/PublicAddress.h"

#include <netinet/in.h>

#include <algorithm>
#include <cstdint>

namespace engine {

namespace {

struct Range {
    std::uint32_t first;
    int bits;
};
constexpr Range closed[] = {{0x00000000, 8},  {0x0A000000, 8},  {0x64400000, 10}, {0x7F000000, 8}, {0xA9FE0000, 16},
                            {0xAC100000, 12}, {0xC0000000, 24}, {0xC0A80000, 16}, {0xE0000000, 3}};

bool IsPublic(std::uint32_t address) {
    return std::ranges::none_of(closed, [&](const Range& range) { return (address ^ range.first) >> (32 - range.bits) == 0; });
}

}  // namespace

bool IsPublicAddress(const sockaddr& address) {
    if (address.sa_family == AF_INET) return IsPublic(ntohl(reinterpret_cast<const sockaddr_in&>(address).sin_addr.s_addr));
    if (address.sa_family != AF_INET6) return false;
    const in6_addr& six = reinterpret_cast<const sockaddr_in6&>(address).sin6_addr;
    const auto* bytes = six.s6_addr;
    const std::uint32_t last = std::uint32_t(bytes[12]) << 24 | std::uint32_t(bytes[13]) << 16 | std::uint32_t(bytes[14]) << 8 | bytes[15];
    if (IN6_IS_ADDR_V4MAPPED(&six)) return IsPublic(last);
    const bool isTranslated = bytes[0] == 0 && bytes[1] == 0x64 && bytes[2] == 0xFF && bytes[3] == 0x9B;  // in networks without IPv4
    return isTranslated ? IsPublic(last) : (bytes[0] & 0xE0) == 0x20;
}

}  // namespace engine
