// How much load the servers can carry on one core. bench_services 100 10 plays in 100 rooms for 10 s.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "services/GameLoad.h"
#include "services/RelayLoad.h"

// In its own process, so that no measurement counts what the one before it left in memory.
template <class Measure> bool Alone(Measure measure) {
    std::fflush(stdout);
    const pid_t process = ::fork();
    if (process == 0) {
        const bool isMet = measure();
        std::fflush(stdout);
        ::_exit(isMet ? 0 : 1);
    }
    int status = 1;
    ::waitpid(process, &status, 0);
    return status == 0;
}

int main(int count, char** words) {
    const int rooms = count > 1 ? std::atoi(words[1]) : 4000, seconds = count > 2 ? std::atoi(words[2]) : 60;
    const int players = std::min(5 * rooms, 5000);
    const bool isEmbeddedSmall = Alone(bench::MeasureEmbedded);
    const bool isGameFast = Alone([=] { return bench::MeasureGameServer(players, (players + 9) / 10, seconds); });
    const bool isRelayFast = Alone([=] { return bench::MeasureRelay(rooms, seconds); });
    return isEmbeddedSmall && isGameFast && isRelayFast ? 0 : 1;
}
