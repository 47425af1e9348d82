// An island that the host may choose.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class SelectItemBarObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> img_icon;
    engine::Ref<engine::Label> txt_name;

    void init(const std::string& map);
    void OnTick();
    FIELDS_AFTER(engine::Behaviour, img_icon, txt_name);
    CALLS(OnTick);

private:
    // Set by init and handed to CustomPage::OnUpdateMap on a tap, so init has to run before
    // OnTick.
    std::string map;
};
