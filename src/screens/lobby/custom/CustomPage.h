// The island of a room among friends. Its host opens the list and chooses; the others see the choice.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/lobby/custom/SelectItemBarObj.h"

class CustomPage : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_list_custom;
    engine::Ref<engine::Grid> grid_maps;
    engine::Ref<SelectItemBarObj> pBar;
    engine::Ref<engine::Image> img_map;
    engine::Ref<engine::Label> txt_map;

    void Reinit();  // shows the current choice
    void OnUpdateMap(const std::string& mapName);

    void onOpen_map();
    void onClose();
    FIELDS_AFTER(engine::Behaviour, t_list_custom, grid_maps, pBar, img_map, txt_map);
    CALLS(onOpen_map, onClose);
};
