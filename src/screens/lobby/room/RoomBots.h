// Bots who take free seats of a waiting room. Its host sends them in: one after the other as if they came by, or all at once.
#pragma once
#include <cstdint>
#include <string>

class WaitingRoom;

class RoomBots {
public:
    explicit RoomBots(WaitingRoom& r) : room(r) {}

    void AddBot(std::int32_t count);
    void FillUp();  // every free seat, without an announcement: these bots appear with the match
    void DesBot(const std::string& id);

    void SetupAutoAddBot();
    void OnUpdateAutoAddBot();  // called at every check of the room, and counts time in these calls

private:
    bool IsCanAutoAddBot() const;
    std::int32_t Free() const;

    WaitingRoom& room;
    float autoaddbot_runtime = 0, autoaddbot_maxtime = 0;
    std::int32_t percent_spwan = 100;
};
