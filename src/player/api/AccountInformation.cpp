/*
 * Keeps one account in the device's saved values as JSON, its secrets locked before writing and
 * unlocked after reading. Save locks a copy, so the caller's account stays readable. LoadRemember
 * turns a runtime_error from parsing or unlocking into an empty account, so the player has to sign
 * in anew. The last player's ID has its own key, which Clear leaves alone.
 */
#include "player/api/AccountInformation.h"

#include "core/Json.h"
#include "core/Lock.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/SavedValues.h"
#include "foundation/settings/PlayerConfigs.h"

namespace {

constexpr auto place = PlayerConfigs::key::accountinformation;
// UnlockText decides by this prefix; without it, locked text would be returned as if it were the
// password.
constexpr std::string_view lockedMark = "locked:";
const std::string last = "lastplayer";

void LockText(std::string& text) {
    // Empty text stays empty, so that IsAvalible() gives the same answer after loading.
    if (!text.empty()) text = std::string(lockedMark) + core::Lock(text, engine::GetDevice().secretKey());
}
// Leaves text that was never locked unchanged.
void UnlockText(std::string& text) {
    if (!text.starts_with(lockedMark)) return;
    auto open = core::Unlock(std::string_view(text).substr(lockedMark.size()), engine::GetDevice().secretKey());
    if (!open) throw std::runtime_error("another device or user has locked it, or it was changed");
    text = std::move(*open);
}

}  // namespace

void AccountInformation::Save() const {
    AccountInformation kept = *this;
    LockText(kept.password);
    if (loginType != LoginType::Username) LockText(kept.username);  // it is then an id, as good as a password
    core::Json json = core::Json::Parse(core::ToJson(kept));
    // A method and not one of the FIELDS, so ToJson leaves it out and it is added by hand.
    json.Set("IsAvalible", IsAvalible());
    PlayerConfigs::SetValue(place, core::ToJson(json));
    // An account without an ID leaves the last known player in place.
    if (!userID.empty()) PlayerConfigs::SetValue(last, userID);
    engine::GetSaved().Write();  // the server already has the new password: it must not be lost if the game is killed now
}

bool AccountInformation::IsHas() { return PlayerConfigs::isHasKey(place); }

AccountInformation AccountInformation::LoadRemember() {
    if (!IsHas()) return {};
    try {
        AccountInformation kept;
        core::FromJson(PlayerConfigs::GetString(place), kept, {.file = "remembered account"});
        UnlockText(kept.username);
        UnlockText(kept.password);
        return kept;
    } catch (const std::runtime_error& e) {
        engine::LogWarning(std::string("the remembered account is not used: ") + e.what());
        return {};
    }
}

void AccountInformation::Clear() {
    PlayerConfigs::ClearValue(place);
    engine::GetSaved().Write();
}

std::string AccountInformation::LastPlayer() { return PlayerConfigs::isHasKey(last) ? PlayerConfigs::GetString(last) : ""; }
