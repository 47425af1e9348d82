// The calls that the behaviours of a test received, in order.
#pragma once
#include <string>
#include <utility>

inline std::string story;
inline std::string Told() { return std::exchange(story, {}); }
