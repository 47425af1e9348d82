// Numbers over the blocks of a match: the id of each, and its place in the grid.
#pragma once

namespace BlockTools {
void OpenBlockIndex();  // they come, or all go
}
