// A reward as tables, settings, mails and the saved record write it: {"Type": "Resource", "ID": "coin", "Value": 100}.
#pragma once
#include "core/Fields.h"

struct RawReward {
    std::string Type, ID;
    std::int32_t Value = 0;
    FIELDS(Type, ID, Value);
};
