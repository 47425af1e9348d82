// The player's own hearts, flags and energy, and whether the ground offers a place to hide.
#pragma once
#include "engine/widgets/Label.h"
#include "gamedata/store/StoreArena.h"
#include "ui/widgets/TiledOffset.h"

class BlockObj;

class VitalsDisplay : public engine::Behaviour {
public:
    engine::Ref<TiledOffset> tile_hp, tile_hp_max, tile_flag, tile_flag_max, tile_energy, tile_energy_max;
    engine::Ref<engine::Label> textEnergy;
    engine::Ref<engine::Label> textEnergyObj;  // rises when energy comes or goes

    engine::Ref<engine::Node> panel_myavatar;                // shows what the player stands in

    void Refresh();
    void ChangeVisualBlockDisplayStyle(const BlockObj*);
    void ShowEnergyChange(std::int32_t change);
    engine::Node* GetNextPip();  // the next free point of energy

    FIELDS_AFTER(engine::Behaviour, tile_hp, tile_hp_max, tile_flag, tile_flag_max, tile_energy, tile_energy_max, textEnergy, textEnergyObj,
                 panel_myavatar);

private:
    const StoreArena::VisualDisplayStyle* currentVisual = nullptr;
};
