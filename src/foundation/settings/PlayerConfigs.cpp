/*
 * Reads and writes small values in the engine's saved store, each under the name of its key.
 * Values of one player take the same path, after combineKey has put the player's ID in front of
 * the name. Nothing is cached here, so a read asks the store each time.
 */
#include "foundation/settings/PlayerConfigs.h"

#include <charconv>
#include <stdexcept>

#include "engine/Log.h"
#include "engine/SavedValues.h"
#include "foundation/time/Time.h"

using engine::GetSaved;

void PlayerConfigs::SetValue(const Key& k, std::string_view value) { GetSaved().SetText(k.GetName(), value); }
void PlayerConfigs::SetValue(const Key& k, float value) { GetSaved().SetReal(k.GetName(), value); }
void PlayerConfigs::SetValue(const Key& k, std::int32_t value) { GetSaved().SetWhole(k.GetName(), value); }
// The cast selects the whole-number overload; passing the bool on as it is would call this
// function again without end.
void PlayerConfigs::SetValue(const Key& k, bool value) { SetValue(k, std::int32_t(value)); }
// The seconds are stored as text, since a 32-bit whole number can't hold those after January 2038.
void PlayerConfigs::SetValue(const Key& k, const Service::DateTime& date) {
    SetValue(k, std::to_string(Service::Time::DateTimeToUnixTimeStamp(date)));
}

bool PlayerConfigs::isHasKey(const Key& k) { return GetSaved().Has(k.GetName()); }
std::string PlayerConfigs::GetString(const Key& k) { return GetSaved().GetText(k.GetName()); }
float PlayerConfigs::GetFloat(const Key& k) { return GetSaved().GetReal(k.GetName()); }
std::int32_t PlayerConfigs::GetInt(const Key& k) { return GetSaved().GetWhole(k.GetName()); }

Service::DateTime PlayerConfigs::GetDateTime(const Key& k) {
    const std::string text = GetString(k);
    std::int64_t seconds = 0;
    // The whole text must be a number: "1700000000" is accepted, while "17x" stops at the x and
    // throws, as does a number beyond 64 bits.
    const auto read = std::from_chars(text.data(), text.data() + text.size(), seconds);
    if (text.empty() || read.ec != std::errc{} || read.ptr != text.data() + text.size())
        throw std::invalid_argument("no date is stored under " + k.GetName());
    return Service::Time::UnixTimeStampToDateTime(seconds);
}

void PlayerConfigs::ClearValue(const Key& k) { GetSaved().Delete(k.GetName()); }
void PlayerConfigs::ClearAll() {
    if (GetSaved().IsEmpty()) return;
    engine::LogError("All preferences of this device are cleared");
    GetSaved().DeleteAll();
}

std::string PlayerConfigs::Specific::current_UserID() {
    const std::string id = signedInUser();
    if (id.empty()) engine::LogError("Current UserID IsNullOrEmpty!!");
    return id;
}
// The ID and the name are joined without a separator: "42" and key::mode give "42mode".
std::string PlayerConfigs::Specific::combineKey(const Key& k, std::string_view userID) {
    return (userID.empty() ? current_UserID() : std::string(userID)) + k.GetName();
}
void PlayerConfigs::Specific::ClearCompactSettings(std::string_view userID) {
    for (const key k : CompactKeys) Clear(k, userID);
}
