// A picture of the manual with labels, and a description below: for bubbles that need more than text.
#pragma once
#include <functional>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/layout/LayoutStyle.h"

class TooltipsGraphic : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> widget;  // the content of the bubble
    engine::Ref<LayoutStyle> layout;
    engine::Ref<engine::Image> ui_imgTooltips;
    engine::Ref<engine::Label> lb_description;
    std::vector<engine::Ref<engine::Label>> lb_textOnImgs;
    engine::Ref<engine::Node> t_content;

    // Calls back a moment later, when all sizes are known.
    void Init(std::string_view tooltipsID, std::function<void()> onReady);

    std::string GetFault() const override { return layout ? layout->FindMissing({"tooltips_normal", "tooltips_big"}) : ""; }
    FIELDS_AFTER(engine::Behaviour, widget, layout, ui_imgTooltips, lb_description, lb_textOnImgs, t_content);
};
