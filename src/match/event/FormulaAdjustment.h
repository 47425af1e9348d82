// The last changes to an event before it is sent: what hooks have queued is added, nobody is hurt twice by it, and players who
// fall take no flag.
//
// Hooks that build hits while an event plays run on every client. Only the client that drives that event keeps what they queue,
// and sends it with its next one.
#pragma once
#include <string>
#include <vector>

#include "foundation/formula/Formula.h"

class PlayingData;

namespace FormulaAdjustment {

inline Service::Formula OtherFormulaCall;            // records for the next event
inline std::vector<std::string> RemoveKeyFormulaCall;  // names to take out of it

void AdjustFormulaProtection(Service::Formula event);
void AdjustFormulaHitMakeByMe(Service::Formula event, const PlayingData*);  // marks this player as the sender of all hits

// While an event of somebody else plays, what is queued is dropped at its end.
class Playback {
public:
    explicit Playback(const PlayingData* driven);
    ~Playback();

private:
    bool isKept;
    Service::Formula records;  // what was queued before
    std::vector<std::string> names;
};

}  // namespace FormulaAdjustment
