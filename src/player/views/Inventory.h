// What he owns.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Inventory : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
