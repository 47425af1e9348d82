// What the servers can carry on one core. bench_services 100 10 plays in 100 rooms for 10 s.
#include <cstdlib>

#include "services/GameLoad.h"
#include "services/RelayLoad.h"

int main(int count, char** words) {
    const int rooms = count > 1 ? std::atoi(words[1]) : 1000, seconds = count > 2 ? std::atoi(words[2]) : 60;
    const bool isEmbeddedSmall = bench::MeasureEmbedded();
    const bool isGameFast = bench::MeasureGameServer(5 * rooms, (rooms + 1) / 2, seconds);
    return bench::MeasureRelay(rooms, seconds) && isGameFast && isEmbeddedSmall ? 0 : 1;
}
