// The hardware of this machine, for reports. Unknown values are empty or 0.
#pragma once
#include <string>

namespace engine {

struct Machine {
    std::string processor;
    int processorCount = 0, processorMegahertz = 0;
};
Machine GetMachine();

void GiveBackMemory();  // to the system, after freeing something large: takes 30 ms at most

struct GraphicsCard {
    std::string name, maker, driver;
};
inline GraphicsCard graphicsCard;  // set when it is first used for drawing

}  // namespace engine
