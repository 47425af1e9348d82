// Tools find content by names that begin at the top of the checkout, wherever they are started.
#pragma once
#include <filesystem>

namespace preview {

// Goes to the top of the checkout that this program was built in. Call it first.
void EnterCheckout();

// A file or folder that somebody named on the command line, as seen from where he stands.
std::filesystem::path FromCaller(const std::filesystem::path&);

}  // namespace preview
