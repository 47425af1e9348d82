/*
 * Reads the processor's name and speed from /proc/cpuinfo, stopping at the blank line after the
 * first processor, and hands freed heap memory back through malloc_trim().
 */
#include "engine/Machine.h"

#include <malloc.h>

#include <cstdlib>
#include <fstream>
#include <thread>

engine::Machine engine::GetMachine() {
    Machine machine{.processorCount = int(std::thread::hardware_concurrency())};
    std::ifstream lines("/proc/cpuinfo");
    for (std::string line; std::getline(lines, line) && !line.empty();) {
        // "cpu MHz : 2400.123" gives "2400.123", which atoi() cuts to 2400.
        const std::string value = line.find(": ") == line.npos ? "" : line.substr(line.find(": ") + 2);
        if (line.starts_with("model name")) machine.processor = value;
        if (line.starts_with("cpu MHz")) machine.processorMegahertz = std::atoi(value.c_str());
    }
    return machine;
}

void engine::GiveBackMemory() { malloc_trim(0); }
