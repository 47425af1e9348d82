// His currencies.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Resource : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
