// The result of every call of the game API.
//
//     operation().GetMails([](const auto& answer) { if (answer.IsSuccess()) Show(answer.result); });
#pragma once
#include <functional>
#include <string>

#include "core/Fields.h"

namespace GameApi {

ENUM(ErrorCode, None, NoInternetConntection = 300, TransactionFailed = 400, ServerUnavailable = 401, UnkownError = 500,
     InvalidParams = 1000, AccountNotFound = 1001, AccountBanned = 1002, InvalidUsernameOrPassword = 1003,
     SignUpFailed = 1004, InvalidEmailAddress = 1005, EmailAddressNotAvailable = 1006, InvalidUsername = 1007,
     InvalidPassword = 1008, UsernameNotAvailable = 1009, InvalidSession = 1010, ChangedDevice = 1011,
     ItemNotFound = 1047, NameNotAvailable = 1058, InsufficientFunds = 1059, NoRemainingUses = 1062)
ENUM(Status, None, Success, Error)

struct Nothing {};

// T is what the call returns; after a failure it is empty.
template <class T = Nothing> struct CallbackResultData {
    struct Error {
        ErrorCode errorCode{};
        std::string errorMessage;
    };
    std::string apiname;
    Status status{};
    T result{};
    Error error;

    bool IsSuccess() const { return status == Status::Success; }
};
template <class T = Nothing> using CallbackResult = std::function<void(const CallbackResultData<T>&)>;

}  // namespace GameApi
