/*
 * Holds the one GameApiOperator and the one purchase queue, each built on first use; Init readies
 * the operator before it reports StartGame.
 */
#include "player/api/Bucket.h"

#include "player/api/GameApiOperator.h"

namespace Bucket {

void Init() {
    operation().Init();
    GameApiOperator::OnGameActivity(GameApiOperator::Activity::StartGame);
}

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
