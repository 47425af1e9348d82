// The bubble of a lesson: one sentence, and a picture of what he does. It points at what shines: from
// below, or from above where there is no room and in the lower half of the screen.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class AutoFocusObj;
struct TutorialData;

class TutorialObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> plate;
    engine::Ref<engine::Label> text_description;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Node> btn_next, tip;
    std::string color_textHighlight = "1b5cc4";

    void Init(const TutorialData&, const AutoFocusObj* at);  // none: it stands at the lower edge
    void Step() override { Place(); }
    FIELDS_AFTER(engine::Behaviour, plate, text_description, picture, btn_next, tip, color_textHighlight);

private:
    std::string Coloured(std::string text) const;
    void Place();

    engine::Ref<const AutoFocusObj> focus;
    bool isBeside = false;
};
