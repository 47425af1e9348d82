// The player's own hearts, flags and energy.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class VitalsDisplay : public engine::Behaviour {
public:
    // Icons in a row, over those of all that there could be.
    struct Strip {
        engine::Ref<engine::Image> full, empty;
        std::int32_t tile = 36;  // width of one
        void Show(std::int32_t count, std::int32_t most) const;
        FIELDS(full, empty, tile);
    };
    Strip tile_hp, tile_flag, tile_energy;
    engine::Ref<engine::Label> textEnergy;
    engine::Ref<engine::Label> textEnergyObj;  // rises when energy comes or goes

    void Refresh();
    void ShowEnergyChange(std::int32_t change);
    engine::Node* GetEnergyPip() const { return tile_energy.full->GetNode(); }

    FIELDS_AFTER(engine::Behaviour, tile_hp, tile_flag, tile_energy, textEnergy, textEnergyObj);
};
