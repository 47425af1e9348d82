// The player's account.
#pragma once
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Account : public ParentInspector {
public:
    using ParentInspector::ParentInspector;
};

}  // namespace User::Inspector
