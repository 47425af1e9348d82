// The last look at an event before it leaves: what hooks queued meanwhile joins it, nobody is hurt twice by it, and who
// falls takes no flag.
//
// Hooks that build hits while an event plays run on every client. Only whoever drives that event keeps what they queue; it
// goes out with his next one.
#pragma once
#include <string>
#include <vector>

#include "foundation/formula/Formula.h"

class PlayingData;

namespace FormulaAdjustment {

inline Service::Formula OtherFormulaCall;            // records for the next event
inline std::vector<std::string> RemoveKeyFormulaCall;  // names to take out of it

void AdjustFormulaProtection(Service::Formula event);
void AdjustFormulaHitMakeByMe(Service::Formula event, const PlayingData*);  // all its hits are his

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
