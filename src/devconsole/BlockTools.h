// Numbers over the blocks of a match: the ID of each, and its place in the grid.
#pragma once

namespace BlockTools {
void OpenBlockIndex();  // shows them, or hides them all
}
