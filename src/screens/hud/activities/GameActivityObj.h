// An event that is coming over the island, or has begun: its picture, and a dot for each turn that is left.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/widgets/TiledOffset.h"

struct GameActivityData;

class GameActivityObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_name, lb_status;
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Widget> ground;
    engine::Ref<TiledOffset> tiled_dot, tiled_dot_max;

    void init(const GameActivityData&);
    void Refresh(std::int32_t turnsLeft);
    void OnActiveAndDes();  // the event begins

    FIELDS_AFTER(engine::Behaviour, lb_name, lb_status, ui_imgIcon, ground, tiled_dot, tiled_dot_max);

private:
    std::int32_t max = 0;
};
