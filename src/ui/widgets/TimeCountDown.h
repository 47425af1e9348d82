// Shows the time left until a moment of the server's clock on a label: "2 days", "05:12:09".
//
//     TimeCountDown::InitLabelTimeExpire(left, season.end, [] { Refresh(); }, [] { Hide(); });
//
// Each node has only one countdown. If a day or more is left, the label isn't updated until the next call.
#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "foundation/time/DateTime.h"

struct TimeCountDown {
    using Action = std::function<void()>;
    using OnUpdate = std::function<void(const std::string& left)>;

    // onTimeOut: the time has just run out. onInactive: it had already run out before the call.
    static void InitTimeExpire(engine::Label*, engine::Node* root, const Service::DateTime& deadline, Action onTimeOut, Action onInactive,
                               OnUpdate);
    static void InitLabelTimeExpire(engine::Label* label, const Service::DateTime& deadline, Action onTimeOut = {},
                                    Action onInactive = {}) {
        InitTimeExpire(label, label->GetNode(), deadline, std::move(onTimeOut), std::move(onInactive), {});
    }
    static void InitOnUpdateTimeExpire(engine::Node* root, const Service::DateTime& deadline, OnUpdate onUpdate, Action onTimeOut = {},
                                       Action onInactive = {}) {
        InitTimeExpire(nullptr, root, deadline, std::move(onTimeOut), std::move(onInactive), std::move(onUpdate));
    }
};
