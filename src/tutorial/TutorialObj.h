// The bubble of a lesson: one sentence, and a picture of what he does. It points at what shines: from below, or from above where
// there is no room and in the lower half of the screen. A long text points at nothing: it stands at its anchor and is typed out.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Typewriter.h"

class AutoFocusObj;
struct TutorialData;

class TutorialObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> plate;
    engine::Ref<engine::Label> text_description;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Node> btn_next;
    engine::OptionalRef<engine::Node> tip;
    engine::OptionalRef<engine::Typewriter> typewriter;
    std::string color_textHighlight = "1b5cc4";

    void Init(const TutorialData&, const AutoFocusObj* at);  // none: it stands at the lower edge
    bool ForceFinishTypeWriter();  // false when all is there already
    static std::string Coloured(std::string text, const std::string& highlight);
    static void SpringUp(engine::Node& bubble);

    void Step() override { Place(); }
    FIELDS_AFTER(engine::Behaviour, plate, text_description, picture, btn_next, tip, typewriter, color_textHighlight);

private:
    void Place();
    engine::Vec3 Position(engine::Vec2 free) const;

    engine::Ref<const AutoFocusObj> focus;
    const TutorialData* step = nullptr;  // a row of the table: it stays
};
