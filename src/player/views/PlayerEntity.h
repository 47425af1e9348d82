// What he has chosen to play with, what he rents, which boosters run.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class PlayerEntity : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
