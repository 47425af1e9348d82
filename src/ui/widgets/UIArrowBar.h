// One of several options, with an arrow to the left and one to the right: click="bar.OnLeft".
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class UIArrowBar : public engine::Behaviour {
public:
    ENUM_IN_CLASS(BarStyle, Once, Loop)  // Loop wraps around from the last to the first

    std::vector<std::string> Contents;
    BarStyle barStyle = BarStyle::Once;
    engine::Ref<engine::Label> ui_lbname;
    engine::OptionalRef<engine::Button> btn_left, btn_right;
    engine::CallList EventChange;

    void OnChange(std::int32_t index, bool isTrigger);
    void OnLeft() { OnChange(m_index - 1, true); }
    void OnRight() { OnChange(m_index + 1, true); }

    std::int32_t GetIndex() const { return m_index; }
    void SetIndex(std::int32_t index) { OnChange(index, true); }
    std::string GetValue() const;
    void SetValue(std::string_view);  // an unknown text gives index -1

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, Contents, barStyle, ui_lbname, btn_left, btn_right, EventChange);
    CALLS(OnLeft, OnRight);

private:
    std::int32_t m_index = 0;
    bool isInit = false;
};
