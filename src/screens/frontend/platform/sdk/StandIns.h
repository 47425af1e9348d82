// Stand-ins for the platforms' libraries, for developers: a plain window asks who signs in, or whether it fails.
#pragma once

void UseStandIns();
