// Whether an address is one of the open net, not of this machine or of the network in which it stands.
#pragma once
struct sockaddr;

namespace engine {

bool IsPublicAddress(const sockaddr&);

}  // namespace engine
