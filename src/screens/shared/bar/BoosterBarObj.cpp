/*
 * Counts one booster down by comparing its end time with the server clock about once per
 * `updatetime`, and destroys its own node when nothing is left.
 */
#include "screens/shared/bar/BoosterBarObj.h"

#include "engine/Scene.h"
#include "engine/Time.h"
#include "screens/shared/rewards/InfoRewardContent.h"

void BoosterBarObj::Init(const User::Inspector::UserBooster& booster, std::function<void()> onTimeOut) {
    m_uBooster = booster;
    m_onTimeOut = std::move(onTimeOut);
    img_icon->texture = booster.ItemData()->Icon();
    InfoRewardContent::ExplainHeld(*GetNode(), [this] { InfoRewardContent::Open(*m_uBooster, GetNode()); });
    Refresh();
}

void BoosterBarObj::Step() {
    runtime += engine::RealStep();
    // Before Init there is no booster, and Refresh would read an empty optional.
    if (m_uBooster && runtime >= updatetime) Refresh();
}

void BoosterBarObj::Refresh() {
    runtime = 0;
    const std::int64_t left = m_uBooster->Timestamp() - Service::Time::TimeServer::master.UnixTime();
    // With a duration of 600 and 150 left the ring stands at 0.25; the max keeps a duration of 0
    // from dividing by zero.
    img_time->fill = std::clamp(float(left) / float(std::max(m_uBooster->BoosterData().duration, 1)), 0.f, 1.f);
    if (left > 0) return;
    engine::Destroy(GetNode());
    if (m_onTimeOut) m_onTimeOut();
}
