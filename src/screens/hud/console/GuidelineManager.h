// Points at what the player may do after some hesitation: a block to walk to, an ability that can be paid, or the drink that costs
// nothing; with the shovel selected, ground that breaks soon anyway. Each once in a match.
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
    void init(type);             // the player may do this now
    void CancelGuideline();      // the player has done something

    FIELDS_AFTER(engine::Behaviour, pointer, hesitation);

private:
    engine::Node* Target(type) const;  // none: there is nothing to point at
    void displayGuidline(type);

    std::set<type> shown;
    Service::Timmer::Timer GuidelineTimer;
};
