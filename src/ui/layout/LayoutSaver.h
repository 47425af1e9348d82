// Creates the saved looks of a template from NAME.looks.prefab: for the tool that writes them, and the test that they are
// up to date.
#pragma once
#include <string>

namespace LayoutSaver {

// The text of NAME.looks.json; empty, with a line in the log, when there is nothing to save.
std::string Save(const std::string& name);

}  // namespace LayoutSaver
