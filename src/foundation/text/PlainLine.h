// One line of what somebody else typed, as it can be shown anywhere: without controls and without the marks that turn the
// direction of writing or show nothing at all. What is longer is cut.
#pragma once
#include <string>
#include <string_view>

namespace Service::String {
std::string PlainLine(std::string_view text, std::size_t letters);
}
