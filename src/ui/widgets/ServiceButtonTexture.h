// Pictures for the states of a button: one for disabled, and custom ones that screens select by name.
//
//     ServiceButton::UpdateTexture(button, "chosen");
// No template uses it yet; it is kept for future ones.
#pragma once
#include <map>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"

class ServiceButtonTexture : public engine::Behaviour {
public:
    struct StateTexture {
        ENUM_IN_CLASS(State, Normal, Hover, Pressed, Disabled, Custom)
        bool Enable = false;  // whether it is used
        std::string StateName;  // name of a custom state
        State CustomizeState = State::Normal;
        engine::Asset<engine::Texture> Texture;
        engine::Color ColorModify;  // applied to the widgets in widgetColor
        FIELDS(Enable, StateName, CustomizeState, Texture, ColorModify);
    };
    using State = StateTexture::State;

    engine::OptionalRef<engine::Button> uiBtn;    // none: this node's
    engine::OptionalRef<engine::Image> uiTexture;
    std::vector<engine::Ref<engine::Widget>> widgetColor;
    StateTexture BtnEnable{false, "Enable", State::Normal, {}, {}}, BtnDisable{false, "Disable", State::Disabled, {}, {}};
    std::vector<StateTexture> customize_states;
    std::map<std::string, StateTexture, std::less<>> dict_state;
    bool isReady = false;

    void Init();
    void UpdateTexture(State state) { UpdateTexture(core::NameOf(state)); }
    void UpdateTexture(std::string_view stateName);

    void Start() override { Init(); }
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, uiBtn, uiTexture, widgetColor, BtnEnable, BtnDisable, customize_states);

private:
    void Apply(const StateTexture&);
    std::int32_t enableBtn = 0;  // 1: the enabled picture was shown last, 2: the disabled one
};

struct ServiceButton {
    static void UpdateTextureByEnableState(engine::Button&);
    static void UpdateTexture(engine::Button&, ServiceButtonTexture::State);
    static void UpdateTexture(engine::Button&, std::string_view stateName);
};
