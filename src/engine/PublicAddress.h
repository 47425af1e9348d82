// Whether an address is on the public internet, not on this machine or its local network.
#pragma once
struct sockaddr;

namespace engine {

bool IsPublicAddress(const sockaddr&);

}  // namespace engine
