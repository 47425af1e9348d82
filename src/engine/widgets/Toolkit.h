// Starts the interface toolkit: its behaviours become known to templates, and pointer, layout and drawing take their
// places in the frame. Called once, after the renderer has been opened.
#pragma once

namespace engine {

void StartToolkit();

}  // namespace engine
