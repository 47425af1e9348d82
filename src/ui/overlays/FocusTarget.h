// Things that a lesson can point at: a button, a card, a block of the board. Each is registered by name while it exists.
//
//     <Use template="ui/kit/Button" name="play"><TutorialRegisterTarget targetID="play"/></Use>
//     FocusTarget::AddFocus({"card", card->GetNode(), [card] { card->OnSelect(); }});
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/overlays/DeviceEventTriggerService.h"

struct FocusTarget {
    std::string targetID;
    engine::Ref<engine::Node> targetTransform;
    std::function<void()> onClick;  // what a tap on it does; none: nothing to tap
    bool isIgnoreNext = false;      // the lesson goes on later, not with the tap
    engine::Ref<DeviceEventTriggerService> trigger;  // set if hovering or holding shows an explanation
    bool isWrong = false;           // not highlighted: a tap on it shakes the frame of the right one

    static void AddFocus(FocusTarget);                        // ignored if the name exists already
    static void DesFocus(std::string_view targetID);
    static const FocusTarget* GetFocus(std::string_view targetID);  // none while it doesn't exist
    static void ClearAllFocus();

    // Several things with the same name that are highlighted together, or the wrong ones beside the right one.
    static void AddMultipleFocus(FocusTarget);
    static std::vector<FocusTarget> GetMultipleFocus(std::string_view targetID);
    static void ClearMultipleFocus();
};

// For templates: on a button, or on a node with a button below it.
class TutorialRegisterTarget : public engine::Behaviour {
public:
    std::string targetID;
    bool isMultipleTarget = false;  // one of several with this name

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(engine::Behaviour, targetID, isMultipleTarget);
};
