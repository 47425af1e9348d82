// The build of the game, and the addresses of its services. Authored in Prefabs/System/Setting/GameSetting.prefab.
//
//     ZarnikSetting::Instance().BuildData().StrapiDomian       // address that provides the configuration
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
    class Behaviour;  // defined in screens/frontend/platform/
};

struct ZarnikSetting {
    struct BuildVersionData {  // one for each platform
        ENUM_IN_CLASS(RegionCode, asia, cn, eu, jp, us)

        ::BuildType BuildType{};
        std::string BundleId = "com.fernlow.zarnik";
        std::string ProductName = "TheZarnik";
        LanguageType DefaultLanguage = LanguageType::EN;
        std::vector<LanguageType> LanguageList;  // empty: all; with only one, the player isn't asked
        std::string StrapiDomian;                // the content service's address
        std::string NakamaHost;                  // the game server's
        std::int32_t NakamaPort = 0;
        bool SelfHosting = false;
        RegionCode CloudRegionCode{};
        std::string PhotonAppID, PhotonChinaAppID;
        std::string ServerAddress;               // of a self-hosted relay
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
    std::string FeedbackAddress;  // web page for players' feedback; empty: there is none
    // Players' pictures are only loaded from these hosts, such as "img.example.org", and from the social network's picture host,
    // since players can name any address.
    std::vector<std::string> PictureHosts;
    std::string GraphAddress;
    // Accounts without an e-mail address get one in this domain, which can't receive mail.
    std::string MailDomain = "players.thezarnik.invalid";
    std::vector<BuildVersionData> developmentBuildDatas, productionBuildDatas;  // in the order of the platforms

    static ZarnikSetting& Instance();
    BuildVersionData& BuildData();  // throws std::out_of_range when the settings lack this platform
    bool IsChina() { return BuildData().CloudRegionCode == BuildVersionData::RegionCode::cn; }
    std::string VersionDisplay() const { return Version + '.' + std::to_string(BuildNumber); }

    // Deletes the preferences if another platform's build ran on this device before.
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
