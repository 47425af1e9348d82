#include "tutorial/TutorialManager.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketUserData.h"
#include "player/tools/AllTools.h"
#include "player/views/Record.h"
#include "screens/flow/GameUtility.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/menu/MainMenuPage.h"
#include "tutorial/TutorialFixSequences.h"
#include "tutorial/TutorialTools.h"
#include "ui/overlays/FocusTarget.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

constexpr engine::Color clear{0, 0, 0, 0}, dark{0.165f, 0.129f, 0.314f, 0.69f};

std::string KeyOf(TutorialLesson lesson) { return std::string(core::NameOf(lesson)); }

}  // namespace

// ---- how far he is

bool TutorialManager::isPassLesson(TutorialLesson lesson) {
    return Owner::User && Owner::Tools()->Record->isPassesTutorial(KeyOf(lesson));
}

bool TutorialManager::isHaveTutorial() { return !isPassLesson(TutorialLesson::intro) && OpenPage(TutorialLesson::intro); }

void TutorialManager::EndLesson(TutorialLesson lesson) {
    if (!Owner::User) return;
    Owner::Tools()->Record->EndTutorial(KeyOf(lesson));
    Bucket::UserData::Save(true);
}

// A match that was left is gone: its lesson begins anew.
std::size_t TutorialManager::CurrentCheckPoint() const {
    const auto [lesson, id] = Owner::Tools()->Record->GetCurentTutorialLesson();
    if (thisLesson == TutorialLesson::intro || lesson != KeyOf(thisLesson)) return 0;
    const auto found = std::ranges::find(thisTutorialDatas, id, &TutorialData::ID);
    return found == thisTutorialDatas.end() ? 0 : std::size_t(found - thisTutorialDatas.begin());
}
void TutorialManager::SaveCheckPoint() {
    Owner::Tools()->Record->SetTutorialLesson(KeyOf(thisLesson), Present().TutorialID());
    Bucket::UserData::PrivateSave();
}

// ---- the page

TutorialManager* TutorialManager::OpenPage(TutorialLesson lesson) {
    TutorialManager* page = OpenAnew();
    if (page) page->thisLesson = lesson;
    return page;
}

void TutorialManager::OnInit() {
    if (thisLesson == TutorialLesson::none) return;  // it is only looked at
    thisTutorialDatas = TutorialData::GetTutorialDatas(thisLesson);
    if (thisTutorialDatas.empty() || isPassLesson(thisLesson)) return onClose();
    CreateSequence(CurrentCheckPoint());
    SaveCheckPoint();
}

// What a lesson of the menu speaks of may go with its page: it comes again another time.
void TutorialManager::Step() {
    if (thisLesson == TutorialLesson::intro || thisTutorialDatas.empty() || Present().FocusTargetID.empty()) return;
    constexpr double patience = 8;  // seconds: a page takes its time
    if (FocusTarget::GetFocus(Present().FocusTargetID)) sought = engine::RealTime();
    else if (isShown || engine::RealTime() - sought > patience) onClose();
}

void TutorialManager::OnClose() {
    if (InterfaceSystem* screen = InterfaceSystem::instan()) screen->OnCloseVignetteView();
    TutorialTools::Gameplay::ClearPausingTurn();
}

// ---- steps

void TutorialManager::CreateSequence(std::size_t step) {
    isShown = false;
    sought = engine::RealTime();
    index = step;
    ClearCurrentTutorial();
    if (Present().isCheckPoint) SaveCheckPoint();
    engine::LogInfo("[CreateSequence] => " + Present().TutorialID() + "| Fix => " + std::string(core::NameOf(Present().FixSequence)));
    showing = Run(Show());
    sequence = Run(TutorialFixSequences::FixSequence(Present()));
}

void TutorialManager::ClearCurrentTutorial() {
    engine::Stop(showing);
    engine::Stop(sequence);
    autoFocusObj->Clear();
    tutorialObj->GetNode()->SetActive(false);
    tutorialObjective->GetNode()->SetActive(false);
    markNotClick->color = clear;
    markNotClick->GetNode()->SetActive(!thisTutorialDatas.empty() && !Present().isIgnoreMask());
}

// What it speaks of has to be there, and nobody is on his way any more.
engine::Routine TutorialManager::Show() {
    const TutorialData& step = Present();
    co_await engine::RealSeconds(step.TimeWaiting);
    const std::string& id = step.FocusTargetID;  // it may come later
    while ((!id.empty() && !FocusTarget::GetFocus(id)) || !TutorialTools::Gameplay::IsResting()) co_await engine::NextFrame();
    isShown = true;
    if (!id.empty()) {
        FocusTarget target = *FocusTarget::GetFocus(id);
        if (step.isNextByDialog) target.onClick = {};  // there is only something to see
        autoFocusObj->Init(target, step);
    } else if (step.DialogStyle != DialogStyle::none) {
        markNotClick->color = dark;
    }
    if (step.DialogStyle == DialogStyle::objectives) tutorialObjective->Open(step);
    else if (step.DialogStyle != DialogStyle::none) tutorialObj->Init(step, id.empty() ? nullptr : autoFocusObj.Get());
}

void TutorialManager::ForceNextStep(std::string_view tutorialID) {
    engine::Later(this, [this, id = std::string(tutorialID)] {
        if (!thisTutorialDatas.empty() && Present().TutorialID() == id) NextStep();
    });
}
void TutorialManager::OnNext() {
    Sound::Play(Sound::Playlist().sfx_tutorial_next);
    ForceNextStep(Present().TutorialID());
}

void TutorialManager::NextStep() {
    EngineAnalytics::TutorialAnalytic::OnCompletedTutorial(Present().TutorialID(), Present().track(), false);
    if (index + 1 == thisTutorialDatas.size()) return Leave(Present().isNextByDialog);
    CreateSequence(index + 1);
}

// ---- the way out

void TutorialManager::OnClickSkip() {
    Sound::Play(Sound::Playlist().sfx_paper());
    Page* question = PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("tutorial_skip_confirm"),
                                                          .Message = LanguageTools::LoadDescription("tutorial_skip_confirm"),
                                                          .ButtonText = LanguageTools::LoadName("tutorial_skip"),
                                                          .Confirm = engine::Bound(this, [this] { SkipTutorial(); })});
    if (question) question->OnSendToTop();
}

// The match of the first lesson ends with it, or never begins.
void TutorialManager::SkipTutorial() {
    EngineAnalytics::TutorialAnalytic::OnCompletedTutorial(Present().TutorialID(), Present().track(), true);
    if (thisLesson != TutorialLesson::intro) return Leave(true);
    EndLesson(thisLesson);
    LoadingPage::Outer().OnCloseScreen([] { GameUtility::ExitRoom(true); });
}

// The next lesson follows when the menu is back, or at once where it never went.
void TutorialManager::Leave(bool isNothingOpen) {
    EndLesson(thisLesson);
    onClose();
    if (isNothingOpen)
        engine::Post([] {
            if (MainMenuPage::Instant) MainMenuPage::Instant->StayOnMainMenu();
        });
}

std::vector<Page::Sample> TutorialManager::GetSamples() {
    const auto say = [this](std::string_view key) {
        return [this, key] {
            const TutorialData* step = TutorialData::TutorialDatas.Find(key);
            if (!step) return;
            markNotClick->color = dark;
            step->DialogStyle == DialogStyle::objectives ? tutorialObjective->Open(*step) : tutorialObj->Init(*step, nullptr);
        };
    };
    return {{"bubble", say("lesson_walk")}, {"reading", say("lesson_found")}, {"objectives", say("lesson_goals")}};
}
