// The battery and the line of the device, for the corner of the menu.
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include "engine/Device.h"

struct MobileStatus {
    static float BatteryLevel() { return engine::GetDevice().battery().level; }  // 0 to 1; negative when unknown
    static engine::BatteryStatus BatteryStatus() { return engine::GetDevice().battery().status; }
    static int GetNetworkStatus() {  // 2 carrier, 1 local network, 0 none
        const auto line = engine::GetDevice().network();
        return line == engine::NetworkKind::carrier ? 2 : line == engine::NetworkKind::local ? 1 : 0;
    }
};
