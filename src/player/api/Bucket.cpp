#include "player/api/Bucket.h"

namespace Bucket {

void Init() { operation().Init(); }

GameApiOperator& operation() {
    static GameApiOperator theOne;
    return theOne;
}

SequenceJobManager& EconomyJobManager() {
    static SequenceJobManager jobs(true);
    return jobs;
}
void ClearAllJobManager() { EconomyJobManager().Clear(); }

}  // namespace Bucket
