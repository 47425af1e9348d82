// What many matches tell: means, by name. "wins by hero/cha_4" stands below the heading "wins by hero".
#pragma once
#include <cstdio>
#include <string>

namespace Facts {

void Note(const std::string& name, double value = 1);

// Each core counts for itself, and hands over what it has.
void Write(std::FILE* to);
void Read(std::FILE* from);

// Each line is a mean, with the half width of its 95 % interval and the number of samples. What stands below "each match" is only
// noted where it happened, so it is told by the number of matches.
void Print(int matches);

}  // namespace Facts
