// What the command line says of this run. Nothing else can: no file and no preference opens a player's game to the tools of
// developers.
#pragma once
#include "foundation/settings/ZarnikSetting.h"

struct CommandLine {
    // "./play" is what players get, "./play --developer" development; so are tests and tools.
    static inline ::BuildType BuildType = ::BuildType::development;
};
