/*
 * Swaps the picture of an image, and the colour of extra widgets, by state. There are two ways to
 * Apply: UpdateTexture finds a state by name in dict_state, which Init builds, while Step follows
 * the button's enabled flag with BtnEnable and BtnDisable. Without an image, isReady stays false
 * and Apply does nothing.
 */
#include "ui/widgets/ServiceButtonTexture.h"

void ServiceButtonTexture::Init() {
    dict_state.clear();
    isReady = false;
    if (!uiBtn) uiBtn = GetNode()->Get<engine::Button>();
    if (!uiTexture) uiTexture = GetNode()->Get<engine::Image>();
    if (!uiTexture) return;
    dict_state.emplace("Normal", StateTexture{true, "Normal", State::Normal, uiTexture->texture, {}});
    for (const StateTexture& s : customize_states)
        dict_state.emplace(s.CustomizeState == State::Custom ? s.StateName : std::string(core::NameOf(s.CustomizeState)), s);
    isReady = true;
}

void ServiceButtonTexture::UpdateTexture(std::string_view stateName) {
    // An unknown name leaves the picture as it is.
    if (const auto state = dict_state.find(stateName); state != dict_state.end()) Apply(state->second);
}

void ServiceButtonTexture::Apply(const StateTexture& state) {
    if (!isReady || !state.Enable || !uiTexture) return;
    uiTexture->texture = state.Texture;
    for (const auto& w : widgetColor)
        if (w) w->color = state.ColorModify;
}

void ServiceButtonTexture::Step() {
    if (!uiBtn || !BtnEnable.Enable || !BtnDisable.Enable) return;
    const std::int32_t wanted = uiBtn->isEnabled ? 1 : 2;
    // Acts only when the flag changes, so a picture selected by name isn't replaced on every step.
    // enableBtn starts at 0, which matches neither value, so the first check counts as a change.
    if (std::exchange(enableBtn, wanted) != wanted) Apply(uiBtn->isEnabled ? BtnEnable : BtnDisable);
}

void ServiceButton::UpdateTextureByEnableState(engine::Button& button) {
    UpdateTexture(button, button.isEnabled ? ServiceButtonTexture::State::Normal : ServiceButtonTexture::State::Disabled);
}
void ServiceButton::UpdateTexture(engine::Button& button, ServiceButtonTexture::State state) { UpdateTexture(button, core::NameOf(state)); }
void ServiceButton::UpdateTexture(engine::Button& button, std::string_view stateName) {
    if (auto* textures = button.GetNode()->Get<ServiceButtonTexture>()) textures->UpdateTexture(stateName);
}
