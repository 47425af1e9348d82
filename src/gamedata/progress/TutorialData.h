// Lessons, step by step: what a step says, what it shines on, and what the game does meanwhile. The ID of a row is the key of its text.
//
//     for (const TutorialData* step : TutorialData::GetTutorialDatas(TutorialLesson::intro)) ...
#pragma once
#include "engine/Math.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/progress/TutorialLesson.h"

// What the game does while a step is up; tutorial/TutorialFixSequences.h tells each.
ENUM(TutorialFixSequence, none, objective_display, objective_active, objective_complete, intro_arena, intro_startfirstturn, intro_idleitem,
     intro_collect, intro_move, intro_confirm, intro_endaction, intro_endturn, intro_startturn, intro_breakblock, intro_botaction,
     intro_botmove, intro_stoptime, intro_starttime, intro_hold, intro_useitem, intro_useability, intro_selecttarget, intro_timer,
     intro_letaction, intro_letfree, autonext, compete_createroom, compete_waitroom, compete_waitbot, compete_go, mission_daily,
     character_select, hide_nextcharacter, add_itembag, sortlayer)

// shortText points at what shines, longText stands at its anchor and is typed out; infoGraphic is a board of pictures with a line
// each; infoText is a bubble as the interface explains itself with.
ENUM(DialogStyle, none, longText, shortText, infoGraphic, objectives, infoText)
ENUM(DialogAnchor, none, bottom, statebar, center, top, left, custom)
ENUM(FocusStyle, none, follow, center, black)  // what is dark: all but what shines, but the middle, or all

struct TutorialData : GameDataTools {
    TutorialLesson LessonType{};
    TutorialFixSequence FixSequence{};
    ::DialogStyle DialogStyle{};
    ::FocusStyle FocusStyle{};
    ::DialogAnchor Anchor{};
    engine::Vec3 CustomPosition;    // "custom#(0,120,0)"
    std::string FocusTargetID;      // what shines: see ui/overlays/FocusTarget.h
    float TimeWaiting = 0, TimeNext = 0;  // seconds before it appears, and before it goes on by itself
    bool isCheckPoint = false;      // who comes back later goes on here
    bool isMarkConsole = false;     // the board is free to look at, his cards and abilities are dark
    bool isNextByDialog = false;    // there is only something to read

    const std::string& TutorialID() const { return ID; }  // names the step in the player's record

    // Options.
    std::string infoName() const { return Formula()["name"].Text; }       // the picture in its bubble, below Tutorial; a board has several
    std::string actionID() const { return Formula()["action"].Text; }
    std::int32_t blockID() const { return Formula()["blockID"].isHave ? Formula()["blockID"].ValueInt() : -1; }
    std::vector<std::string> Objectives() const;
    std::string specificID() const { return Formula()["specificID"].Text; }  // of a hero or an item
    bool isBeside() const { return Formula()["beside"].Status; }  // its bubble stands at the left: it speaks of what is above
    bool isIgnoreMask() const { return Formula()["ignoremask"].Status; }     // he may do something else meanwhile
    bool isMultipleFocus() const { return Formula()["isMultiple"].Status; }  // what stands beside it answers that it is the wrong one
    std::string multipleFocusId() const;
    engine::Vec3 vignetteSize() const;  // how much wider than what shines the window is
    bool isDisplayAnim() const { return !Formula()["ignoreAnim"].isHave; }
    std::string prefabName() const { return Formula()["prefab"].Text; }  // a template that is there as long as the step
    std::string style() const { return Formula()["style"].isHave ? Formula()["style"].Text : "basic"; }  // of a board
    std::string languagepc() const { return Formula()["languagepc"].Text; }  // the key of its text for who has a mouse
    std::string track() const { return Formula()["track"].Text; }         // what the statistics call it

    static inline Records<TutorialData> TutorialDatas{"LanguageKey"};
    static void InitDataTable(const GameDataTable& table) { TutorialDatas.Load(table); }
    static std::vector<const TutorialData*> GetTutorialDatas(TutorialLesson);

    COLUMNS(LessonType, FixSequence, DialogStyle, FocusStyle, FocusTargetID, TimeWaiting, TimeNext, isCheckPoint, isMarkConsole,
            isNextByDialog);
    bool PushData(const GameData&);
};
