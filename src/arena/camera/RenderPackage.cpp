/*
 * Switches the effects where the device type allows them, and destroys them where it doesn't.
 */
#include "arena/camera/RenderPackage.h"

#include "engine/Scene.h"
#include "foundation/settings/ZarnikSetting.h"

bool RenderPackage::IsCanUseEffect() const {
    const DeviceType device = ZarnikSetting::Instance().DeviceType;
    return device == DeviceType::PC ? IsPC : device == DeviceType::Mobile ? IsMobile : true;
}

void RenderPackage::Enable(bool isOn) {
    if (!IsCanUseEffect()) return DenyProfile();
    for (const auto& effect : Effects)
        if (effect) effect->SetActive(isOn);
}

void RenderPackage::DenyProfile() {
    // The list is emptied first, so later calls find nothing to switch or destroy.
    for (const auto& effect : std::exchange(Effects, {}))
        if (effect) engine::Destroy(effect.Get());
}
