// A general row or cell of a list. It has slots for everything that lists show; each screen uses those it needs.
//
//     FillList(*grid, row->GetNode(), mails, [](Obj& row, const Mail& mail) {
//         row.label_header->text = mail.title;
//         row.Onclick = [id = mail.id](Obj&) { Read(id); };
//     });
//
// Its button calls onClick, which tells the screen which one was clicked.
#pragma once
#include <functional>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "foundation/tools/Var.h"

class Obj : public engine::Behaviour {
public:
    using onclick = std::function<void(Obj&)>;
    using onclickargument = std::function<void(Obj&, engine::Node*)>;

    static inline engine::Ref<Obj> currentobj;  // the last one clicked, in any list
    static Obj* GetObj(const engine::Node* n) { return n ? n->Get<Obj>() : nullptr; }

    std::int32_t index = 0;
    std::string data;
    std::int32_t value = 0;
    bool active = false;
    engine::OptionalRef<engine::Label> label_header, label_content, label_count;
    engine::OptionalRef<engine::Image> icon;
    engine::OptionalRef<engine::Widget> spr;
    engine::OptionalRef<engine::Button> btn;
    std::vector<engine::Ref<engine::Node>> objs;
    Service::Var::Behaviours behaviours;
    Service::Var::Values Value;
    std::vector<engine::Asset<engine::Texture>> Imgs;
    std::vector<engine::Color> Colors;
    std::string status;
    std::int32_t statuss = 0;
    Service::Any dataobject;
    onclick Onclick;
    onclickargument Onclickargument;
    onclick OnUpdate;  // every frame

    void onClick() {
        currentobj = this;
        if (const onclick run = Onclick) run(*this);
    }
    void onClickArgument(const engine::Cause& clicked) {
        currentobj = this;
        if (const onclickargument run = Onclickargument) run(*this, clicked.node.Get());
    }
    void Step() override {
        if (OnUpdate) OnUpdate(*this);
    }
    FIELDS_AFTER(engine::Behaviour, index, data, value, active, label_header, label_content, label_count, icon, spr, btn, objs, behaviours,
                 Value, Imgs, Colors, status, statuss);
    CALLS(onClick, onClickArgument);
};
