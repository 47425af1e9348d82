// What behaviours of a test were told, in order.
#pragma once
#include <string>
#include <utility>

inline std::string story;
inline std::string Told() { return std::exchange(story, {}); }
