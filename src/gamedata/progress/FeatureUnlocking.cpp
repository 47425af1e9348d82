#include "gamedata/progress/FeatureUnlocking.h"

#include "engine/Node.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/SignedInPlayer.h"

void FeatureUnlocking::Wake() {
    if (TutorialLesson != ::TutorialLesson::none) queueLesson(*this);
    featureUnlockingObjs.emplace_back(this);
    RefreshState();
}

void FeatureUnlocking::RefreshState() { GetNode()->SetActive(isUnlockedFeature(Define, SpecificID)); }

void FeatureUnlocking::RefreshFeatureUnlockingObjs() {
    std::erase_if(featureUnlockingObjs, [](const auto& element) { return !element; });
    for (const auto& element : std::vector(featureUnlockingObjs))
        if (element) element->RefreshState();
}

bool FeatureUnlocking::isUnlockedFeature(FeatureDefine define, std::string_view specificID) {
    return GameSetting::setting().isIgnoreLockFeature || FeatureUnlockData::isUnlocked(SignedInPlayer::Get().Level(), define, specificID);
}
