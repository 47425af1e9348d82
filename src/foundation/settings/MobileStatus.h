// The battery and the network connection of the device, for the corner of the menu.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "engine/Device.h"

struct MobileStatus {
    static float BatteryLevel() { return engine::GetDevice().battery().level; }  // 0 to 1; negative when unknown
    static engine::BatteryStatus BatteryStatus() { return engine::GetDevice().battery().status; }
    static int GetNetworkStatus() {  // 2 mobile network, 1 local network, 0 none
        const auto line = engine::GetDevice().network();
        return line == engine::NetworkKind::carrier ? 2 : line == engine::NetworkKind::local ? 1 : 0;
    }
};
