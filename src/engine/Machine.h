// What this machine is made of, as it says itself: for reports. What it doesn't tell is empty, or 0.
#pragma once
#include <string>

namespace engine {

struct Machine {
    std::string processor;
    int processorCount = 0, processorMegahertz = 0;
};
Machine GetMachine();

void GiveBackMemory();  // to the system, after something large is gone: 30 ms at most

struct GraphicsCard {
    std::string name, maker, driver;
};
inline GraphicsCard graphicsCard;  // filled in when it is first drawn with

}  // namespace engine
