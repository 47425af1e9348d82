/*
 * Stores default volumes and a window size at the first start only, then selects the graphics
 * level and reapplies the camera control at every start. The level comes from the device's memory
 * unless the player has stored a choice.
 */
#include "foundation/settings/SettingTools.h"

#include "engine/Device.h"
#include "engine/Frame.h"
#include "engine/draw/Window.h"
#include "foundation/settings/QualityDetect.h"

using key = PlayerConfigs::key;

void SettingTools::Init(SettingMode) {
    if (!PlayerConfigs::isHasKey(key::firsttime)) {
        PlayerConfigs::SetValue(key::firsttime, true);
        PlayerConfigs::SetValue(key::volume_bgm, 0.3f);
        PlayerConfigs::SetValue(key::volume_sfx, 0.6f);
        DefaultScreen();
    }
    GraphicSetting();
    // This reads the stored camera type and sets it again, so that onCameraSpin is told at
    // start-up. A missing key reads as 0, which is swipe.
    GameController::GameControllerSetting();
}

void SettingTools::SaveAndSetupScreen(std::int32_t x, std::int32_t y, bool full) {
    PlayerConfigs::SetValue(key::screenX, x);
    PlayerConfigs::SetValue(key::screenY, y);
    PlayerConfigs::SetValue(key::screenFull, full);
    engine::SetFullScreen(full);
    if (!full) engine::SetWindowSize(x, y);
}

SettingTools::DeviceGraphic SettingTools::GraphicSetting() {
    engine::SetFrameRate(60);
    const MemoryLimits limits = memoryLimits();
    const engine::Device& device = engine::GetDevice();
    const bool isEnough = float(device.graphicsMemory()) >= limits.graphics && float(device.systemMemory()) >= limits.system;
    auto level = isEnough ? DeviceGraphic::Normal : DeviceGraphic::Low;
    if (PlayerConfigs::isHasKey(key::graphicquality)) {
        // A stored 0, 1 or 2 replaces the level found from memory; another number, such as 3,
        // names no level and is ignored.
        const std::int32_t chosen = PlayerConfigs::GetInt(key::graphicquality);
        if (chosen >= 0 && chosen <= 2) level = DeviceGraphic(chosen);
    }
    // This has to come before SetActiveAll, because each detector's Setup reads deviceGraphic to
    // decide whether its node is shown.
    deviceGraphic = level;
    QualityDetect::SetActiveAll();
    engine::SetQuality(int(level));
    onGraphicLevel(level);
    return level;
}

void SettingTools::GameController::CameraSpin(CameraSpinType type) {
    PlayerConfigs::SetValue("camera-spin", std::int32_t(type));
    onCameraSpin(type);
}
