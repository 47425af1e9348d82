// What the servers can carry on one core. bench_services 100 10 plays in 100 rooms for 10 s.
#include <cstdlib>

#include "services/RelayLoad.h"

int main(int count, char** words) {
    const int rooms = count > 1 ? std::atoi(words[1]) : 1000, seconds = count > 2 ? std::atoi(words[2]) : 60;
    return bench::MeasureRelay(rooms, seconds) ? 0 : 1;
}
