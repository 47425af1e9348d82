// A lesson on top of the open pages. Each step highlights one thing, and a bubble says what to do with it; other taps are ignored.
//
//     if (TutorialManager::isHaveTutorial()) return;              // starts the first lesson for new players
//     TutorialManager::OpenPage(TutorialLesson::unlock_mission);
//
// The steps are rows of TutorialData. A step ends when the player has tapped the target or read the text ("Next"), or when the game
// has done its part: see TutorialFixSequences. The player's record stores the progress.
#pragma once
#include "engine/widgets/Image.h"
#include "gamedata/progress/TutorialData.h"
#include "tutorial/AutoFocusObj.h"
#include "tutorial/TutorialGraphic.h"
#include "tutorial/TutorialObj.h"
#include "tutorial/TutorialObjective.h"
#include "ui/Screen.h"
#include "ui/popups/InformationPopup.h"

class TutorialManager : public Screen<TutorialManager> {
public:
    static constexpr std::string_view source = "pages/TutorialManager";

    engine::Ref<engine::Image> markNotClick;  // takes all taps; darkens the screen when nothing is highlighted
    engine::Ref<AutoFocusObj> autoFocusObj;
    engine::Ref<engine::Node> markConsole;
    engine::Ref<engine::Node> t_rootSkip;
    float besideButtons = -190;  // its height when the buttons of the screen below can be tapped
    engine::Ref<TutorialObj> tutorialObj, tutorialObj_long;
    engine::Ref<TutorialGraphic> tutorialObj_infographic;
    engine::Ref<TutorialObjective> tutorialObjective;

    static TutorialManager* OpenPage(TutorialLesson);
    static bool isHaveTutorial();
    static bool isPassLesson(TutorialLesson);
    static void EndLesson(TutorialLesson);  // marks it as finished, even if it was skipped

    std::string_view ThisSequence() const {
        return isShown ? std::string_view(Present().TutorialID()) : std::string_view();
    }  // ID of the visible step

    engine::Node* WhatShines() const;  // what to tap now, for tests and tools that play the lessons

    // Goes from this step to the next one, a little later in the frame. Ignored if another step is current.
    void ForceNextStep(std::string_view tutorialID);
    void OnNext();
    void OnClickMark();  // a tap beside the target: works like "Next" if there is one
    void OnClickSkip();
    void SkipTutorial();  // without a question

    void OnInit() override;
    void OnClose() override;
    void Step() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, markNotClick, markConsole, t_rootSkip, besideButtons, autoFocusObj, tutorialObj, tutorialObj_long,
                 tutorialObj_infographic, tutorialObjective);
    CALLS_AFTER(Page, OnNext, OnClickMark, OnClickSkip);

private:
    const TutorialData& Present() const { return *thisTutorialDatas[index]; }
    std::size_t CurrentCheckPoint() const;
    void SaveCheckPoint();
    void CreateSequence(std::size_t step);
    void ClearCurrentTutorial();
    void NextStep();
    void Leave(bool isNothingOpen);
    engine::Routine Show();
    bool IsCovered() const;
    void Focus(const TutorialData&);
    void Darken(const TutorialData&);
    void OpenDialog(const TutorialData&);

    TutorialLesson thisLesson{};
    std::vector<const TutorialData*> thisTutorialDatas;
    std::size_t index = 0;
    bool isShown = false;
    double sought = 0;   // when the target of this step was last present
    float skipHeight = 0;
    double shownAt = 0;  // when the text appeared
    std::vector<engine::Ref<AutoFocusObj>> multipleFocus;
    engine::Ref<engine::Node> graphicObj;  // made from the step's own template
    engine::Ref<InformationPopup> explained;  // the bubble of a step in the style infoText
    engine::Running showing, sequence;
};
