// The time that is left until a moment of the server's clock, on a label: "2 days", "05:12:09".
//
//     TimeCountDown::InitLabelTimeExpire(left, season.end, [] { Refresh(); }, [] { Hide(); });
//
// One countdown runs on a node. A day or more stands still until the next call.
#pragma once
#include <functional>
#include <string>

#include "engine/widgets/Label.h"
#include "foundation/time/DateTime.h"

struct TimeCountDown {
    using Action = std::function<void()>;
    using OnUpdate = std::function<void(const std::string& left)>;

    // onTimeOut: it has ended now. onInactive: it had ended before.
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
