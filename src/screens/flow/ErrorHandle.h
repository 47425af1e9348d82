// Errors that the player must see. Each kind has its text, the way it is shown and what happens when the player closes it.
//
//     ErrorHandle::Database::Error(ErrorHandle::Database::ErrorType::Ban, "banned");
//     ErrorHandle::Photon::ConnectError(response);      // what the relay answered
//
// The table itself is in ErrorHandle.cpp; its texts have keys such as "error_db_Ban".
#pragma once
#include <functional>
#include <string_view>

#include "core/Above.h"
#include "online/RelayListener.h"

struct ErrorHandle {
    ENUM_IN_CLASS(ErrorPlatform, Photon, Database, Steam, GameUtility)
    static inline core::Above<void(std::string_view platform, std::string_view type, std::string_view errorCase)>
        onReport;  // for statistics

    struct Database {  // the game server
        ENUM_IN_CLASS(ErrorType, DisbleConnect, Enough, Fail, ItemNotFound, Soft, Ban, DuplicateLogin, ChangeDevice)
        // The action runs after ChangeDevice.
        static void Error(ErrorType, std::string_view errorCase, std::function<void()> action = {});
        static void Retry(const std::function<void()>& retry) { retry(); }
    };
    struct Game {  // the flow of the program
        ENUM_IN_CLASS(ErrorType, DisableConnect, Timeout, Gameover)
        static void Error(ErrorType, std::string_view errorCase);
    };
    struct Photon {  // the relay and its rooms
        ENUM_IN_CLASS(ErrorType, CreatedRoom, NotFoundGameMode, RoomData, Timeout, DisableConnect, Reconnect, CannotConnect,
                      ResumeLoseConnect, AnotherPlayerDisconnect)
        static void RoomError(ErrorType, std::string_view errorCase);
        static void ConnectError(const online::OperationResponse&);
    };
    struct Steam {  // the login of the PC's store
        ENUM_IN_CLASS(ErrorType, LoginFail)
        static void Error(ErrorType, std::string_view errorCase);
    };

    // Keys of these texts. Those for the types above are built from the names of the types, so few are read from here.
    struct ErrorMessage {
        static constexpr std::string_view error_roomclosed = "error_roomclosed", error_roomfull = "error_roomfull",
                                          error_inroom = "error_inroom", error_invalidcode = "error_invalidcode",
                                          error_cantcreate = "error_cantcreate", error_NotFoundGameMode = "error_NotFoundGameMode",
                                          error_RoomData = "error_RoomData", error_Timeout = "error_Timeout",
                                          error_CreatedRoom = "error_CreatedRoom", error_DisableConnect = "error_DisableConnect",
                                          error_CannotConnect = "error_CannotConnect", error_cantbuy = "error_cantbuy",
                                          error_soft = "error_soft", error_notenough = "error_notenough",
                                          error_exchangelimit = "error_exchangelimit", error_purchaselimit = "error_purchaselimit",
                                          error_transactionfailed = "error_transactionfailed",
                                          error_severunavailable = "error_severunavailable", error_maintenance = "error_maintenance",
                                          error_versionunavailable = "error_versionunavailable", error_verifyfail = "error_verifyfail",
                                          error_ResumeLoseConnect = "error_ResumeLoseConnect", error_db_Ban = "error_db_Ban",
                                          error_db_DisableConnect = "error_db_DisableConnect", error_db_Fail = "error_db_Fail",
                                          error_db_Enough = "error_db_Enough", error_db_ItemNotFound = "error_db_ItemNotFound",
                                          error_db_DuplicateLogin = "error_db_DuplicateLogin",
                                          error_db_ChangeDevice = "error_db_ChangeDevice",
                                          error_gu_DisableConnect = "error_gu_DisableConnect", error_gu_Timeout = "error_gu_Timeout",
                                          error_gu_Gameover = "error_gu_Gameover";
    };
};
