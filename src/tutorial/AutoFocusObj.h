// Shines on what the player has to tap, wherever it moves: all else is dark. A tap on it does what the thing itself would do, and
// the lesson goes on.
#pragma once
#include "engine/widgets/Piece.h"
#include "ui/overlays/FocusTarget.h"

struct TutorialData;

class AutoFocusObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> button;  // lies over the target
    engine::Ref<DeviceEventTriggerService> resting;  // on it, passed on to what shines
    engine::Ref<engine::Piece> frame;
    engine::Vec2 blockSize{300, 330};    // of a block of the board, as he sees it

    void Init(const FocusTarget&, const TutorialData&);
    void Clear();
    void OnClick();
    engine::Vec2 GetSize() const { return size; }  // of what shines
    bool IsOnBoard() const;

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, button, resting, frame, blockSize);
    CALLS(OnClick);

private:
    void Follow();

    FocusTarget target;
    std::string step;
    engine::Vec2 size;
};
