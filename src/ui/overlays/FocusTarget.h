// What a lesson can point at: a button, a card, a block of the board. Each is known by its name for as long as it is there.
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
    std::function<void()> onClick;  // what a tap on it does; none: there is only something to see
    bool isIgnoreNext = false;      // the lesson goes on later, not with the tap
    engine::Ref<DeviceEventTriggerService> trigger;  // where a tap is not all: it explains itself to who rests on it
    bool isWrong = false;           // it doesn't shine: a tap on it says that another one is meant

    static void AddFocus(FocusTarget);                        // of one name, the first stays
    static void DesFocus(std::string_view targetID);
    static const FocusTarget* GetFocus(std::string_view targetID);  // none while it isn't there
    static void ClearAllFocus();

    // Things of one name that shine together, or that are the wrong ones beside the right one.
    static void AddMultipleFocus(FocusTarget);
    static std::vector<FocusTarget> GetMultipleFocus(std::string_view targetID);
    static void ClearMultipleFocus();
};

// In a template, on a button or on whatever holds one.
class TutorialRegisterTarget : public engine::Behaviour {
public:
    std::string targetID;
    bool isMultipleTarget = false;  // one of several of this name

    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(engine::Behaviour, targetID, isMultipleTarget);
};
