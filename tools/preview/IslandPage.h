// Objects on blocks and events that strike the island, as in a match.
#pragma once
#include <string>

namespace preview {

void OpenActivity(const std::string& activityID);  // it happens at once

// One hero lays it, another walks into it. Turrets fire: "env_act_9:0" to ":2" choose the kind, ":3" attacks the turret.
void OpenEnvironment(const std::string& environmentID);

}  // namespace preview
