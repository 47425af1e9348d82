// Settings of the game that are independent of the player: the build, the switches of developers and tests, the colours of
// seats, rarities and ranks. Authored in Prefabs/System/Setting/GameSetting.prefab, used in place: changes last until the
// program ends.
//
//     if (GameSetting::setting().IsOffline()) ...
//     GameSetting::setting().GetRarityColor(rarity).color_base
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Above.h"
#include "engine/Behaviour.h"
#include "engine/Math.h"
#include "foundation/settings/ZarnikSetting.h"

// GameSetting has a member of the same name, which hides this type inside the class; that is why
// it writes ::RoomNameStyle there.
ENUM(RoomNameStyle, Alphabet, Numeric, A4N2, OwnerName)  // for generated room names

class GameSetting : public engine::Behaviour {
public:
    // Numbers count on from -1, so yippo is 0 and hawk is 13. A name inserted in the middle shifts
    // those after it.
    ENUM_IN_CLASS(character_fix_for_test, random = -1, yippo, jamie, mike, rockko, spood, kirov, jezzika, wespe, echo, steve, candy, lee,
                  charlott, hawk)
    ENUM_IN_CLASS(LoginEvent, LoginPage, FollowPlatform)

    struct OverrideData {  // for test matches: each value is used while its switch is on
        bool isFixLaunchmode = false;
        std::int32_t FixLaunchTypeTest = 0;
        bool isFixMap = false;
        std::string FixMapTest;
        bool isFixMode = false;
        std::string FixModeTest;
        bool isFixAction = false;
        std::string FixActionTest;
        bool isFixGameActivity = false;
        std::string FixGameActivity;
        bool isRushGameActivity = false, isFixTurnDuraion = false;
        std::int32_t TurnDuraion = 0;
        bool isFixWalkArea = false;
        std::int32_t WalkArea = 0;
        bool isFixArenaBackground = false;
        std::string ArenaBackground;
        bool isFixBot = false;
        // Used while isFixBot is on. This is separate from CharacterDebug, which is for the
        // player.
        character_fix_for_test BotCharacterDebug = character_fix_for_test::yippo;
        bool isFixPlayerDataUnlock = false, unlockAbilitySlot2 = false, isFixResumeMainmenu = false;
        std::int32_t ResumeMainmenuType = 0;
        // Repeats the members by name, so a new one has to be added here as well.
        FIELDS(isFixLaunchmode, FixLaunchTypeTest, isFixMap, FixMapTest, isFixMode, FixModeTest, isFixAction, FixActionTest,
               isFixGameActivity, FixGameActivity, isRushGameActivity, isFixTurnDuraion, TurnDuraion, isFixWalkArea, WalkArea,
               isFixArenaBackground, ArenaBackground, isFixBot, BotCharacterDebug, isFixPlayerDataUnlock, unlockAbilitySlot2,
               isFixResumeMainmenu, ResumeMainmenuType);
    };
    // The shades of one rarity. Unless authored, base and shadow are mid grey and dark is opaque
    // black, while color_light keeps the default of engine::Color.
    struct RarityColor {
        engine::Color color_base{0.5f, 0.5f, 0.5f, 1}, color_light, color_dark{0, 0, 0, 1}, color_solfshadow{0.5f, 0.5f, 0.5f, 1};
        FIELDS(color_base, color_light, color_dark, color_solfshadow);
    };
    // One entry of Color_Ranks, which GetRankColor() picks by tier.
    struct RankColor {
        engine::Color color_base, color_sub;
        FIELDS(color_base, color_sub);
    };

    // init() overwrites its BuildType with the one from the command line, so an authored build
    // type has no effect once setting() has returned.
    ZarnikSetting zarnikSetting;

    // Switches of developers and tests.
    bool isDebugOffline = false, isGameOffline = false, IsCmdProduction = false, isOfflineTesting = false, isMapEditor = false,
         isUnHide = false, isFixBlessing = false;
    // Clean() switches all six off. In a running game init() also turns isIgnoreArenaIntro on when
    // isDebugOffline is on.
    bool isIgnoreGameActivity = false, isIgnoreAbilityRequire = false, isIgnoreCombatView = false, isIgnoreRampage = false,
         isIgnoreArenaIntro = false, isIgnoreScoreBoard = false;
    // init() turns isIgnoreTutorial on together with isIgnoreArenaIntro, so debug offline matches
    // start without either.
    bool isIgnoreTutorial = false, isFreeUnlockAbility = false, isUnlimitedActionCount = false, isIgnoreTurnAlert = false,
         isIgnoreClickArena = false, isIgnoreLockFeature = false;
    // Both are switched off by Clean(), so a production build starts without them.
    bool isIgnoreTimeExchange = false, isFastAndFurious = false;

    // The player of offline matches.
    character_fix_for_test CharacterDebug = character_fix_for_test::yippo;
    bool isCustomAbility = false, isBlessing = false;
    std::int32_t permission = 0;
    std::string FinishHimID, PocketItemID;
    bool isFullMyPassive = false;
    // Three empty entries unless authored. Clean() empties the strings but keeps the entries, so
    // code that goes by index still finds them.
    std::vector<std::string> AbilityIDsDebug = std::vector<std::string>(3);
    // The parentheses matter: (8) makes eight zeros, whereas {8} would make a single entry with
    // the value 8.
    std::vector<std::int32_t> PassivesDebug = std::vector<std::int32_t>(8);
    // Both lists start with ten empty entries.
    std::vector<std::string> EquipWeapons_WeaponName = std::vector<std::string>(10), EquipWeapons_ActionID = std::vector<std::string>(10);
    std::string CostumeID;
    std::vector<std::string> Accessories = std::vector<std::string>(2);
    OverrideData Override;

    // Services.
    bool IsHashLocalProtection = true, IsIgnoreConnectToPhoton = false;
    ::RoomNameStyle RoomNameStyle = ::RoomNameStyle::A4N2;
    bool IsIgnoreServerConfig = false;
    std::string DummyServerConfig;
    bool IsIgnoreAlertChangeDevice = false, IgnorePlatformInitialized = false;
    // The empty braces select the first value, LoginPage.
    LoginEvent LoginEventStyle{};

    // Colours; those of seats by seat, of ranks by tier.
    std::vector<engine::Color> ColorSeats, ColorSeatsBase, ColorSeatsLight, ColorSeatsDark;
    // GetRarityColor() maps 2, 3 and 4 to the last three, and other numbers to Color_Common.
    RarityColor Color_Common, Color_Uncommon, Color_Rare, Color_Epic;
    // Tiers count from 0, so the list needs an entry for each tier up to the highest that is asked
    // for.
    std::vector<RankColor> Color_Ranks;

    // Times in seconds, waittingPlayerTtl in milliseconds.
    float MessageDuration = 4, waittingStartFirstTurn = 1, waittingChargeAbility = 1;
    // 70 seconds. Mind the unit when comparing it with the times above, which are floats in
    // seconds.
    std::int32_t waittingPlayerTtl = 70000;  // how long a seat is held after a lost connection
    // A share from 0 to 1, not pixels: 0.1 covers the lowest 108 of 1080 pixels.
    float BlockSpinMonitor = 0.1f;           // swipes in this lowest share of the screen don't turn the camera

    // The first call loads the prefab and runs init(), and throws std::runtime_error if the
    // settings can't be found.
    static GameSetting& setting();
    // Either switch is enough. isOfflineTesting isn't consulted.
    bool IsOffline() const { return isDebugOffline || isGameOffline; }
    // Returns a reference into these settings, so later changes to the colours show through it.
    const RarityColor& GetRarityColor(std::int32_t rarity) const;
    // at() throws std::out_of_range for a tier beyond the list. A negative tier does so too, since
    // the cast turns it into a huge index.
    const RankColor& GetRankColor(std::int32_t tier) const { return Color_Ranks.at(std::size_t(tier)); }
    // Asks teamOfSeat, so the answer for the same seat can change when a match sets its own rule.
    std::int32_t ColorIndexSeatToTeam(std::int32_t seat) const { return teamOfSeat(seat); }

    // Switches every test setting off.
    void Clean();

    // Lets the settings use the rule of a match without including its code. Until one is set each
    // seat is its own team, so seat 2 gives 2. Being static, the rule isn't part of the authored
    // data.
    static inline core::Above<std::int32_t(std::int32_t seat)> teamOfSeat = [](std::int32_t seat) { return seat; };  // set by matches
    // Has no default here. Clean() calls it with 3, which in a production build happens as early
    // as the first setting().
    static inline core::Above<void(std::int32_t count)> setBotCount;  // changes the settings of bots

    // Names the members that belong to the authored settings, after the base class. The two static
    // functions above are left out; a new setting needs an entry here.
    FIELDS_AFTER(engine::Behaviour, zarnikSetting, isDebugOffline, isGameOffline, IsCmdProduction, isOfflineTesting, isMapEditor, isUnHide,
                 isFixBlessing, isIgnoreGameActivity, isIgnoreAbilityRequire, isIgnoreCombatView, isIgnoreRampage, isIgnoreArenaIntro,
                 isIgnoreScoreBoard, isIgnoreTutorial, isFreeUnlockAbility, isUnlimitedActionCount, isIgnoreTurnAlert, isIgnoreClickArena,
                 isIgnoreLockFeature, isIgnoreTimeExchange, isFastAndFurious, CharacterDebug, isCustomAbility, isBlessing, permission,
                 FinishHimID, PocketItemID, isFullMyPassive, AbilityIDsDebug, PassivesDebug, EquipWeapons_WeaponName, EquipWeapons_ActionID,
                 CostumeID, Accessories, Override, IsHashLocalProtection, IsIgnoreConnectToPhoton, RoomNameStyle, IsIgnoreServerConfig,
                 DummyServerConfig, IsIgnoreAlertChangeDevice, IgnorePlatformInitialized, LoginEventStyle, ColorSeats, ColorSeatsBase,
                 ColorSeatsLight, ColorSeatsDark, Color_Common, Color_Uncommon, Color_Rare, Color_Epic, Color_Ranks, MessageDuration,
                 waittingStartFirstTurn, waittingChargeAbility, waittingPlayerTtl, BlockSpinMonitor);

private:
    // Called by setting() alone, once the shared reference is set. Calling it earlier would make
    // functions that ask for the settings start loading them again.
    void init();
};
