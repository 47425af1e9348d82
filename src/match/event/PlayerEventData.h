// One event of a match, as it travels to every client of the room.
#pragma once
#include <string>

#include "foundation/formula/Formula.h"

ENUM(DeviceSide, Client, Server)
ENUM(PlayerEventType, none, Regis, PlayerReady, AllPlayerReady, RoomInfomation, EndTurn, PlayerTakeAction, PlayerChooseGround, PlayerMove,
     Damage, Message, GameOver, ResetGame, KeepWinner, Update, Broadcast, Next)

struct PlayerEventData {
    DeviceSide SenderEvent = DeviceSide::Client;
    PlayerEventType Event{};
    std::int32_t UserSeat = -1;  // the player it is about; -1: nobody
    std::string Message;
    std::int32_t Amount = 0;    // the number of the turn, or who won
    std::string Uni;            // its own key, from which clients derive whatever they make of it
    Service::Formula Formula;

    std::string PushDataToString() const;
    static PlayerEventData PushStringToData(std::string_view text);  // an event of type none when it can't be read
};
