// What others see of him.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Profile : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
