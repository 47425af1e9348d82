// Statistics over many matches: means, by name. "wins by hero/cha_4" is printed below the heading "wins by hero".
#pragma once
#include <cstdio>
#include <string>

namespace Facts {

void Note(const std::string& name, double value = 1);

// Each process counts separately, and passes on its results.
void Write(std::FILE* to);
void Read(std::FILE* from);

// Each line is a mean, with the half width of its 95 % interval and the number of samples. Facts with "each match" in their
// heading are only noted when they happen, so their sum is divided by the number of matches.
void Print(int matches);

}  // namespace Facts
