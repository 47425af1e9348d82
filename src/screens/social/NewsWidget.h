// News that take turns in a corner of the menu. A tap opens what they link to.
#pragma once
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/Grid.h"
#include "foundation/time/Timmer.h"
#include "screens/social/NewsBoardObj.h"
#include "ui/lists/ScrollViewIndicator.h"

class NewsWidget : public engine::Behaviour {
public:
    engine::Ref<NewsBoardObj> p_NewsObj;
    float time_autoNext = 6;  // seconds
    engine::Ref<engine::CenterOnChild> uICenterOnChild;
    engine::Ref<engine::Grid> cells;
    engine::Ref<ScrollViewIndicator> scrollViewIndicator;

    void Init();  // hides itself where there are none, or until the player has unlocked them
    FIELDS_AFTER(engine::Behaviour, p_NewsObj, time_autoNext, uICenterOnChild, cells, scrollViewIndicator);

private:
    void AutoNext();
    std::vector<std::string> shown;  // by ID
    bool isListening = false;
};
