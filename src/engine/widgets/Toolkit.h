// Starts the interface toolkit: its behaviours become known to templates, and input, pointer, layout and drawing take
// their places in the frame. Called once, after the window or picture has been opened.
#pragma once

namespace engine {

void StartToolkit();

// Sizes, anchors, grids and pictures of the whole interface; part of every frame.
void LayOutInterface();

}  // namespace engine
