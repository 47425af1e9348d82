/*
 * Packs the current ticket into a JSON invitation and, on the receiving side, turns such JSON back
 * into a ticket for the menu's invite banner. Both directions rely on the same keys (name, key,
 * date, id, pd), so a key renamed in one function must be renamed in the other.
 */
#include "screens/lobby/InviteService.h"

#include <cmath>

#include "core/Json.h"
#include "engine/Log.h"
#include "foundation/formula/Formula.h"
#include "foundation/text/UniKey.h"
#include "foundation/time/Time.h"
#include "match/player/OwnLoadout.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/MainMenuPage.h"

std::string InviteService::GetInvitePackage(const std::string& key) {
    const auto& ticket = PlayingCompact::CurrentPreparingData;
    if (!ticket) return {};
    Service::Formula package("type", "invite");
    package.AddFormula("name", ticket->user.NickName);
    package.AddFormula("key", key);
    package.AddFormula("date", Service::Time::TimeServer::master.UnixTime());
    package.AddFormula("id", Service::String::IUnikey("I", 4));
    package.AddFormula("pd", PlayingCompact::Tools::PreparingToFormula(*ticket));
    return core::ToJson(package.PassToJsonObject());
}

void InviteService::CallbackInvite(const std::string& json) {
    if (!MainMenuPage::Instant || !Owner::User) return;
    // Malformed text can make parsing throw; the invitation is then logged and dropped, and the
    // menu carries on.
    try {
        const Service::Formula package = Service::Formula::JsonObjectToFormula(core::Json::Parse(json, "invitation"));
        const auto ticket = PlayingCompact::Tools::FormulaToPreparing(package["pd"].SubFormula());
        const double sentAt = package["date"].Value;
        // The negated comparison also turns away a NaN date, which a plain >= test would let
        // through, and the bound keeps the cast to int64 in range.
        if (package["key"].Text.empty() || !ticket->modeData || !(std::abs(sentAt) < 1e12)) return;
        MainMenuPage::Instant->invite->NewInvite(package["name"].Text, package["key"].Text, package["id"].Text, std::int64_t(sentAt),
                                                 ticket);
    } catch (const std::exception& e) {
        engine::LogWarning(e.what());
    }
}
