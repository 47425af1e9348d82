/*
 * Turns the error code of a failed account request into one text: the code picks a reason, and
 * that reason is filled into the message of the given key.
 */
#include "screens/account/AccountAlertMessage.h"

#include "gamedata/language/LanguageTools.h"

std::string AccountAlertMessage::Tell(std::string_view key, GameApi::ErrorCode code) {
    using enum GameApi::ErrorCode;
    // A code without a line of its own ends at why_trouble, so the text never lacks a reason.
    const std::string_view why = code == InvalidUsernameOrPassword                                  ? "why_wronglogin"
                                 : code == UsernameNotAvailable || code == EmailAddressNotAvailable ? regis_repeat_email
                                 : code == TransactionFailed                                        ? "why_toofast"
                                 : code == ServerUnavailable                                        ? "why_noanswer"
                                                                                                    : "why_trouble";
    return LanguageTools::LoadDescription(key, {LanguageTools::LoadDescription(why)});
}
