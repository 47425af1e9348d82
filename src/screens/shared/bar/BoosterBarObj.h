// A booster that runs: its picture, and a ring that drains. It disappears with the last second.
#pragma once
#include "engine/widgets/Image.h"
#include "player/views/UserBooster.h"

class BoosterBarObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> img_icon, img_time;
    float updatetime = 1;  // seconds between two updates

    void Init(const User::Inspector::UserBooster&, std::function<void()> onTimeOut);
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, img_icon, img_time, updatetime);

private:
    void Refresh();

    std::optional<User::Inspector::UserBooster> m_uBooster;
    std::function<void()> m_onTimeOut;
    float runtime = 0;
};
