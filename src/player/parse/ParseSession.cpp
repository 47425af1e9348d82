/*
 * Keeps the session in the player's settings: Save() turns it into JSON and locks it with the
 * device's secret key, and Load() takes the same two steps backwards.
 */
#include "player/parse/ParseSession.h"

#include "core/Lock.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "foundation/settings/PlayerConfigs.h"

namespace ParseSession {

namespace {

constexpr const char* place = "parsesession";

}  // namespace

void Save(const wire::game::Session* session) {
    if (session) PlayerConfigs::SetValue(place, core::Lock(core::ToJson(*session), engine::GetDevice().secretKey()));
    else PlayerConfigs::ClearValue(place);
}

std::optional<wire::game::Session> Load() {
    const auto text = core::Unlock(PlayerConfigs::GetString(place), engine::GetDevice().secretKey());
    // Text that can't be unlocked counts as no session, without a warning.
    if (!text) return {};
    try {
        wire::game::Session session;
        core::FromJson(*text, session, {.file = place});
        return session;
    } catch (const std::runtime_error& e) {
        engine::LogWarning(std::string("the stored session is not used: ") + e.what());
        return {};
    }
}

}  // namespace ParseSession
