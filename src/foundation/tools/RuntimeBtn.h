// A button for developers that a behaviour keeps among its fields: the inspector of the developers' console shows it.
//
//     RuntimeBtn refresh{"refresh", [this](RuntimeBtn&) { Refresh(); }};
//     FIELDS_AFTER(engine::Behaviour, refresh);
#pragma once
#include <functional>
#include <string>

#include "core/Fields.h"

struct RuntimeBtn {
    using Callback = std::function<void(RuntimeBtn&)>;

    RuntimeBtn(Callback action) : RuntimeBtn("Run", std::move(action)) {}
    RuntimeBtn(std::string name, Callback action) : BtnName(std::move(name)), Action(std::move(action)) {}
    virtual ~RuntimeBtn() = default;  // so that the list below may leave the action out

    std::string BtnName;
    std::string String;  // what it is pressed with, as a template says
    double Double = 0;
    Callback Action;
    FIELDS(BtnName, String, Double);
};
