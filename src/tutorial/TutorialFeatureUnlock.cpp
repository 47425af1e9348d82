/*
 * Chooses the lesson to open next, and tells a menu button whether its own lesson has to wait for
 * another. Both walk the list from Lessons, which is built afresh on each call and so follows the
 * player's present level. A lesson is due until isPassLesson confirms it.
 */
#include "tutorial/TutorialFeatureUnlock.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "tutorial/TutorialManager.h"
#include "ui/overlays/FocusTarget.h"

namespace {

// The target is a view of text in the step's row, so a Lesson must not outlive that row.
struct Lesson {
    TutorialLesson id;
    std::string_view target;  // what it explains first
};

// The lessons of the levels that the player has reached.
std::vector<Lesson> Lessons() {
    const GameSetting& setting = GameSetting::setting();
    if (setting.isIgnoreTutorial || setting.isIgnoreLockFeature || !SignedInPlayer::Get().isSignedIn()) return {};
    std::vector<Lesson> lessons;
    // A row above the player's level adds nothing but doesn't end the loop, so the rows needn't be
    // sorted by level.
    for (const FeatureUnlockData* row : FeatureUnlockData::FeatureUnlockingDatas.All())
        for (const TutorialLesson lesson :
             row->LvUnlock <= SignedInPlayer::Get().Level() ? row->TutorialLessons : std::vector<TutorialLesson>())
            if (const auto steps = TutorialData::GetTutorialDatas(lesson); !steps.empty())
                lessons.push_back({lesson, steps.front()->FocusTargetID});
    return lessons;
}

std::string_view TargetOn(const engine::Node& button) {
    const auto* target = button.GetBelow<TutorialRegisterTarget>(true);
    return target ? std::string_view(target->targetID) : std::string_view();
}

}  // namespace

void TutorialFeatureUnlock::RunTutorial() {
    if (TutorialManager::Instant) return;
    // A due lesson whose target isn't found is passed over, so a later one may start before it.
    for (const Lesson& lesson : Lessons())
        if (!TutorialManager::isPassLesson(lesson.id) && FocusTarget::GetFocus(lesson.target))
            return void(TutorialManager::OpenPage(lesson.id));
}

bool TutorialFeatureUnlock::IsAwaitingLesson(const engine::Node& button) {
    const auto& all = FeatureUnlocking::featureUnlockingObjs;
    const std::string_view own = TargetOn(button);
    bool isAnotherFirst = false;
    for (const Lesson& lesson : own.empty() ? std::vector<Lesson>() : Lessons()) {
        const bool isToCome = !TutorialManager::isPassLesson(lesson.id);
        // With lessons A and B due in this order and a button for each, A's gets false and B's
        // true; once A is passed, B's gets false too. If none of the buttons carries A's target, A
        // doesn't hold B back.
        if (lesson.target == own) return isToCome && isAnotherFirst;
        isAnotherFirst |= isToCome && std::ranges::any_of(all, [&](const auto& other) {
                              return other && TargetOn(*other->GetNode()) == lesson.target;
                          });
    }
    return false;
}
