// A board with a summary: a headline, and pictures with a caption each. The captions are parts of one text, separated by
// "{split}"; the pictures are named in the same order.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/layout/LayoutStyle.h"

struct TutorialData;

class TutorialGraphicLine : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_img;
    engine::Ref<engine::Label> ui_text;
    FIELDS_AFTER(engine::Behaviour, ui_img, ui_text);
};

class TutorialGraphic : public engine::Behaviour {
public:
    engine::Ref<engine::Label> ui_textHeader;
    engine::Ref<TutorialGraphicLine> p_line;
    engine::Ref<engine::Grid> lines;
    engine::Ref<LayoutStyle> layout;
    engine::Ref<engine::Node> btn_next;
    std::string color_textHighlight = "1b5cc4";

    void Init(const TutorialData&);
    FIELDS_AFTER(engine::Behaviour, ui_textHeader, p_line, lines, layout, btn_next, color_textHighlight);
};
