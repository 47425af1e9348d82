/*
 * Starts a countdown for a node, or shows a fixed text if the deadline is far off. The node's
 * earlier countdown is stopped first, then the time left selects one of three ways: a number of
 * days, a running timer, or onInactive, which is called before the method returns.
 */
#include "ui/widgets/TimeCountDown.h"

#include <cmath>

#include "engine/Log.h"
#include "foundation/time/Time.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"

void TimeCountDown::InitTimeExpire(engine::Label* label, engine::Node* root, const Service::DateTime& deadline, Action onTimeOut,
                                   Action onInactive, OnUpdate onUpdate) {
    // Marks the timers made here, so that other timers below root keep running.
    const std::string timerID = root->name + '_' + std::to_string(root->Id());
    for (auto* timer : root->GetAll<AddOn::Timmer>())  // also on hidden nodes
        if (timer->ID == timerID) timer->StopAndDelete();

    const auto show = [label = engine::Ref<engine::Label>(label), onUpdate = std::move(onUpdate)](const std::string& left) {
        if (label) label->text = left;
        if (onUpdate) onUpdate(left);
    };
    const std::int64_t remaining = deadline.UnixTime() - Service::Time::TimeServer::master.UnixTime();
    constexpr std::int64_t day = 24 * 60 * 60;
    if (remaining >= day) {
        // Rounds to the nearest day: 40 hours are 1.67 days and show as 2. At least one day is
        // left here, so the result is never 0.
        const long days = std::lrint(double(remaining) / day);
        show(LanguageTools::LoadName(days > 1 ? "days" : "day", "count", std::to_string(days)));
    } else if (remaining > 0) {
        const auto ended = [root = engine::Ref<engine::Node>(root), onTimeOut = std::move(onTimeOut)] {
            engine::LogInfo("Timeout !");
            if (root) Service::Timmer::Wait(1, root.Get(), onTimeOut);
        };
        Service::Time::TimeServer::master.CountDown(root, deadline, show, ended)->ID = timerID;
    } else if (onInactive) {
        onInactive();
    }
}
