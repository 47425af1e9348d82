// Starts the interface toolkit: makes its behaviours available to templates, and adds input, pointer, layout and drawing
// to the frame. Called once, after the window or picture has been opened.
#pragma once

namespace engine {

void StartToolkit();

// Sizes, anchors, grids and pictures of the whole interface; part of every frame.
void LayOutInterface();

}  // namespace engine
