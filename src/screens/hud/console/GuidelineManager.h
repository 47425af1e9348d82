// Points at what the player may do when he hesitates: where he can walk, an ability that he can pay, or the drink that costs
// nothing; with the shovel in his hand, at ground that breaks soon anyway. Each once in a match.
#pragma once
#include <set>

#include "foundation/time/Timmer.h"
#include "ui/overlays/UI3DInterface.h"

class GuidelineManager : public engine::Behaviour {
public:
    ENUM_IN_CLASS(type, none, skipButton, abilityButton, selecttoBreak, selecttoMove)

    engine::Ref<UI3DInterface> pointer;
    float hesitation = 8;  // seconds

    void ClearSavedGuideline();  // a match begins
    void init(type);             // he may do this now
    void CancelGuideline();      // he has done something

    FIELDS_AFTER(engine::Behaviour, pointer, hesitation);

private:
    engine::Node* Target(type) const;  // none: there is nothing to point at
    void displayGuidline(type);

    std::set<type> shown;
    Service::Timmer::Timer GuidelineTimer;
};
