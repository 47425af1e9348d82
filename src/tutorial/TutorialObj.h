// The bubble of a lesson: one sentence, and a picture of what to do. It points at the target from below, or from above if there
// is no room or the target is in the lower half. A long text points at nothing: it stays at its anchor and is typed out.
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

    void Init(const TutorialData&, const AutoFocusObj* at);  // none: it stays at the lower edge
    bool ForceFinishTypeWriter();  // false when the text is complete already
    static std::string Coloured(std::string text, const std::string& highlight);
    static void SpringUp(engine::Node& bubble);

    void Step() override { Place(); }
    FIELDS_AFTER(engine::Behaviour, plate, text_description, picture, btn_next, tip, typewriter, color_textHighlight);

private:
    void Place();
    engine::Vec3 Position(engine::Vec2 free) const;

    engine::Ref<const AutoFocusObj> focus;
    const TutorialData* step = nullptr;  // a row of the table, so it stays valid
};
