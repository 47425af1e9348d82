// Lessons, step by step: what a step says, what it shines on, and what the game does meanwhile. The ID of a row is the key of its text.
//
//     for (const TutorialData* step : TutorialData::GetTutorialDatas(TutorialLesson::intro)) ...
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/progress/TutorialLesson.h"

// What the game does while a step is up; tutorial/TutorialFixSequences.h tells each.
ENUM(TutorialFixSequence, none, objective_display, objective_active, objective_complete, intro_arena, intro_startfirstturn, intro_idleitem,
     intro_collect, intro_move, intro_confirm, intro_endaction, intro_endturn, intro_startturn, intro_breakblock, intro_botaction,
     intro_botmove, intro_hold, intro_useitem, intro_useability, intro_selecttarget, intro_letfree,
     compete_createroom, mission_daily, character_select, add_itembag)
ENUM(DialogStyle, none, longText, shortText, objectives)  // shortText points at what shines

struct TutorialData : GameDataTools {
    TutorialLesson LessonType{};
    TutorialFixSequence FixSequence{};
    ::DialogStyle DialogStyle{};
    std::string FocusTargetID;      // what shines: see ui/overlays/FocusTarget.h
    float TimeWaiting = 0, TimeNext = 0;  // seconds before it appears, and before it goes on by itself
    bool isCheckPoint = false;      // who comes back later goes on here
    bool isNextByDialog = false;    // there is only something to read

    const std::string& TutorialID() const { return ID; }  // names the step in the player's record

    // Options.
    std::string infoName() const { return Formula()["name"].Text; }       // the picture in its bubble, below Tutorial
    std::string actionID() const { return Formula()["action"].Text; }
    std::int32_t blockID() const { return Formula()["blockID"].isHave ? Formula()["blockID"].ValueInt() : -1; }
    std::vector<std::string> Objectives() const;
    std::string specificID() const { return Formula()["specificID"].Text; }  // of a hero or an item
    bool isBeside() const { return Formula()["beside"].Status; }  // its bubble stands at the left: it speaks of what is above
    bool isIgnoreMask() const { return Formula()["ignoremask"].Status; }     // he may do something else meanwhile
    std::string track() const { return Formula()["track"].Text; }         // what the statistics call it

    static inline Records<TutorialData> TutorialDatas{"LanguageKey"};
    static void InitDataTable(const GameDataTable& table) { TutorialDatas.Load(table); }
    static std::vector<const TutorialData*> GetTutorialDatas(TutorialLesson);

    COLUMNS(LessonType, FixSequence, DialogStyle, FocusTargetID, TimeWaiting, TimeNext, isCheckPoint, isNextByDialog);
    bool PushData(const GameData&);
};
