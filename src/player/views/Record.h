// What he has done. The tree of counters lives here while the record is in use.
#pragma once
#include "foundation/formula/Formula.h"
#include "player/views/ParentInspector.h"

namespace User::Inspector {

class Record : public ParentInspector {
public:
    explicit Record(UserData&);

    Service::Formula Memo;
};

}  // namespace User::Inspector
