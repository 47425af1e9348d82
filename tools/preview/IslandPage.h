// What lies on blocks and what comes over the island, as a match plays it.
#pragma once
#include <string>

namespace preview {

void OpenActivity(const std::string& activityID);  // it happens at once

// Somebody lays it, and somebody else walks in. A turret fires: "env_act_9:0" to ":2" say as what, ":3" strikes it.
void OpenEnvironment(const std::string& environmentID);

}  // namespace preview
