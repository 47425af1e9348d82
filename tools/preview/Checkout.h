// Lets tools use paths relative to the top of the checkout, wherever they are started.
#pragma once
#include <filesystem>

namespace preview {

// Goes to the top of the checkout that this program was built in. Call it first.
void EnterCheckout();

// A file or folder from the command line, relative to the caller's working folder.
std::filesystem::path FromCaller(const std::filesystem::path&);

}  // namespace preview
