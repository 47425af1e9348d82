// A part of the interface that stays over a point of the arena: confirm buttons, emotes, the remaining turns of a trap.
//
//     auto* bubble = engine::Instantiate(confirmTemplate)->Get<UI3DInterface>();
//     bubble->init(block, [](const std::string& choice) { ... });
//     bubble->AutoDestoryOnParentLoss(block);
#pragma once
#include <functional>
#include <string>

#include "ui/widgets/NguiVar.h"

class UI3DInterface : public engine::Behaviour {
public:
    static inline std::vector<engine::Ref<UI3DInterface>> UI3DInterfaces;
    static UI3DInterface* Find(std::string_view ID);
    static void Des(std::string_view ID);
    static void Des(UI3DInterface*);
    static void RefreshList();

    std::string ID;
    NguiService::Var::UIWidgets UIWidgets;  // parts that its screen looks up by name
    std::function<void(const std::string&)> callback;  // receives the choice

    void init(engine::Node* followed, std::function<void(const std::string&)>);
    void AutoDestoryOnParentLoss(engine::Node*);  // removes it together with this node
    engine::Node* GetParentTransform() const { return trans.Get(); }

    void OnSelectState(const engine::Cause& c) { Choose(c.text); }                               // click="OnSelectState(yes)"
    void OnSelectBtn(const engine::Cause& c) { Choose(c.node ? c.node->name : std::string()); }  // the choice is the button's name

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, ID, UIWidgets);
    CALLS(OnSelectState, OnSelectBtn);

private:
    void Choose(const std::string&);
    engine::Ref<engine::Node> trans, m_LooklifeDestory;
    bool isAutoDestory = false;
};
