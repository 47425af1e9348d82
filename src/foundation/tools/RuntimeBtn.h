// A developers' button as a field of a behaviour: the inspector of the developers' console shows it.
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
    virtual ~RuntimeBtn() = default;  // only polymorphic types may leave fields out of FIELDS, as Action here

    std::string BtnName;
    std::string String;  // parameter for the action, authored in the template
    double Double = 0;
    Callback Action;
    FIELDS(BtnName, String, Double);
};
