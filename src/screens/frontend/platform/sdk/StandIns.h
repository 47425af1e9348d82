// The platforms' libraries as developers have them: a plain window asks who signs in, or whether it fails.
#pragma once

void UseStandIns();
