/*
 * Connects the foundation and engine layers to the game data, which they reach only through
 * function hooks. It first registers the behaviour kinds, then tells the table manager where its
 * text, its language and its readers come from, and last fills the hooks for label texts, setting
 * names and memory limits. Most of the hooks look their answer up when they are called, so a
 * changed language or a table loaded later takes effect without registering again.
 */
#include "gamedata/StartGameData.h"

#include "engine/widgets/Label.h"
#include "foundation/log/LogTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/LanguageType.h"
#include "foundation/settings/PlatformDetect.h"
#include "foundation/settings/QualityDetect.h"
#include "foundation/settings/SettingTools.h"
#include "foundation/sound/Sound.h"
#include "foundation/sound/SongTools.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/GameTables.h"
#include "gamedata/delivery/AssetsBundleHandle.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/delivery/StrapiService.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/store/Store.h"

void StartGameData() {
    engine::AddBehaviourKinds<GameSetting, LogTools, PlatformDetect, QualityDetect>();
    engine::AddBehaviourKinds<Sound, SoundPlaylist, SongPart, SongTools>();
    engine::AddBehaviourKinds<StrapiService, AssetsBundleHandle, FeatureUnlocking>();
    Store::AddKinds();

    GameDataTableManager::readText = LoadAssetsCenter::LoadDatabase;
    GameDataTableManager::languageCode = [] { return std::string(core::NameOf(LanguageTools::LanguageUsingType())); };
    for (const GameTable& table : GameTable::All()) GameDataTableManager::SetReader(table.name, table.read);
    engine::Label::textOfKey = [](std::string_view key) {
        const std::string text = LanguageTools::LoadName(key);
        return text == key ? LanguageTools::LoadFromBuildin(key) : text;  // needed before the tables are loaded
    };
    ZarnikSetting::readName = [](std::string_view key) { return LanguageTools::LoadName(key); };
    // The limits come from the configuration table, so they are read at the call and not copied
    // here, where the table may not be loaded yet.
    SettingTools::memoryLimits = [] {
        const auto& least = GameConfigData::diviceLimitQuality;
        return SettingTools::MemoryLimits{float(least.gpu_mamory_minimum), float(least.cpu_mamory_minimum)};
    };
}
