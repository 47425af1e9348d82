#include "gamedata/StartGameData.h"

#include "foundation/log/LogTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/GizmosService.h"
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
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"

void StartGameData() {
    engine::AddBehaviourKinds<GameSetting, LogTools, DebugMessageBox, PlatformDetect, QualityDetect, GizmosService>();
    engine::AddBehaviourKinds<Sound, SoundPlaylist, SongPart, SongTools>();
    engine::AddBehaviourKinds<StoreGame, StrapiService, AssetsBundleHandle>();

    GameDataTableManager::readText = LoadAssetsCenter::LoadDatabase;
    GameDataTableManager::languageCode = [] { return std::string(core::NameOf(LanguageTools::LanguageUsingType())); };
    GameDataTableManager::SetReader("LanguageData", LanguageData::InitDataTable);
    GameDataTableManager::SetReader("ConfigData", GameConfigData::InitDataTable);
    GameDataTableManager::SetReader("KeywordBanned", KeywordBanned::InitDataTable);
    SettingTools::memoryLimits = [] {
        const auto& least = GameConfigData::diviceLimitQuality;
        return SettingTools::MemoryLimits{float(least.gpu_mamory_minimum), float(least.cpu_mamory_minimum)};
    };
}
