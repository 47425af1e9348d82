/*
 * Shows one alert at a time and routes its buttons. Both OnOpen overloads first ask Says whether
 * to ignore the call, then keep the callbacks and let Show write the labels and return to the
 * classic view. Show clears the error code, so ErrorCase has to come after it. Buttons go through
 * Click, which runs their own callback and then closes the page; m_callback waits for OnClose.
 */
#include "ui/popups/SystemAlertPopup.h"

#include "core/Letters.h"
#include "engine/widgets/Button.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"

SystemAlertPopup* SystemAlertPopup::OpenPage() {
    Screen::OpenPage();
    OnOpenError.CallAll();
    return Instant.Get();
}

bool SystemAlertPopup::Says(const std::string& header, const std::string& content) const {
    // Without hasContent, the texts authored in the template could pass for an alert that is
    // already shown.
    return IsLockAlert || (hasContent && lb_header->text + lb_content->text == header + content);
}

void SystemAlertPopup::OnOpen(const std::string& header, const std::string& content, std::function<void()> callback) {
    if (Says(header, content)) return;
    m_property.reset();
    m_callback = std::move(callback);
    Show(header, content, LanguageTools::LoadName("ok"), {});
}

void SystemAlertPopup::OnOpen(const Property& property) {
    if (Says(property.text_Header, property.text_Content)) return;
    m_property = property;
    Show(property.text_Header, property.text_Content, property.text_Button1, property.text_Button2);
}

void SystemAlertPopup::Show(const std::string& header, const std::string& content, const std::string& button1, const std::string& button2) {
    hasContent = true;
    lb_header->text = header;
    lb_content->text = content;
    lb_errorcode->text.clear();
    lb_btn1->text = button1;
    lb_btn2->text = button2;
    // The label sits below its button, so the button is looked up from it. An empty text hides the
    // whole button, before the row is laid out.
    if (auto* second = lb_btn2->GetNode()->GetAbove<engine::Button>()) second->GetNode()->SetActive(!button2.empty());
    onHide(false);
    grid_btn->LayOut();
    Sound::Play(Sound::Playlist().sfx_error_network);
    ChangeToClassicMode();
}

void SystemAlertPopup::ShowReconnect(bool isReconnecting) {
    lb_reconnect->text = LanguageTools::LoadName("alert_reconnect");
    t_main->SetActive(!isReconnecting);
    t_reconnect->SetActive(isReconnecting);
}

void SystemAlertPopup::ErrorCase(std::int32_t platform, std::string_view errorType, std::string_view errorCase) {
    if (Instant)
        Instant->lb_errorcode->text = '[' + std::to_string(platform) + "]." + core::ToLower(errorType) + '.' + core::ToLower(errorCase);
}

void SystemAlertPopup::Click(std::function<void()> Property::*callback) {
    if (!isPageActive()) return;
    // Calls a copy: the callback may open another alert, which replaces m_property and would
    // destroy the function while it runs.
    if (m_property && *m_property.*callback) std::function<void()>(*m_property.*callback)();
    onClose();
}
void SystemAlertPopup::OnClickButton1() { Click(&Property::Callback1); }
void SystemAlertPopup::OnClickButton2() { Click(&Property::Callback2); }

void SystemAlertPopup::OnClose() {
    if (m_callback) m_callback();
}
void SystemAlertPopup::Des() {
    // Cleared before closing, since OnClose would call it.
    m_callback = nullptr;
    onClose();
}
