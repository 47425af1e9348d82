/*
 * Signs in with the ID that RailService gives, used as both username and password. A device that
 * isn't a PC, a missing library and an empty ID all end in the same message, and the remembered
 * account isn't used.
 */
#include "screens/frontend/platform/WeGameBehaviour.h"

#include "gamedata/language/LanguageTools.h"
#include "screens/account/AccountAlertMessage.h"
#include "screens/frontend/platform/sdk/RailService.h"

void WeGameBehaviour::Login(const AccountInformation&, const SignedIn& answer) {
    const auto refuse = [answer] { answer({}, LanguageTools::LoadDescription(AccountAlertMessage::login_platform_fail)); };
    if (ZarnikSetting::Instance().DeviceType != DeviceType::PC || !RailService::library) return refuse();
    RailService::library->SignIn([answer, refuse](const std::string& id) {
        if (id.empty()) return refuse();
        answer(AccountInformation{.username = id, .password = id, .loginType = std::string(AccountInformation::LoginType::WeGame)}, {});
    });
}
