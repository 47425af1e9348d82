// Shines on what the player has to tap, wherever it moves: all else is dark. A tap on it does what the thing itself would do, and
// the lesson goes on. Where several things are meant, or others must answer that they are not, each has one of its own.
#pragma once
#include "engine/widgets/Panel.h"
#include "engine/widgets/Piece.h"
#include "ui/overlays/FocusTarget.h"

struct TutorialData;

class AutoFocusObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> button;  // lies over the target
    engine::Ref<DeviceEventTriggerService> resting;  // on it, passed on to what shines
    engine::Ref<engine::Piece> frame;
    engine::Ref<engine::Node> rootArrow, arrow, arrowhold;  // tap here, where no bubble says so; rest here
    engine::Vec2 blockSize{300, 330};    // of a block of the board, as he sees it

    void Init(const FocusTarget&, const TutorialData&);
    void OpenVignette(const TutorialData&);
    void Clear();
    void Shake();  // here it is
    void OnClick();
    engine::Vec2 GetSize() const { return size; }  // of what shines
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
