// A bubble that explains what it points at. It shows a text or a widget, stays within the screen, and closes when the
// pointer moves away, after some time, or by its ID.
#pragma once
#include "engine/motion/Tweens.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "foundation/time/Timmer.h"
#include "ui/popups/PopupPage.h"

class InformationPopup : public PopupPage {
public:
    engine::Ref<engine::Node> t_group, t_pointer;
    engine::Ref<engine::Label> ui_textDescription;
    engine::OptionalRef<engine::Image> ui_imgIcon;
    engine::Ref<engine::Widget> popup;  // the background, sized to fit the content
    engine::Ref<engine::Collider> collider_popup;
    engine::Ref<engine::Node> t_popup, t_content;
    engine::Ref<engine::Widget> widget_bg;
    engine::Ref<engine::Node> t_arrow;
    engine::Ref<engine::TweenAlpha> tweenAlpha;
    engine::Ref<engine::Panel> ui_panel;
    std::int32_t MaxWidth = 560;  // longer texts are wrapped

    std::int32_t iconAnchorOffset = 0;
    engine::Color labelcolorDescription;
    std::string id;  // empty until it is shown
    engine::Vec2 mouse_position_enter;

    void Close(std::string_view bubbleID);

    void Wake() override;
    void open() override;
    std::vector<Sample> GetSamples() override;
    void Step() override;
    FIELDS_AFTER(PopupPage, t_group, t_pointer, ui_textDescription, ui_imgIcon, popup, collider_popup, t_popup, t_content, widget_bg,
                 t_arrow, tweenAlpha, ui_panel, MaxWidth);

private:
    engine::Routine Show();
    void Fill();
    void Place();
    void PointAtTarget(engine::Vec2 target);
    void StartTime();

    std::optional<engine::Ref<Page>> explainedPage;  // the page with the target; the bubble closes with it
    engine::Running coro;
    Service::Timmer::Timer closing;
};
