// What this device is given at start-up: first volumes, a screen size, a graphics level; and how the player steers.
#pragma once
#include <functional>
#include <vector>

#include "core/Above.h"
#include "foundation/settings/PlayerConfigs.h"

struct SettingTools {
    ENUM_IN_CLASS(DeviceGraphic, Low, Normal, High)
    ENUM_IN_CLASS(SettingMode, ingame, mainmenu)

    struct Size {
        std::int32_t width, height;
    };
    static inline const std::vector<Size> ScreenSize{{1920, 1080}, {1600, 900}, {1360, 768}, {1280, 720}, {1024, 576}};  // to choose from
    static inline DeviceGraphic deviceGraphic = DeviceGraphic::Low;                                                       // in force

    static void Init(SettingMode);  // at every boot
    static void DefaultScreen() { SaveAndSetupScreen(1280, 720, false); }        // as the window opens the first time
    static void SaveAndSetupScreen(std::int32_t x, std::int32_t y, bool full);  // the next start opens it so too
    static DeviceGraphic GraphicSetting();                                      // chooses and applies the level

    struct GameController {
        ENUM_IN_CLASS(CameraSpinType, swipe, free)
        ENUM_IN_CLASS(ShackVolumeType, normal, solf, none)

        static CameraSpinType CameraSpin() { return CameraSpinType(PlayerConfigs::GetInt("camera-spin")); }
        static void CameraSpin(CameraSpinType);  // reaches the arena's camera too
        static ShackVolumeType ShackVolume() { return ShackVolumeType(PlayerConfigs::GetInt("shack-volume")); }
        static void ShackVolume(ShackVolumeType v) { PlayerConfigs::SetValue("shack-volume", std::int32_t(v)); }
        static bool IsIgnoreConfirmTarget() { return PlayerConfigs::GetBool("isIgnoreconfirmtarget"); }
        static void IsIgnoreConfirmTarget(bool v) { PlayerConfigs::SetValue("isIgnoreconfirmtarget", v); }
        static bool IsLockOpenBag() { return PlayerConfigs::GetBool("islockopenbag"); }
        static void IsLockOpenBag(bool v) { PlayerConfigs::SetValue("islockopenbag", v); }
        static void GameControllerSetting() { CameraSpin(CameraSpin()); }
    };

    struct MemoryLimits {  // megabytes from which a device draws at the normal level
        float graphics, system;
    };
    // Filled in by those who know.
    static inline core::Above<MemoryLimits()> memoryLimits;
    static inline core::Above<void(DeviceGraphic)> onGraphicLevel;                // the arena's fog and its like
    static inline core::Above<void(GameController::CameraSpinType)> onCameraSpin;  // the arena's camera
};
