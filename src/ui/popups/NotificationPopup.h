// A line at the top of the screen that disappears by itself. Only one at a time: a new one replaces the last.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/popups/PopupPage.h"

class NotificationPopup : public PopupPage {
public:
    engine::Ref<engine::Label> ui_textDescription;
    engine::OptionalRef<engine::Image> ui_imgIcon;
    engine::OptionalRef<engine::Node> popup, ui_anchor, trans;
    std::int32_t iconAnchorOffset = 0;

    void Wake() override;
    void open() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(PopupPage, ui_textDescription, ui_imgIcon, popup, ui_anchor, trans);
};
