/*
 * Gives access to the authored build settings, picks the service data for the current platform,
 * and clears saved preferences when the platform has changed.
 */
#include "foundation/settings/ZarnikSetting.h"

#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"

std::string ZarnikSetting::BuildVersionData::RegionDisplayname() const {
    return readName("region_" + std::string(core::NameOf(CloudRegionCode)));
}

ZarnikSetting& ZarnikSetting::Instance() { return GameSetting::setting().zarnikSetting; }

ZarnikSetting::BuildVersionData& ZarnikSetting::BuildData() {
    // The platform's number is the position in the list, so Steam, which is 1, takes the second
    // entry. Reordering the platforms or the lists breaks this match.
    auto& list = BuildType == ::BuildType::production ? productionBuildDatas : developmentBuildDatas;
    return list.at(std::size_t(Platform));
}

void ZarnikSetting::CheckCurrentPlatform() const {
    const std::string_view current = core::NameOf(Platform);
    const std::string last = PlayerConfigs::GetString(PlayerConfigs::key::buildType);
    if (last == current) return;
    // Clearing has to come before the new name is stored, or that name would be deleted too. The
    // key buildType holds the platform's name, not the BuildType.
    if (!last.empty()) PlayerConfigs::ClearAll();  // a new device has no last platform
    PlayerConfigs::SetValue(PlayerConfigs::key::buildType, current);
}

void ZarnikSetting::SwitchServer(::BuildType kind) {
    BuildType = kind;
    CheckCurrentPlatform();
}
void ZarnikSetting::SwitchPlatform(PlatformService::Platform platform, std::string_view targetName) {
    Platform = platform;
    DeviceType = targetName == "Android" || targetName == "iOS" ? ::DeviceType::Mobile : ::DeviceType::PC;
}
