// What lies on blocks and what comes over the island, as a match plays it.
#pragma once
#include <string>

namespace preview {

void OpenActivity(const std::string& activityID);        // it happens at once
void OpenEnvironment(
    const std::string& environmentID);  // somebody lays it, and somebody else walks in; a turret fires, "env_act_9:1" as a saw, "env_act_9:3" is struck

}  // namespace preview
