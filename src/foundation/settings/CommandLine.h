// Settings from the command line. Only these can enable the developers' tools in a player's game; no file and no preference
// can.
#pragma once
#include "foundation/settings/ZarnikSetting.h"

struct CommandLine {
    // "./play" runs the players' version, "./play --developer" development, which tests and tools use too.
    static inline ::BuildType BuildType = ::BuildType::development;
};
