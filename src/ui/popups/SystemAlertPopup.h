// The alert for errors: a header, a text, a short code for the support team, one or two buttons. There is only one; an
// error while it is shown replaces its text, unless that is the same or the alert is locked.
//
//     SystemAlertPopup::GetOrOpen()->OnOpen("No connection", "Please try again.", [] { Retry(); });
//
// The callback runs when the alert closes. For known kinds of errors use ErrorHandle instead.
#pragma once
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/Label.h"
#include "ui/Screen.h"

class SystemAlertPopup : public Screen<SystemAlertPopup> {
public:
    static constexpr std::string_view source = "pages/SystemAlertPage";

    struct Property {  // an alert with two buttons
        std::string text_Header, text_Content, text_Button1, text_Button2;
        std::function<void()> Callback1, Callback2;
    };

    static inline Service::Tools::FunctionCalling OnOpenError;  // run whenever the alert is created
    static SystemAlertPopup* OpenPage();

    void OnOpen(const std::string& header, const std::string& content, std::function<void()> callback);
    void OnOpen(const Property&);

    // "[1].ban.banned": tells the support team what happened, from a player's screenshot.
    static void ErrorCase(std::int32_t platform, std::string_view errorType, std::string_view errorCase);

    // During a reconnection to a match, the alert shows the countdown and ignores other errors.
    void LockSystemAlertToThisPopup(bool islock) { IsLockAlert = islock; }
    void ChangeToClassicMode() { ShowReconnect(false); }
    void ChangeToReconntectMode() { ShowReconnect(true); }
    void Des();  // closes it; no callback runs

    void OnClickButton1();
    void OnClickButton2();
    void OnClose() override;
    std::vector<Sample> GetSamples() override;

    std::string ID;
    engine::Ref<engine::Label> lb_header, lb_content, lb_errorcode, lb_reconnect, lb_cooldown, lb_btn1, lb_btn2;
    engine::Ref<engine::Arrangement> grid_btn;
    engine::Ref<engine::Node> t_main, t_reconnect;
    std::function<void()> m_callback;
    std::optional<Property> m_property;
    bool IsLockAlert = false;

    FIELDS_AFTER(Page, ID, lb_header, lb_content, lb_errorcode, lb_reconnect, lb_cooldown, lb_btn1, lb_btn2, grid_btn, t_main, t_reconnect);
    CALLS_AFTER(Page, OnClickButton1, OnClickButton2);

private:
    bool Says(const std::string& header, const std::string& content) const;
    void Show(const std::string& header, const std::string& content, const std::string& button1, const std::string& button2);
    void ShowReconnect(bool);
    void Click(std::function<void()> Property::*callback);
    bool hasContent = false;
};
