// How a lesson controls its match: what the player may do, what the opponent does, which cards there are.
#pragma once
#include <string>

#include "match/board/BlockObj.h"
#include "tutorial/TutorialDisplay.h"

class PlayingData;

struct TutorialTools {
    using Display = TutorialDisplay;
    struct Arena {
        static void OpenArenaTraining();
        static bool WasOpen();  // whether one was open since the last call; its settings last until the next title
    };
    struct Gameplay {
        static void PauseTurn();         // turns don't end by themselves, and no clock runs
        static void PauseClock(bool);    // the clock of the player's turn
        static void PauseTime(bool);     // stops everything in the world
        static void ClearPausingTurn();  // lets the match go on normally
        static bool IsResting();         // no hero is walking or acting
        static bool IsTurnOf(const PlayingData&);
        static void EndTurn();
    };
    struct Bots {
        static PlayingData* Opponent();
        static void FixWalk(PlayingData&, std::int32_t blockID);
        static void FixAction(PlayingData&, const std::string& actionID, std::int32_t blockID);
        static void AutoAI(PlayingData&);
    };
    struct Item {
        static void FixAction(const std::string& actionID);  // the only card that can be dug up; empty: all of the mode's
        static void FixClickItem(const std::string& focusID, const std::string& actionID);
        static void FixTriggerItem(const std::string& focusID, const std::string& actionID);  // tapping or hovering shows its explanation
        static void FixClickAbility(const std::string& focusID, const std::string& abilityID);
    };
    struct Matchmaking {
        static void CreateRoom(const std::string& focusID);  // this button then leads into a match against three bots
        static bool IsInRoom();
        static void AddBot();
        static void Letsgo();
    };
    struct Metagame {
        static void FixMissions();
        static void AddItemBag(const std::string& itemID);
        static void SelectCharacterOnPalette(const std::string& focusID, const std::string& characterID);
    };
    // Makes a block the target: to look at, or to tap while it can be selected. With isMultiple, a tap on another selectable block
    // shakes the frame of the right one.
    static void FixClickBlock(const std::string& focusID, BlockObj&, bool isMultiple = false);
};
