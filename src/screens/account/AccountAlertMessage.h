// The keys of what the account pages tell.
#pragma once
#include <string>
#include <string_view>

#include "player/api/ApiResult.h"

struct AccountAlertMessage {
    static constexpr std::string_view login_auto = "login_auto", regis_incomplete = "regis_incomplete",
                                      regis_shortusername = "regis_shortusername", regis_wrongusername = "regis_wrongusername",
                                      regis_shortpass = "regis_shortpass", regis_repeat_username = "regis_repeat_username",
                                      regis_fail = "regis_fail", regis_completed = "regis_completed", login_empty = "login_empty",
                                      login_incorrect = "login_incorrect", login_fail = "login_fail",
                                      login_getuser_fail = "login_getuser_fail";

    // What went wrong, and why the server says so.
    static std::string Tell(std::string_view key, GameApi::ErrorCode);
};
