// How a lesson bends a match to its script: who may do what, what the opponent does, which cards there are.
#pragma once
#include <string>

#include "match/board/BlockObj.h"
#include "tutorial/TutorialDisplay.h"

class PlayingData;

struct TutorialTools {
    using Display = TutorialDisplay;
    struct Arena {
        static void OpenArenaTraining();
        static bool WasOpen();  // since this was asked last: its settings hold until the next title
    };
    struct Gameplay {
        static void PauseTurn();         // nothing goes on by itself, and no clock runs
        static void PauseClock(bool);    // of his turn
        static void PauseTime(bool);     // everything in the world stands still
        static void ClearPausingTurn();  // the match is his
        static bool IsResting();         // nobody walks or acts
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
        static void FixAction(const std::string& actionID);  // the only card to be found; empty: all of the mode
        static void FixClickItem(const std::string& focusID, const std::string& actionID);
        static void FixTriggerItem(const std::string& focusID, const std::string& actionID);  // a tap or a rest explains it
        static void FixClickAbility(const std::string& focusID, const std::string& abilityID);
    };
    struct Matchmaking {
        static void CreateRoom(const std::string& focusID);  // what stands there leads into a match against three bots
        static bool IsInRoom();
        static void AddBot();
        static void Letsgo();
    };
    struct Metagame {
        static void FixMissions();
        static void AddItemBag(const std::string& itemID);
        static void SelectCharacterOnPalette(const std::string& focusID, const std::string& characterID);
    };
    // A block to look at, or to tap while it may be chosen. The others that may answer then that they are the wrong ones.
    static void FixClickBlock(const std::string& focusID, BlockObj&, bool isMultiple = false);
};
