// The steps of lessons: what each says, what it highlights, and what the game does meanwhile. A row's ID is the key of its text.
//
//     for (const TutorialData* step : TutorialData::GetTutorialDatas(TutorialLesson::intro)) ...
#pragma once
#include "engine/Math.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/progress/TutorialLesson.h"

// What the game does during a step; tutorial/TutorialFixSequences.h explains each.
ENUM(TutorialFixSequence, none, objective_display, objective_active, objective_complete, intro_arena, intro_startfirstturn, intro_idleitem,
     intro_collect, intro_move, intro_confirm, intro_endaction, intro_endturn, intro_startturn, intro_breakblock, intro_botaction,
     intro_botmove, intro_stoptime, intro_starttime, intro_hold, intro_useitem, intro_useability, intro_selecttarget, intro_timer,
     intro_letaction, intro_letfree, autonext, compete_createroom, compete_waitroom, compete_waitbot, compete_go, mission_daily,
     character_select, hide_nextcharacter, add_itembag, sortlayer)

// shortText points at the highlighted thing, longText stays at its anchor and is typed out; infoGraphic is a board of captioned
// pictures; infoText is a bubble like those that explain the interface.
ENUM(DialogStyle, none, longText, shortText, infoGraphic, objectives, infoText)
ENUM(DialogAnchor, none, bottom, statebar, center, top, left, custom)
ENUM(FocusStyle, none, follow, center, black)  // what stays bright: the highlighted thing, the middle of the screen, or nothing

struct TutorialData : GameDataTools {
    TutorialLesson LessonType{};
    TutorialFixSequence FixSequence{};
    ::DialogStyle DialogStyle{};
    ::FocusStyle FocusStyle{};
    ::DialogAnchor Anchor{};
    engine::Vec3 CustomPosition;    // "custom#(0,120,0)"
    std::string FocusTargetID;      // what is highlighted: see ui/overlays/FocusTarget.h
    float TimeWaiting = 0, TimeNext = 0;  // seconds before it appears, and before it continues by itself
    bool isCheckPoint = false;      // an interrupted lesson resumes here
    bool isMarkConsole = false;     // the board stays visible, cards and abilities are darkened
    bool isNextByDialog = false;    // there is only text to read

    const std::string& TutorialID() const { return ID; }  // names the step in the player's record

    // Options.
    std::string infoName() const { return Formula()["name"].Text; }       // the picture in its bubble, in Tutorial/; a board has several
    std::string actionID() const { return Formula()["action"].Text; }
    std::int32_t blockID() const { return Formula()["blockID"].isHave ? Formula()["blockID"].ValueInt() : -1; }
    std::vector<std::string> Objectives() const;
    std::string specificID() const { return Formula()["specificID"].Text; }  // ID of a hero or an item
    bool isBeside() const { return Formula()["beside"].Status; }  // its bubble is at the left, since it explains something above
    bool isIgnoreMask() const { return Formula()["ignoremask"].Status; }     // the player may do other things meanwhile
    bool isMultipleFocus() const { return Formula()["isMultiple"].Status; }  // taps on other selectable blocks say that they are wrong
    std::string multipleFocusId() const;
    engine::Vec3 vignetteSize() const;  // factors on the size of the bright area around the highlighted thing
    bool isDisplayAnim() const { return !Formula()["ignoreAnim"].isHave; }
    std::string prefabName() const { return Formula()["prefab"].Text; }  // a template that is shown during the step
    std::string style() const { return Formula()["style"].isHave ? Formula()["style"].Text : "basic"; }  // the look of a board
    std::string languagepc() const { return Formula()["languagepc"].Text; }  // key of the text for players with a mouse
    std::string track() const { return Formula()["track"].Text; }         // its name in the statistics

    static inline Records<TutorialData> TutorialDatas{"LanguageKey"};
    static void InitDataTable(const GameDataTable& table) { TutorialDatas.Load(table); }
    static std::vector<const TutorialData*> GetTutorialDatas(TutorialLesson);

    COLUMNS(LessonType, FixSequence, DialogStyle, FocusStyle, FocusTargetID, TimeWaiting, TimeNext, isCheckPoint, isMarkConsole,
            isNextByDialog);
    bool PushData(const GameData&);
};
