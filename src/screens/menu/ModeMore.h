// What there is to know about a mode: its islands one after the other, what may happen there, and what lies hidden in the blocks.
#pragma once
#include "engine/Routine.h"
#include "engine/widgets/Grid.h"
#include "ui/lists/Obj.h"

struct MapDisplayData;
struct PlayModeData;

class ModeMore : public engine::Behaviour {
public:
    float speedpreview = 3;  // seconds for each island
    engine::Ref<engine::Image> img_preview;
    engine::Ref<engine::Label> lb_map;
    engine::Ref<engine::Node> t_content, btn_more;  // one of them is shown
    engine::Ref<Obj> p_activity, p_action;
    engine::Ref<engine::Grid> grid_activity, grid_action;

    void Show(const PlayModeData&);
    bool ismore() const { return t_content->IsActiveSelf(); }
    void OnModeMore(bool isOpen);
    void OnMapsChange();  // the next one, and the wait begins anew

    FIELDS_AFTER(engine::Behaviour, speedpreview, img_preview, lb_map, t_content, btn_more, p_activity, p_action, grid_activity,
                 grid_action);
    CALLS(OnMapsChange);

private:
    engine::Routine ChangeMaps();
    const PlayModeData* mode = nullptr;  // a row of the tables
    std::vector<MapDisplayData*> maps;
    std::size_t index = 0;
    engine::Running coromapchange;
};
