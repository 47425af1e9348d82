// A lesson over whatever is open. Step by step one thing shines, and a bubble says what to do with it; other taps go nowhere.
//
//     if (TutorialManager::isHaveTutorial()) return;              // the first lesson begins, for who hasn't had it
//     TutorialManager::OpenPage(TutorialLesson::unlock_mission);
//
// The steps are rows of TutorialData. A step ends when he has done what shines, has read it ("Next"), or when the game has done
// its part: TutorialFixSequences. How far he is stands in his record.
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

    engine::Ref<engine::Image> markNotClick;  // takes all taps; it darkens the screen when nothing shines
    engine::Ref<AutoFocusObj> autoFocusObj;
    engine::Ref<engine::Node> markConsole;
    engine::Ref<engine::Node> t_rootSkip;
    float besideButtons = -190;  // its height where the buttons of the screen below can be tapped
    engine::Ref<TutorialObj> tutorialObj, tutorialObj_long;
    engine::Ref<TutorialGraphic> tutorialObj_infographic;
    engine::Ref<TutorialObjective> tutorialObjective;

    static TutorialManager* OpenPage(TutorialLesson);
    static bool isHaveTutorial();
    static bool isPassLesson(TutorialLesson);
    static void EndLesson(TutorialLesson);  // he has had it, however it went

    std::string_view ThisSequence() const {
        return isShown ? std::string_view(Present().TutorialID()) : std::string_view();
    }  // that is seen

    engine::Node* WhatShines() const;  // what he has to tap now, for tests and tools that play in his place

    // From the step of this name to the next one, a little later in the frame; any other is over already.
    void ForceNextStep(std::string_view tutorialID);
    void OnNext();
    void OnClickMark();  // beside everything: the same as "Next" where there is one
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
    double sought = 0;   // when it was last there, what this step speaks of
    float skipHeight = 0;
    double shownAt = 0;  // since when he can read
    std::vector<engine::Ref<AutoFocusObj>> multipleFocus;
    engine::Ref<engine::Node> graphicObj;  // the step's own template
    engine::Ref<InformationPopup> explained;  // its bubble, when the interface explains itself
    engine::Running showing, sequence;
};
