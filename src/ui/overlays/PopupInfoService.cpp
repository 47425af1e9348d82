/*
 * Opens information bubbles beside a node and keeps one bubble for all triggers. The static
 * functions open one directly; a service on a node instead connects a DeviceEventTriggerService,
 * whose completion opens the bubble and whose cancelling closes it. Either way MayOpen decides
 * first, the content is put together from a language row, and Show opens the popup. A bubble with
 * a graphic opens only after the picture has loaded, through a callback.
 */
#include "ui/overlays/PopupInfoService.h"

#include "engine/widgets/Root.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "ui/overlays/TooltipsGraphic.h"

using engine::Node;

namespace {

constexpr float shownFor = 3;     // seconds
constexpr float restingFor = 0.2f;

// Shows the description, or the name if there is none.
PopupContent Explaining(const LanguageData::Row& text, Node* target, engine::Side side) {
    const auto load = [&] {
        // A description equal to the ID means that there is none, so the name is loaded.
        return text->Description() == text->ID() ? LanguageTools::LoadName(text) : LanguageTools::LoadDescription(text);
    };
    PopupContent content{.Message = text ? load() : "", .targetTransform = target, .anchorSide = side};
    if (text && text->TextColors()) content.ParagraphColors = *text->TextColors();
    return content;
}

// The graphic calls back when its picture is loaded.
PopupContent::WidgetGraphic MakeGraphic(std::string_view key, std::function<void()> onReady) {
    const auto* source = engine::Load<engine::Template>("pages/TooltipsGraphic");
    Node* made =
        source ? Service::GameObj::Created(source->GetRoot(), engine::Root::Get() ? engine::Root::Get()->GetNode() : nullptr) : nullptr;
    auto* graphic = made ? made->Get<TooltipsGraphic>() : nullptr;
    if (!graphic) return {};
    graphic->Init(key, std::move(onReady));
    return {graphic->widget.Get(), made};
}

}  // namespace

// ---- opening

// A bubble that closes in this frame still counts as open, so that the click that closes it doesn't open another.
bool PopupInfoService::MayOpen() {
    if (!popupinfo && !popupinfo.IsLeaving()) return true;
    OnCloseInfo();
    return false;
}

InformationPopup* PopupInfoService::Show(PopupContent content, OpenType type) {
    // Zero for the types that don't close by time.
    content.timetoClose = type == OpenType::closebytiming ? shownFor : 0;
    if (type != OpenType::closebyclicking && ZarnikSetting::Instance().DeviceType == DeviceType::PC)
        content.isIgnoreBG = true;  // moving the pointer away closes it
    popupinfo = dynamic_cast<InformationPopup*>(PopupPage::Open(PopupType::Information, std::move(content)));
    // Its collider could take the pointer away from the target, which would end the hover and
    // close the bubble at once.
    if (popupinfo && type == OpenType::hover) popupinfo->collider_popup->SetEnabled(false);
    return popupinfo.Get();
}

// If a bubble was already open, it is closed and no new one appears; the result may then be that
// old bubble, or null.
InformationPopup* PopupInfoService::OpenPopupInfo(std::string_view key, Node* target, OpenType type, Side side) {
    if (MayOpen()) Show(Explaining(LanguageTools::LoadLanguage(key), target, side), type);
    return popupinfo.Get();
}

// Takes over itsRoot: it goes to the bubble, or is destroyed if none may open.
InformationPopup* PopupInfoService::OpenPopupInfoWidget(engine::Widget* framed, Node* itsRoot, Node* target, OpenType type, Side side) {
    if (MayOpen()) Show({.targetTransform = target, .anchorSide = side, .widgetGraphic = {framed, itsRoot}}, type);
    else engine::Destroy(itsRoot);  // its bubble doesn't open
    return popupinfo.Get();
}

InformationPopup* PopupInfoService::OpenPopupInfoWidget(std::string_view key, Node* target, OpenType type, Side side) {
    if (!MayOpen()) return popupinfo.Get();
    // Shared with the callback, which runs after this function has returned and needs the graphic
    // that MakeGraphic is still to deliver. The target is held by a Ref, as it may be destroyed
    // during loading.
    const auto graphic = std::make_shared<PopupContent::WidgetGraphic>();
    *graphic = MakeGraphic(key, [graphic, target = engine::Ref<Node>(target), type, side] {
        // Asks MayOpen again: if another bubble opened during loading, that one closes and this
        // graphic is destroyed.
        OpenPopupInfoWidget(graphic->widget.Get(), graphic->t_rootwidget.Get(), target.Get(), type, side);
    });
    // Null as long as the picture is loading, so callers can't count on a bubble here.
    return popupinfo.Get();
}

// Closes the shared bubble, whichever trigger opened it.
void PopupInfoService::OnCloseInfo() {
    if (popupinfo) popupinfo->OnConfirmBtn();
}

// ---- the trigger

PopupInfoService* PopupInfoService::InitPopupInfoService(std::string_view key, Node* target, ContentType content, OpenType type,
                                                         Side side) {
    if (!target) return nullptr;
    // Calling this again for the same target reuses its service and overwrites the settings.
    auto* service = target->GetOrAdd<PopupInfoService>();
    service->contentType = content;
    service->text_key = key;
    service->advanceSetting.target_tranform = target;
    service->openType = type;
    service->anchorSide = side;
    // Must come last, because Init reads the target and the open type set above.
    service->Init();
    return service;
}

void PopupInfoService::Init() {
    target_tranform = advanceSetting.target_tranform ? advanceSetting.target_tranform.Get() : GetNode();
    button = advanceSetting.button ? advanceSetting.button.Get() : target_tranform->Get<engine::Button>();
    // A trigger on the node itself takes precedence over one from the settings, and one is made
    // only if both are absent.
    if (auto* own = GetNode()->Get<DeviceEventTriggerService>()) advanceSetting.EventTriggerService = own;
    if (!advanceSetting.EventTriggerService) {
        auto* made = GetNode()->Add<DeviceEventTriggerService>();
        advanceSetting.EventTriggerService = made;
        // For hover, the pointer must rest for 0.2 seconds on desktop, or the finger be held as
        // long on phones, and moving more than 20 pixels away closes the bubble. For the other
        // types the new trigger keeps its defaults, a click on both.
        if (openType == OpenType::hover) {
            made->distance_toExit = 20;
            made->trigger_pc = DeviceEventTriggerService::triggertype::onHover;
            made->trigger_mobile = DeviceEventTriggerService::triggertype::onHold;
            made->timehold_toComplete_pc = made->timehold_toComplete_mobile = restingFor;
        }
    }
    triggerService = advanceSetting.EventTriggerService;
    // The trigger is known to the service but not connected; something else has to call
    // OnOpenInfo.
    if (advanceSetting.isIgnoreEventTriggerService) return;
    triggerService->Init(engine::Bound(this, [this] { OnOpenInfo(); }), OnCloseInfo, engine::Bound(this, [this] {
                             if (const callback run = OnActiveTrigger) run(*this);
                         }));
}

void PopupInfoService::OnOpenInfo(std::string_view key) {
    if (!MayOpen()) return;
    // A key passed in is kept for later openings too; an empty one uses the key set before. If
    // there is none either, the language row stays as it is.
    if (!key.empty()) text_key = key;
    if (!text_key.empty()) language = LanguageTools::LoadLanguage(text_key);
    popupcontent = Explaining(language, target_tranform.Get(), anchorSide);
    if (contentType != ContentType::widget) return void(Show(popupcontent, openType));

    auto& graphic = advanceSetting.widgetGraphic;
    // A graphic that still exists is used again without loading; otherwise Explain waits for the
    // picture.
    if (graphic.t_rootwidget) return Explain();
    graphic = SetupTooltipsWidget(engine::Bound(this, [this] { Explain(); }));
    if (!graphic.t_rootwidget) Show(popupcontent, openType);  // without its template, shows only the text
}

// The content was built before the graphic existed, so the graphic is added only now.
void PopupInfoService::Explain() {
    popupcontent.widgetGraphic = advanceSetting.widgetGraphic;
    Show(popupcontent, openType);
}

PopupContent::WidgetGraphic PopupInfoService::SetupTooltipsWidget(std::function<void()> onReady) const {
    return MakeGraphic(text_key, std::move(onReady));
}
