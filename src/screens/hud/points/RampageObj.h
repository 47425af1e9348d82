// The points of a feat: they count up over the place where it was done, and disappear.
#pragma once
#include "ui/overlays/UI3DInterface.h"
#include "ui/widgets/LabelNumberRun_.h"

struct RampageData;

class RampageObj : public engine::Behaviour {
public:
    engine::Ref<LabelNumberRun_> labelrun;
    engine::Ref<UI3DInterface> place;
    float destime = 1.8f;  // seconds

    void init(const RampageData&, engine::Node* followed);

    FIELDS_AFTER(engine::Behaviour, labelrun, place, destime);
};
