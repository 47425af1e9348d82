/*
 * Loads the game's settings on first use and adjusts them to the build and the player's
 * preferences. setting() finds the authored object and runs init(), which takes the build type
 * from the command line before anything that depends on it. A production build then passes through
 * Clean(), while development builds may read switches from PlayerConfigs. Later calls return the
 * same object, so changes are seen by all its users.
 */
#include "foundation/settings/GameSetting.h"

#include "engine/Engine.h"
#include "foundation/settings/Authored.h"
#include "foundation/settings/CommandLine.h"
#include "foundation/settings/PlayerConfigs.h"

GameSetting& GameSetting::setting() {
    static engine::Ref<GameSetting> m_setting;
    if (!m_setting) {
        m_setting = &FindAuthored<GameSetting>("Prefabs/System/Setting/GameSetting");
        m_setting->init();  // after m_setting is set, since functions called by init() read the settings too
    }
    return *m_setting;
}

// Keeps players from turning their game into a test build through files and preferences.
void GameSetting::init() {
    // Replaces the authored build type, so the prefab can't decide it.
    zarnikSetting.BuildType = CommandLine::BuildType;
    IsCmdProduction = false;
    const bool isDevelopment = zarnikSetting.BuildType != BuildType::production;
    if (!isDevelopment) {
        isMapEditor = false;
        Clean();
    }
    // The preference counts in development only; in production Clean() has just set the protection
    // to true.
    if (isDevelopment && PlayerConfigs::GetBool(PlayerConfigs::key::isIgnoreHash)) IsHashLocalProtection = false;
    // Outside a running game the authored isDebugOffline stays as it is.
    if (!engine::IsPlaying()) return;
    // While playing, the preference replaces the authored value, in both directions.
    isDebugOffline = isDevelopment && PlayerConfigs::GetBool(PlayerConfigs::key::isDebugOffline);
    // These are only ever switched on here; without debug offline they keep their values.
    if (isDebugOffline) isIgnoreTutorial = isIgnoreArenaIntro = true;
}

const GameSetting::RarityColor& GameSetting::GetRarityColor(std::int32_t rarity) const {
    switch (rarity) {
        case 2: return Color_Uncommon;
        case 3: return Color_Rare;
        case 4: return Color_Epic;
        // Rarity 1 and numbers outside 2 to 4 get the common colours.
        default: return Color_Common;
    }
}

void GameSetting::Clean() {
    // The loop goes over addresses, so a new test switch is reset here only once it is added to
    // this list. The values beside the Override switches keep their contents, which don't count
    // while their switch is off.
    for (bool* test : {&isDebugOffline,
                       &isGameOffline,
                       &isIgnoreLockFeature,
                       &isIgnoreTimeExchange,
                       &isFastAndFurious,
                       &isFullMyPassive,
                       &isIgnoreTutorial,
                       &isFreeUnlockAbility,
                       &isUnlimitedActionCount,
                       &isIgnoreTurnAlert,
                       &isUnHide,
                       &isFixBlessing,
                       &isIgnoreGameActivity,
                       &isIgnoreAbilityRequire,
                       &isIgnoreCombatView,
                       &isIgnoreRampage,
                       &isIgnoreArenaIntro,
                       &isIgnoreScoreBoard,
                       &Override.isFixLaunchmode,
                       &Override.isFixMap,
                       &Override.isFixMode,
                       &Override.isFixAction,
                       &Override.isFixGameActivity,
                       &Override.isFixTurnDuraion,
                       &Override.isFixWalkArea,
                       &Override.isFixArenaBackground,
                       &Override.isFixBot,
                       &Override.isFixPlayerDataUnlock,
                       &Override.isFixResumeMainmenu})
        *test = false;
    IsHashLocalProtection = true;
    // Entries are emptied in place, so both lists keep their length.
    for (std::string& id : AbilityIDsDebug) id.clear();
    for (std::int32_t& passive : PassivesDebug) passive = 0;
    setBotCount(3);
}
