// What the player has of one currency, in the bar above.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/reward/GameResource.h"
#include "ui/overlays/PopupInfoService.h"

class ResourceObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Button> btn;  // buys more
    engine::Ref<PopupInfoService> popupInfo;

    void Init(GameResource::ResourceType, std::int32_t value);
    GameResource::ResourceType m_type() const { return type; }
    void OpenShop();
    FIELDS_AFTER(engine::Behaviour, icon, amount, btn, popupInfo);
    CALLS(OpenShop);

private:
    GameResource::ResourceType type{};
};
