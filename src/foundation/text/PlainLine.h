// Makes a text typed by another player safe to show in one line: without control characters, marks that change the direction
// of writing, or invisible characters. Longer texts are cut.
#pragma once
#include <string>
#include <string_view>

namespace Service::String {
std::string PlainLine(std::string_view text, std::size_t letters);
}
