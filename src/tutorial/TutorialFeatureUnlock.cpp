#include "tutorial/TutorialFeatureUnlock.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/progress/FeatureUnlockData.h"
#include "tutorial/TutorialManager.h"
#include "ui/overlays/FocusTarget.h"

void TutorialFeatureUnlock::RunTutorial() {
    const GameSetting& setting = GameSetting::setting();
    if (setting.isIgnoreTutorial || setting.isIgnoreLockFeature || TutorialManager::Instant || !SignedInPlayer::Get().isSignedIn()) return;
    for (const FeatureUnlockData* row : FeatureUnlockData::FeatureUnlockingDatas.All())
        for (const TutorialLesson lesson :
             row->LvUnlock <= SignedInPlayer::Get().Level() ? row->TutorialLessons : std::vector<TutorialLesson>()) {
            const auto steps = TutorialData::GetTutorialDatas(lesson);
            if (steps.empty() || TutorialManager::isPassLesson(lesson) || !FocusTarget::GetFocus(steps.front()->FocusTargetID)) continue;
            return void(TutorialManager::OpenPage(lesson));
        }
}
