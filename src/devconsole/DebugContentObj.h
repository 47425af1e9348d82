// Shows a row of the console, in its list or as a window.
#pragma once
#include "devconsole/DebugContentData.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class DebugContentObj : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Label> tHead, tDescription, tContents;
    engine::OptionalRef<engine::Image> imgIcon;

    void Init(std::shared_ptr<DebugContentData>);
    void ReInit();
    void OnSelect();
    void OnClose();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, tHead, tDescription, tContents, imgIcon);
    CALLS(OnSelect, OnClose);

private:
    std::shared_ptr<DebugContentData> data;
};
