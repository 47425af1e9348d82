// Seasons and festivals by their IDs, for whatever is offered or told only while one of them runs.
//
//     if (Occasion::IsOn(offer.During)) Show(offer, Occasion::EndOf(offer.During));
#pragma once
#include <optional>
#include <string_view>

#include "foundation/time/DateTime.h"

namespace Occasion {

bool IsOn(std::string_view id);                               // always without an ID
std::optional<Service::DateTime> EndOf(std::string_view id);  // none for what has no end, or doesn't run

}  // namespace Occasion
