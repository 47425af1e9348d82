/*
 * Counts a connection and the bytes it holds against its address, from construction to
 * destruction.
 */
#include "services/Share.h"

namespace services {

// Compares before it counts itself: with 200 allowed, the 201st is too many, yet is counted until
// it is destroyed.
Share::Share(Shares& s, const std::string& address)
    : isTooMany(s.count >= s.connections || s.addresses[address].connections >= s.connectionsOfAddress),
      all(s),
      own(s.addresses.try_emplace(address).first) {
    ++all.count;
    ++own->second.connections;
}

Share::~Share() {
    Release(held);
    --all.count;
    if (--own->second.connections == 0) all.addresses.erase(own);
}

bool Share::Hold(std::size_t bytes) {
    if (own->second.bytes + bytes > all.bytesOfAddress) return false;
    own->second.bytes += bytes;
    held += bytes;
    return true;
}

void Share::Release(std::size_t bytes) {
    own->second.bytes -= bytes;
    held -= bytes;
}

}  // namespace services
