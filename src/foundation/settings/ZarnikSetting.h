// Which build of the game this is, and where its services live. Authored in Prefabs/System/Setting/GameSetting.prefab.
//
//     ZarnikSetting::Instance().BuildData().StrapiDomian       // where the configuration comes from
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Above.h"
#include "foundation/settings/LanguageType.h"

ENUM(DeviceType, PC, WEB, Mobile)
ENUM(BuildType, development, production)

struct PlatformService {
    ENUM_IN_CLASS(Platform, Master, Steam, Mobile, SteamChina, MobileChina, WeGame, PCChina)
    class Behaviour;  // what it does for the game: screens/frontend/platform/
};

struct ZarnikSetting {
    struct BuildVersionData {  // one for each platform
        ENUM_IN_CLASS(RegionCode, asia, cn, eu, jp, us)

        ::BuildType BuildType{};
        std::string BundleId = "com.fernlow.zarnik";
        std::string ProductName = "TheZarnik";
        LanguageType DefaultLanguage = LanguageType::EN;
        std::vector<LanguageType> LanguageList;  // empty: all; one: the player is not asked
        std::string StrapiDomian;                // the content service's address
        std::string NakamaHost;                  // the game server's
        std::int32_t NakamaPort = 0;
        bool SelfHosting = false;
        RegionCode CloudRegionCode{};
        std::string PhotonAppID, PhotonChinaAppID;
        std::string ServerAddress;               // of a relay of one's own
        std::int32_t ServerPort = 0;

        std::string RegionDisplayname() const;
        FIELDS(BuildType, BundleId, ProductName, DefaultLanguage, LanguageList, StrapiDomian, NakamaHost, NakamaPort, SelfHosting,
               CloudRegionCode, PhotonAppID, PhotonChinaAppID, ServerAddress, ServerPort);
    };

    std::string Version = "0.1.0";
    std::int32_t BuildNumber = 1;
    ::DeviceType DeviceType{};
    ::BuildType BuildType{};
    PlatformService::Platform Platform{};
    std::string ConfigVersion = "0.1.0";
    std::string FeedbackAddress;  // where players write what they think; none: nobody reads it
    // Players' pictures come from these hosts alone, "img.example.org", and from that of the address below which the social network
    // has them: any player may name any address.
    std::vector<std::string> PictureHosts;
    std::string GraphAddress;
    // Accounts without an address of their own get one here. Nobody can ever receive mail at it.
    std::string MailDomain = "players.thezarnik.invalid";
    std::vector<BuildVersionData> developmentBuildDatas, productionBuildDatas;  // in the order of the platforms

    static ZarnikSetting& Instance();
    BuildVersionData& BuildData();  // throws std::out_of_range when the settings lack this platform
    bool IsChina() { return BuildData().CloudRegionCode == BuildVersionData::RegionCode::cn; }
    std::string VersionDisplay() const { return Version + '.' + std::to_string(BuildNumber); }

    // Another platform's build ran on this device: its preferences go.
    void CheckCurrentPlatform() const;

    // For the tools that make a build.
    void SwitchServer(::BuildType kind);
    void SwitchPlatform(PlatformService::Platform, std::string_view targetName);

    static inline core::Above<std::string(std::string_view key)> readName = [](std::string_view key) {
        return std::string(key);
    };  // in the player's language
    FIELDS(Version, BuildNumber, DeviceType, BuildType, Platform, ConfigVersion, FeedbackAddress, PictureHosts, GraphAddress, MailDomain,
           developmentBuildDatas, productionBuildDatas);
};
