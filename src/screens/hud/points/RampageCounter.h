// The points that the player has in this match.
#pragma once
#include "ui/widgets/LabelNumberRun_.h"

class RampageCounter : public engine::Behaviour {
public:
    static inline engine::Ref<RampageCounter> Instant;

    engine::Ref<LabelNumberRun_> textRampagePoint;

    void Refresh();  // counts up to the current points

    void Wake() override { Instant = this; }
    FIELDS_AFTER(engine::Behaviour, textRampagePoint);
};
