// Default settings applied at start-up: volumes, a screen size, a graphics level; and the player's controls.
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
    static inline DeviceGraphic deviceGraphic = DeviceGraphic::Low;                                                       // current

    static void Init(SettingMode);  // at every start
    static void DefaultScreen() { SaveAndSetupScreen(1280, 720, false); }        // the window's size at the first start
    static void SaveAndSetupScreen(std::int32_t x, std::int32_t y, bool full);  // also used at the next start
    static DeviceGraphic GraphicSetting();                                      // selects and applies the level

    struct GameController {
        ENUM_IN_CLASS(CameraSpinType, swipe, free)
        ENUM_IN_CLASS(ShackVolumeType, normal, solf, none)

        static CameraSpinType CameraSpin() { return CameraSpinType(PlayerConfigs::GetInt("camera-spin")); }
        static void CameraSpin(CameraSpinType);  // also applied to the arena's camera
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
    // Filled in by higher modules.
    static inline core::Above<MemoryLimits()> memoryLimits;
    static inline core::Above<void(DeviceGraphic)> onGraphicLevel;                // updates effects such as the arena's fog
    static inline core::Above<void(GameController::CameraSpinType)> onCameraSpin;  // the arena's camera
};
