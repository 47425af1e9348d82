// Highlights what the player has to tap, and follows it; everything else is dark. A tap has the usual effect, and the lesson
// goes on. If there are several targets, or wrong ones that point to the right one, each gets an AutoFocusObj of its own.
#pragma once
#include "engine/widgets/Panel.h"
#include "engine/widgets/Piece.h"
#include "ui/overlays/FocusTarget.h"

struct TutorialData;

class AutoFocusObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> button;  // covers the target
    engine::Ref<DeviceEventTriggerService> resting;  // hovering or holding, passed on to the target
    engine::Ref<engine::Piece> frame;
    engine::Ref<engine::Node> rootArrow, arrow, arrowhold;  // signs for "tap here" without a bubble, and for "hold here"
    engine::Vec2 blockSize{300, 330};    // size of a block on the screen

    void Init(const FocusTarget&, const TutorialData&);
    void OpenVignette(const TutorialData&);
    void Clear();
    void Shake();  // draws attention to it
    void OnClick();
    engine::Vec2 GetSize() const { return size; }  // of the highlighted area
    bool IsOnBoard() const;

    void Step() override;
    void Removed() override { DropSigns(); }
    FIELDS_AFTER(engine::Behaviour, button, resting, frame, rootArrow, arrow, arrowhold, blockSize);
    CALLS(OnClick);

private:
    void Follow();
    void LiftSigns();
    void DropSigns();

    FocusTarget target;
    std::string step;
    engine::Vec2 size;
    std::vector<engine::Ref<engine::Panel>> signs;
};
