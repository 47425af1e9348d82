// Queries about the machine. Each is a function that tests and the game may replace.
//
//     if (engine::GetDevice().network() == engine::NetworkKind::none) ...
//     engine::GetDevice().language = [] { return std::string("zh-CN"); };      // in a test
//     engine::GetDevice() = {};                                                // the real machine again
//
// The size of the screen: draw/Window.h.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

#include "core/Fields.h"

namespace engine {

ENUM(NetworkKind, none, local, carrier)
ENUM(BatteryStatus, unknown, charging, discharging, notCharging, full)

struct Battery {
    BatteryStatus status{};
    float level = -1;  // 0 to 1; negative when unknown
};

struct Device {
    Device();

    std::function<std::string()> id;            // stays the same for this player on this machine
    std::function<std::string()> language;      // "en-GB", "zh-CN", "" when unknown
    std::function<int()> systemMemory;          // megabytes
    std::function<int()> graphicsMemory;
    std::function<Battery()> battery;
    std::function<NetworkKind()> network;
    std::function<std::string()> ownAddress;    // the first IPv4 address, "" when there is none
    std::function<std::string()> readClipboard;
    std::function<void(const std::string&)> writeClipboard;
    std::function<bool(const std::string&)> openAddress;             // http, https and mailto, in the system's own program
    std::function<bool(const std::filesystem::path&)> openFolder;
    // 32 bytes that only this user can read: the key to the saved sign-in data of an account.
    std::function<std::string()> secretKey;
    std::function<bool()> isPhone;
};
Device& GetDevice();

}  // namespace engine
