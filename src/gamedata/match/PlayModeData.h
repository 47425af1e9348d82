// One way to play a match: seats, hearts, turns, maps, what is allowed and how to win.
//
//     PlayModeData* mode = PlayModeData::CurrentPlayModeData();
//     mode->MaxHp;
//     MapDisplayData* map = mode->FindingMap(true, -1);
//
// Test settings override the values of the table.
#pragma once
#include <functional>
#include <map>
#include <optional>

#include "core/Above.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/match/LaunchMode.h"

struct ActionData;
struct GameActivityData;
struct GameObjectiveData;
struct MapDisplayData;
struct RampageData;
namespace engine {
class Texture;
}

// Values that the cell Config sets by name.
struct PlayModeRules {
    std::int32_t LevelUnlock = 0, MaxPlayer = 0, MaxHp = 0;
    std::int32_t MaxBreakBlock = 0, TurnDurationOfAutoBakeBlock = 0;  // from that round on, up to this many blocks break off
    std::int32_t MaxWinnerPoint = 0;                                  // flags needed to win
    std::int32_t GetEnergyOnDigGround = 0, RunePercents = 0;          // in per cent
    std::int32_t MaxRuneCount = 0, ItemDropOnEnvironment = 0, MvpFactor = 0;
    std::int32_t ExpPlayer = 0, ExpCharacter = 0;                     // for a win
    bool IsHaveBot = false, TeamActive = false;
    std::string ActivityIDs, ActionIDs;                               // "all", or IDs with commas
    FIELDS(LevelUnlock, MaxPlayer, MaxHp, MaxBreakBlock, TurnDurationOfAutoBakeBlock, MaxWinnerPoint, GetEnergyOnDigGround, RunePercents,
           MaxRuneCount, ItemDropOnEnvironment, MvpFactor, ExpPlayer, ExpCharacter, IsHaveBot, TeamActive, ActivityIDs, ActionIDs);
};

struct PlayModeData : GameDataTools, PlayModeRules {
    ENUM_IN_CLASS(WinnerPointStyleType, FlagRandom, FlagEasy, FlagNormal)
    using Maps = std::vector<MapDisplayData*>;
    using Modes = std::vector<PlayModeData*>;

    std::string Mode, SeatStyle, ArenaIntroID;
    bool isAvailable = false, isDisplayOnPage = false;
    WinnerPointStyleType WinnerPointStyle = WinnerPointStyleType::FlagNormal;
    std::vector<double> GetItemsOnOpenBlock;  // the least and the most
    std::vector<std::string> GameObjectiveIDs, IdleItemIDs;
    Service::Formula Config;

    const std::string& ModeID() const { return ID; }
    std::int32_t WalkArea() const;
    std::int32_t TurnDuration() const;
    std::string Background() const;
    bool isIgnoreArenaIntro() const { return ArenaIntroID.empty(); }
    bool isUnlocked() const;  // for the signed-in player
    void FixItemsOnOpenBlock(std::int32_t min, std::int32_t max) { GetItemsOnOpenBlock = {double(min), double(max)}; }
    engine::Texture* PlayModeIcon() const;
    engine::Texture* PlayModeImage() const;

    std::vector<const GameObjectiveData*> GameObjectiveDatas() const;
    std::vector<RampageData*> RampageMainObjectives() const;  // the feats behind them
    bool isMainObjective(std::string_view rampageId) const;
    std::vector<ActionData*> IdleItems() const;  // available without digging
    std::vector<ActionData*> ActionDatas() const;
    std::vector<GameActivityData*> GameActivityDatas() const;

    // Sorted by ground, then by the level that opens them.
    Maps MapDisplayDatas() const;
    std::map<std::string, Maps> DictMapDisplays() const;  // by the name of the ground
    // Maps that the player may play on; limitlevel -1: all of them.
    Maps FindingMaps(bool includemapFestival, std::int32_t limitlevel) const;
    MapDisplayData* FindingMap(bool includemapFestival, std::int32_t limitlevel) const;

    static inline Records<PlayModeData> PlayModeDatas{"ModeID"};
    static void InitDataTable(const GameDataTable&);
    static PlayModeData* GetPlayModeData(std::string_view modeId) { return PlayModeDatas.Find(modeId); }
    static PlayModeData* GetPlayModeDataByName(std::string_view mode);
    static PlayModeData* GetPlayModeType(std::string_view mode) { return GetPlayModeDataByName(mode); }
    static PlayModeData* GetDefaultPlayModeData() { return m_defaultPlayModeDatas; }
    static PlayModeData* GetSelectedPlayMode();  // the player's last choice

    // The mode of the current match, or the one selected for the next.
    static PlayModeData* CurrentPlayModeData();
    static void SetupCurrentPlayModeData(PlayModeData* mode) { m_currentPlayModeDatas = mode; }

    // Modes that can be chosen, and modes in which players of a level are matched.
    static Modes GetPlayModesIsAvalible();
    static Modes GetPlayModesIsCanMatchMaking(std::int32_t playerLevel, const LaunchMode::LaunchModeData*);
    static bool IsPlayModesIsCanMatchMaking(std::string_view modeId, const LaunchMode::LaunchModeData*);
    static PlayModeData* FindRandomPlayMode(std::int32_t playerLevel, const LaunchMode::LaunchModeData*);

    COLUMNS(Mode, SeatStyle, ArenaIntroID, isAvailable, isDisplayOnPage, isDefaultMode, m_MapIDs, m_Background);
    bool PushData(const GameData&);

    // Filled in by higher modules.
    static inline core::Above<std::optional<std::string>()> modeOfRoom;           // none: in no room
    static inline core::Above<std::string()> defaultMap;                          // of the board's settings
    static inline core::Above<void(Maps&, const PlayModeData&)> onSelectMaps;  // festivals bring maps of their own

private:
    void ReadConfig(const Service::Formula&);

    bool isDefaultMode = false;
    std::int32_t m_WalkArea = 0, m_TurnDuration = 0;
    std::string m_MapIDs, m_Background;
    static inline PlayModeData *m_currentPlayModeDatas = nullptr, *m_defaultPlayModeDatas = nullptr;
};
