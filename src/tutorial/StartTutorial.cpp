/*
 * Makes the lessons' behaviours known to the engine and hands the tutorial's functions to the
 * screens' flow and the feature locks, which has to happen before either can start a lesson or ask
 * about one through these slots.
 */
#include "tutorial/StartTutorial.h"

#include "gamedata/progress/FeatureUnlocking.h"
#include "screens/flow/FlowParts.h"
#include "tutorial/TutorialFeatureUnlock.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialTools.h"

void StartTutorial() {
    engine::AddBehaviourKinds<TutorialManager, AutoFocusObj, TutorialObj, TutorialGraphic, TutorialGraphicLine, TutorialObjective,
                                TutorialObjectiveObj>();
    FlowParts::Screens& screens = FlowParts::Get().screens;
    screens.isHaveTutorial = TutorialManager::isHaveTutorial;
    screens.isIntroLesson = TutorialTools::Arena::WasOpen;
    screens.RunTutorial = TutorialFeatureUnlock::RunTutorial;
    FeatureUnlocking::isAwaitingLesson = TutorialFeatureUnlock::IsAwaitingLesson;
}
