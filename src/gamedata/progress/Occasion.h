// Seasons and festivals by their IDs, for offers and news that are shown only while one of them runs.
//
//     if (Occasion::IsOn(offer.During)) Show(offer, Occasion::EndOf(offer.During));
#pragma once
#include <optional>
#include <string_view>

#include "foundation/time/DateTime.h"

namespace Occasion {

bool IsOn(std::string_view id);                               // without an ID: always true
std::optional<Service::DateTime> EndOf(std::string_view id);  // none if it has no end or isn't running

}  // namespace Occasion
