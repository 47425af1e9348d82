// Keys of the messages that the account pages show.
#pragma once
#include <string>
#include <string_view>

#include "player/api/ApiResult.h"

// Gives the account pages one set of names for their language keys and, in Tell, one way to
// explain a failed request. Where there is no error code, a page looks the key up itself through
// LanguageTools::LoadDescription; with a code it calls Tell, which adds the reason.
struct AccountAlertMessage {
    // Each constant is spelled like the key it holds, and the string is what the language data is
    // searched for, so a string changes together with its entry there. The views point at
    // literals, which live as long as the program, so callbacks can hold them.
    static constexpr std::string_view login_auto = "login_auto", regis_incomplete = "regis_incomplete",
                                      regis_shortusername = "regis_shortusername", regis_wrongusername = "regis_wrongusername",
                                      regis_shortpass = "regis_shortpass", regis_repeat_username = "regis_repeat_username",
                                      regis_fail = "regis_fail", regis_completed = "regis_completed", login_empty = "login_empty",
                                      login_incorrect = "login_incorrect", login_fail = "login_fail",
                                      login_getuser_fail = "login_getuser_fail",
                                      login_fb_fail = "login_fb_fail", login_platform_fail = "login_platform_fail",
                                      regis_wrongemail = "regis_wrongemail", regis_repeat_email = "regis_repeat_email",
                                      bt_getcode = "bt_getcode", regis_code_invalid = "regis_code_invalid", verified = "verified",
                                      code_fail = "code_fail",
                                      code_toomany = "code_toomany", realname_incomplete = "realname_incomplete",
                                      realname_blockunderage = "realname_blockunderage", updatedpassword = "updatedpassword",
                                      wrongpassword = "wrongpassword", linkedemail = "linkedemail", account_fail = "account_fail";

    // What went wrong, with the reason that the server gave.
    static std::string Tell(std::string_view key, GameApi::ErrorCode);
};
