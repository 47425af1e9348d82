// His statistics.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Stat : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
