// How shop and wardrobe show the body part and the rarity of a costume. Authored in the registry.
#pragma once
#include <string>

#include "engine/Asset.h"
#include "engine/draw/Texture.h"
#include "gamedata/heroes/CostumeType.h"

namespace Costume {

struct SlotIcon {
    Slot slot{};
    engine::Asset<engine::Texture> texture;

    std::string displayname() const;
    static engine::Texture* GetSlotIcon(Slot);
    FIELDS(slot, texture);
};

struct Frame {
    engine::Asset<engine::Texture> img_frame;
    Rarity rarity{};

    static engine::Texture* GetFrame(Rarity);
    FIELDS(img_frame, rarity);
};

}  // namespace Costume
