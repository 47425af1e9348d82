// Gives a widget an explanation: hovering over it, holding a finger on it or a click opens a bubble beside it.
//
//     PopupInfoService::InitPopupInfoService("buff_armor", node);                             // from now on, by hovering or holding
//     PopupInfoService::OpenPopupInfo("popup_full", node, PopupInfoService::OpenType::closebytiming);   // at once
//     <PopupInfoService text_key="tooltips_coin" openType="hover"/>                           in a template
//
// There is only one bubble at a time. Opening another one while it is shown only closes the first.
#pragma once
#include "engine/widgets/Button.h"
#include "gamedata/language/LanguageData.h"
#include "ui/overlays/DeviceEventTriggerService.h"
#include "ui/popups/InformationPopup.h"

class PopupInfoService : public engine::Behaviour {
public:
    // closes after 3 seconds; stays while the pointer does; stays until closed
    ENUM_IN_CLASS(OpenType, closebytiming, hover, closebyclicking)
    ENUM_IN_CLASS(ContentType, text, widget, toolstip)  // toolstip is a text too
    using Side = engine::Side;
    using callback = std::function<void(PopupInfoService&)>;

    struct AdvanceSetting {
        engine::OptionalRef<engine::Node> target_tranform;  // none: this node
        engine::OptionalRef<engine::Button> button;         // none: the target's
        PopupContent::WidgetGraphic widgetGraphic;          // shown instead of the manual's text
        bool isIgnoreEventTriggerService = false;           // only code opens it
        engine::OptionalRef<DeviceEventTriggerService> EventTriggerService;
        FIELDS(target_tranform, button, widgetGraphic, isIgnoreEventTriggerService, EventTriggerService);
    };

    std::string text_key;
    OpenType openType{};
    ContentType contentType{};
    Side anchorSide = Side::Center;
    AdvanceSetting advanceSetting;
    callback OnActiveTrigger;  // called in each frame of hovering or holding, and once on a click

    engine::Ref<engine::Node> target_tranform;
    engine::Ref<engine::Button> button;
    engine::Ref<DeviceEventTriggerService> triggerService;
    PopupContent popupcontent;  // what was opened last
    LanguageData::Row language;

    static inline engine::Ref<InformationPopup> popupinfo;  // the open one

    // All of these return the bubble that is open afterwards, which may still be the previous one.
    static InformationPopup* OpenPopupInfo(std::string_view key, engine::Node* target, OpenType, Side = Side::Center);
    static InformationPopup* OpenPopupInfoWidget(std::string_view key, engine::Node* target, OpenType,
                                                 Side = Side::Center);  // shows the manual's graphic
    static InformationPopup* OpenPopupInfoWidget(engine::Widget* framed, engine::Node* itsRoot, engine::Node* target, OpenType,
                                                 Side = Side::Center);

    static PopupInfoService* InitPopupInfoService(std::string_view key, engine::Node* target, ContentType = ContentType::text,
                                                  OpenType = OpenType::hover, Side = Side::Center);

    void Init();
    void OnOpenInfo(std::string_view key = {});  // none: text_key
    static void OnCloseInfo();
    PopupContent::WidgetGraphic SetupTooltipsWidget(std::function<void()> onReady) const;

    void Start() override { Init(); }
    FIELDS_AFTER(engine::Behaviour, text_key, openType, contentType, anchorSide, advanceSetting);

private:
    static bool MayOpen();
    static InformationPopup* Show(PopupContent, OpenType);
    void Explain();
};
