// A dot for each page of a carousel. The tween of the current page's dot plays forward, those of the others backward.
#pragma once
#include "engine/widgets/CenterOnChild.h"

class ScrollViewIndicator : public engine::Behaviour {
public:
    engine::Ref<engine::CenterOnChild> centerOnChild;
    engine::Ref<engine::Node> indicatorTemplate;
    std::vector<engine::Ref<engine::Node>> indicators;
    engine::Ref<engine::Node> currentCenteredObject;

    void OnCenter(engine::Node*);

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, centerOnChild, indicatorTemplate);
};
