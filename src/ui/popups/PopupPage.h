// Popups for everything that needs no screen of its own.
//
//     PopupPage::Open(PopupType::Message, {.Header = "Full", .Message = "Your bag is full."});
//     PopupPage::Open(PopupType::Confirm, {.Message = "Leave the match?", .Confirm = [] { Leave(); }});
//     PopupPage::Open(PopupType::Notification, {.Message = "Mission done"});
//
//     PopupPage::Open(PopupType::Confirm,
//                     {.Message = "Open it now?", .ButtonText = "Open", .OptionText = "Keep", .Confirm = ..., .Option = ...});
// A button closes the popup first and then calls back, so the callback may open the next one.
#pragma once
#include "ui/Page.h"
#include "ui/popups/PopupContent.h"

class PopupPage : public Page {
public:
    static inline engine::Ref<PopupPage> Instant;  // the last one opened

    static PopupPage* Open(PopupType, PopupContent);  // none for a type without a template
    static std::string_view GetTemplateName(PopupType);

    void Init(PopupType, PopupContent);
    virtual void open() {}  // lays the content out; runs after Open has returned

    void OnConfirmBtn();
    void OnCloseBtn();
    void OnOptionBtn();
    void Choose(const std::string& option);  // confirms with one of several options

    bool isMute = false;  // its buttons are silent
    PopupType Type = PopupType::Message;
    PopupContent content;

    FIELDS_AFTER(Page, isMute);
    CALLS_AFTER(Page, OnConfirmBtn, OnCloseBtn, OnOptionBtn);

private:
    bool Press();  // false if it is already closed
};
