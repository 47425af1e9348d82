// A reward as written in tables, settings, mails and the saved record: {"Type": "Resource", "ID": "coin", "Value": 100}.
#pragma once
#include "core/Fields.h"

struct RawReward {
    std::string Type, ID;
    std::int32_t Value = 0;
    FIELDS(Type, ID, Value);
};
