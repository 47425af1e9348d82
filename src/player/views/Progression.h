// How far he has come.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Progression : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
