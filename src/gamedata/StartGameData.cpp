#include "gamedata/StartGameData.h"

#include "foundation/log/LogTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlatformDetect.h"
#include "foundation/settings/QualityDetect.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "foundation/sound/SongTools.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/delivery/StrapiService.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/manual/ManualData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BlockData.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/MergeActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/match/WeaponSkinData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/DailyLoginData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "gamedata/shop/ItemBagData.h"
#include "gamedata/store/Store.h"

void StartGameData() {
    engine::AddBehaviourKinds<GameSetting, LogTools, PlatformDetect, QualityDetect>();
    engine::AddBehaviourKinds<Sound, SoundPlaylist, SongPart, SongTools>();
    engine::AddBehaviourKinds<StrapiService, AssetsBundleHandle, FeatureUnlocking>();
    Store::AddKinds();

    GameDataTableManager::readText = LoadAssetsCenter::LoadDatabase;
    GameDataTableManager::languageCode = [] { return std::string(core::NameOf(LanguageTools::LanguageUsingType())); };
    GameDataTableManager::SetReader("LanguageData", LanguageData::InitDataTable);
    GameDataTableManager::SetReader("ActionData", ActionData::InitDataTable);
    GameDataTableManager::SetReader("MergeActionData", MergeActionData::InitDataTable);
    GameDataTableManager::SetReader("WeaponSkinData", WeaponSkinData::InitDataTable);
    GameDataTableManager::SetReader("BlockData", BlockData::InitDataTable);
    GameDataTableManager::SetReader("EnvironmentData", EnvironmentData::InitDataTable);
    GameDataTableManager::SetReader("BuffData", BuffData::InitDataTable);
    GameDataTableManager::SetReader("CostumeData", Costume::CostumeData::InitDataTable);
    GameDataTableManager::SetReader("ItemBagData", ItemBag::ItemBagData::InitDataTable);
    GameDataTableManager::SetReader("CharacterData", Character::CharacterData::InitDataTable);
    GameDataTableManager::SetReader("AbilityData", AbilityData::InitDataTable);
    GameDataTableManager::SetReader("MapDisplayData", MapDisplayData::InitDataTable);
    GameDataTableManager::SetReader("PlayModeData", PlayModeData::InitDataTable);
    GameDataTableManager::SetReader("GameActivityData", GameActivityData::InitDataTable);
    GameDataTableManager::SetReader("PlayerProgressData", PlayerProgressData::InitDataTable);
    GameDataTableManager::SetReader("CharacterProgressData", CharacterProgressData::InitDataTable);
    GameDataTableManager::SetReader("RampageData", RampageData::InitDataTable);
    GameDataTableManager::SetReader("AbilityUnlockData", AbilityUnlockData::InitDataTable);
    GameDataTableManager::SetReader("FeatureUnlockData", FeatureUnlockData::InitDataTable);
    GameDataTableManager::SetReader("DurableData", DurableData::InitDataTable);
    GameDataTableManager::SetReader("ConfigData", GameConfigData::InitDataTable);
    GameDataTableManager::SetReader("GachaData", Gacha::GachaData::InitDataTable);
    GameDataTableManager::SetReader("DealData", Shop::DealData::InitDataTable);
    GameDataTableManager::SetReader("ExchangeData", Shop::ExchangeData::InitDataTable);
    GameDataTableManager::SetReader("AchievementData", Mission::AchievementData::InitDataTable);
    GameDataTableManager::SetReader("MissionData", Mission::MissionData::InitDataTable);
    GameDataTableManager::SetReader("DailyLoginData", DailyLoginData::InitDataTable);
    GameDataTableManager::SetReader("SeasonRankData", SeasonRankData::InitDataTable);
    GameDataTableManager::SetReader("BattlePassData", BattlePassData::InitDataTable);
    GameConfigData::readBattlePass = BattlePassSeasonInfo::InitDataTable;
    RankData::firstRewards = [](const RankData& rank) { return SeasonRankData::GetRewardFirsttimeRankUp(&rank, SeasonRankData::GetAvalibleSeasonRankData()); };
    GameDataTableManager::SetReader("KeywordBanned", KeywordBanned::InitDataTable);
    SettingTools::memoryLimits = [] {
        const auto& least = GameConfigData::diviceLimitQuality;
        return SettingTools::MemoryLimits{float(least.gpu_mamory_minimum), float(least.cpu_mamory_minimum)};
    };
}
