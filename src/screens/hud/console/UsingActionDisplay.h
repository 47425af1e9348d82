// The action that is being used, beside the clock.
#pragma once
#include "engine/widgets/Image.h"

struct ActionData;

class UsingActionDisplay : public engine::Behaviour {
public:
    engine::Ref<engine::Node> group;
    engine::Ref<engine::Image> image;

    void DisplayUsingAction(const ActionData*);  // none closes it
    void CloseUsingAction() { group->SetActive(false); }
    FIELDS_AFTER(engine::Behaviour, group, image);
};
