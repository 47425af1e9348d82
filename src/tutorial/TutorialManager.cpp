/*
 * Plays a lesson as an index into a list of rows. OnInit loads the rows and picks the first step;
 * CreateSequence then clears the screen and starts two routines side by side: Show waits for the
 * target and draws, while FixSequence does the game's part. Taps on "Next" and the end of a closed
 * explanation go through ForceNextStep to NextStep, which creates the following step or leaves.
 * isShown separates waiting from visible, and Step, OnClickMark and ThisSequence depend on it.
 * Present() indexes the rows unchecked, so they must be loaded before it is used.
 */
#include "tutorial/TutorialManager.h"

#include <algorithm>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/widgets/Button.h"
#include "foundation/scene/GameObj.h"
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
#include "ui/overlays/PopupInfoService.h"
#include "ui/popups/PopupPage.h"

namespace {

constexpr engine::Color clear{0, 0, 0, 0}, dark{0.165f, 0.129f, 0.314f, 0.69f};
constexpr const char* onDark = "ffe07a";  // colour of highlighted words in bubbles that explain the interface

// The record knows lessons by the name of their enum value, so renaming one would lose the
// players' progress in it.
std::string KeyOf(TutorialLesson lesson) { return std::string(core::NameOf(lesson)); }

}  // namespace

// ---- progress

bool TutorialManager::isPassLesson(TutorialLesson lesson) {
    return Owner::User && Owner::Tools()->Record->isPassesTutorial(KeyOf(lesson));
}

// Asking also opens the page. The answer is true only if the lesson is still to be done and its
// page could be opened.
bool TutorialManager::isHaveTutorial() { return !isPassLesson(TutorialLesson::intro) && OpenPage(TutorialLesson::intro); }

void TutorialManager::EndLesson(TutorialLesson lesson) {
    if (!Owner::User) return;
    Owner::Tools()->Record->EndTutorial(KeyOf(lesson));
    Bucket::UserData::Save(true);
}

// A match that was left can't be resumed, so its lesson starts over.
std::size_t TutorialManager::CurrentCheckPoint() const {
    // The result is an index into the rows: if the saved ID belongs to the third one, it is 2. A
    // position saved for another lesson, or an ID that isn't among the rows, gives 0.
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
    // OnInit takes a page without a lesson for a preview, so the lesson has to be set before that
    // runs.
    if (page) page->thisLesson = lesson;
    return page;
}

void TutorialManager::OnInit() {
    if (thisLesson == TutorialLesson::none) return;  // a preview
    skipHeight = t_rootSkip->GetLocalPosition().y;
    thisTutorialDatas = TutorialData::GetTutorialDatas(thisLesson);
    if (thisTutorialDatas.empty() || isPassLesson(thisLesson)) return onClose();
    // The old checkpoint must be read first, because saving overwrites it with the step at index.
    index = CurrentCheckPoint();
    SaveCheckPoint();  // before the step changes anything else that is saved
    CreateSequence(index);
}

// The thing that a menu lesson explains may disappear with its page: then the lesson ends and comes again another time.
void TutorialManager::Step() {
    if (thisLesson == TutorialLesson::intro || thisTutorialDatas.empty() || Present().FocusTargetID.empty()) return;
    constexpr double patience = 8;  // seconds; a page may take a while to load
    // Before the step is shown, the target may be missing for 8 seconds since it was last seen:
    // with sought at 100, the page closes in the first frame after 108. Once the step is shown, a
    // single frame without the target is enough. EndLesson isn't called here, so the lesson
    // doesn't count as passed.
    if (FocusTarget::GetFocus(Present().FocusTargetID)) sought = engine::RealTime();
    else if (isShown || engine::RealTime() - sought > patience) return onClose();
    const bool isCovered = IsCovered();
    t_rootSkip->SetActive(!isCovered);
    // CreateSequence resets isShown, so this happens once and not again in each frame while the
    // other page stays open.
    if (isShown && isCovered) CreateSequence(index);  // restarts the step, which then waits for its page
}

// If the player may do other things meanwhile, another page can cover the target.
bool TutorialManager::IsCovered() const {
    // Steps that block other taps are never covered, nor are targets that sit on no page.
    // Otherwise an active page on the content layer counts if it was opened after the target's own
    // page.
    const FocusTarget* target = Present().isIgnoreMask() ? FocusTarget::GetFocus(Present().FocusTargetID) : nullptr;
    const Page* its = target ? target->targetTransform->GetAbove<Page>() : nullptr;
    return its && std::ranges::any_of(Pages, [its](const auto& other) {
               return other && other->GetNode()->IsActive() && other->pageLayer == layer::ContentPage && other->OpenTime > its->OpenTime;
           });
}

void TutorialManager::OnClose() {
    Clear(engine::Ref<Page>(explained));
    if (InterfaceSystem* screen = InterfaceSystem::instan()) screen->OnCloseVignetteView();
    // A step may have stopped the world or the turn's clock. Both are released here and not in a
    // step, because the page can close in the middle of a lesson.
    TutorialTools::Gameplay::PauseTime(false);
    TutorialTools::Gameplay::ClearPausingTurn();
}

// ---- steps

void TutorialManager::CreateSequence(std::size_t step) {
    isShown = false;
    sought = engine::RealTime();
    // The index must change before ClearCurrentTutorial, which already sets the tap blocker and
    // the skip button for the new step.
    index = step;
    ClearCurrentTutorial();
    if (Present().isCheckPoint) SaveCheckPoint();
    engine::LogInfo("[CreateSequence] => " + Present().TutorialID() + "| Fix => " + std::string(core::NameOf(Present().FixSequence)));
    showing = Run(Show());
    sequence = Run(TutorialFixSequences::FixSequence(Present()));
}

void TutorialManager::ClearCurrentTutorial() {
    // The routines stop first; otherwise Show could still wake up and draw the previous step over
    // the new one.
    engine::Stop(showing);
    engine::Stop(sequence);
    Clear(engine::Ref<Page>(std::exchange(explained, {})));
    autoFocusObj->Clear();
    for (engine::Node* shown : {tutorialObj->GetNode(), tutorialObj_long->GetNode(), tutorialObj_infographic->GetNode(),
                                tutorialObjective->GetNode(), markConsole.Get()})
        shown->SetActive(false);
    for (const auto& other : std::exchange(multipleFocus, {})) engine::Destroy(other->GetNode());
    engine::Destroy(std::exchange(graphicObj, {}).Get());
    markNotClick->color = clear;
    const bool isFree = thisTutorialDatas.empty() || Present().isIgnoreMask();
    // The blocker is set here rather than in Darken, so that taps are already held back while Show
    // is waiting for the target.
    markNotClick->GetNode()->SetActive(!isFree);
    t_rootSkip->SetLocalPosition({t_rootSkip->GetLocalPosition().x, isFree ? besideButtons : skipHeight, 0});
    t_rootSkip->Get<engine::Button>()->key = isFree ? engine::Key::none : engine::Key::escape;  // none: escape belongs to the page below
}

// Waits until the target exists and no hero is moving.
engine::Routine TutorialManager::Show() {
    const TutorialData& step = Present();
    co_await engine::RealSeconds(step.TimeWaiting);
    const std::string& id = step.FocusTargetID;  // it may appear later
    // The target is looked up again in each frame. Step runs meanwhile and closes the page if the
    // wait for a target takes too long.
    while ((!id.empty() && !FocusTarget::GetFocus(id)) || !TutorialTools::Gameplay::IsResting() || IsCovered())
        co_await engine::NextFrame();
    isShown = true;
    shownAt = engine::RealTime();
    // This comes before the template and the dialog: the template may hang below autoFocusObj, and
    // a short text points at it.
    if (!id.empty()) Focus(step);
    Darken(step);
    if (!step.prefabName().empty()) {
        const auto* source = engine::Load<engine::Template>(step.prefabName());
        // CustomPosition is relative to the target if there is one, otherwise to the page. If the
        // template can't be loaded, the step goes on without it.
        graphicObj = source ? Service::GameObj::Created(source->GetRoot(), id.empty() ? GetNode() : autoFocusObj->GetNode()) : nullptr;
        if (graphicObj) graphicObj->SetLocalPosition(step.CustomPosition);
    }
    OpenDialog(step);
    if (step.DialogStyle != DialogStyle::infoText) co_return;
    while (PopupInfoService::popupinfo) co_await engine::NextFrame();  // until the player has closed it
    // Without isNextByDialog, closing the explanation doesn't end the step.
    if (step.isNextByDialog) ForceNextStep(step.TutorialID());
}

void TutorialManager::Focus(const TutorialData& step) {
    // This is a copy, so removing onClick below leaves the registered target as it is. The target
    // must exist; Show has checked that just before, without waiting in between.
    FocusTarget target = *FocusTarget::GetFocus(step.FocusTargetID);
    if (step.isNextByDialog || step.DialogStyle == DialogStyle::objectives) target.onClick = {};  // there is nothing to tap
    autoFocusObj->Init(target, step);
    if (!step.isMultipleFocus()) return;
    for (const FocusTarget& other : FocusTarget::GetMultipleFocus(step.multipleFocusId())) {
        // The copies belong to this step only; ClearCurrentTutorial destroys them.
        AutoFocusObj* also = multipleFocus.emplace_back(engine::Instantiate(autoFocusObj.Get())).Get();
        also->GetNode()->SetParent(autoFocusObj->GetNode()->GetParent(), false);
        also->Init(other, step);
    }
}

void TutorialManager::Darken(const TutorialData& step) {
    if (step.isIgnoreMask()) return;  // the player may do other things meanwhile
    InterfaceSystem* screen = InterfaceSystem::instan();
    constexpr float wide = 5;
    // The style "follow" needs a target and gets its vignette from autoFocusObj; "center" gets it
    // from the interface below. Only "black" colours the blocker itself, and ClearCurrentTutorial
    // makes it clear again.
    if (step.FocusStyle == FocusStyle::follow && !step.FocusTargetID.empty()) autoFocusObj->OpenVignette(step);
    if (step.FocusStyle == FocusStyle::center && screen) screen->OnOpenVignetteView(GetNode(), wide, wide, wide, true);
    if (step.FocusStyle == FocusStyle::black) markNotClick->color = dark;
    markConsole->SetActive(step.isMarkConsole);
}

void TutorialManager::OpenDialog(const TutorialData& step) {
    switch (step.DialogStyle) {
        case DialogStyle::none: return;
        case DialogStyle::longText: return tutorialObj_long->Init(step, nullptr);
        case DialogStyle::shortText: return tutorialObj->Init(step, step.FocusTargetID.empty() ? nullptr : autoFocusObj.Get());
        case DialogStyle::infoGraphic: return tutorialObj_infographic->Init(step);
        case DialogStyle::objectives: return tutorialObjective->Open(step);
        case DialogStyle::infoText:
            explained =
                PopupInfoService::OpenPopupInfo(step.TutorialID(), autoFocusObj->GetNode(), PopupInfoService::OpenType::closebyclicking);
            if (explained) explained->content.Message = TutorialObj::Coloured(explained->content.Message, onDark);
    }
}

void TutorialManager::ForceNextStep(std::string_view tutorialID) {
    // NextStep stops both routines, and Show itself calls this, so the change waits until the
    // caller has returned. The ID is copied for that time and compared then: if two calls for one
    // step are queued in the middle of a lesson, the first moves on and the second finds another
    // ID and does nothing.
    engine::Later(this, [this, id = std::string(tutorialID)] {
        if (!thisTutorialDatas.empty() && Present().TutorialID() == id) NextStep();
    });
}
void TutorialManager::OnNext() {
    // While a long text is being typed, the first tap only completes it; the next one continues.
    if (tutorialObj_long->GetNode()->IsActive() && tutorialObj_long->ForceFinishTypeWriter()) return;
    Sound::Play(Sound::Playlist().sfx_tutorial_next);
    ForceNextStep(Present().TutorialID());
}

// A second tap meant for the previous target must not skip a text that the player hasn't read yet.
void TutorialManager::OnClickMark() {
    constexpr double reading = 0.7;
    // For a text shown at 10.0 seconds, a tap at 10.5 is ignored and one at 10.8 counts.
    if (isShown && Present().isNextByDialog && engine::RealTime() - shownAt > reading) OnNext();
}

void TutorialManager::NextStep() {
    EngineAnalytics::TutorialAnalytic::OnCompletedTutorial(Present().TutorialID(), Present().track(), false);
    // With five rows, index 4 is the last. If it ended by reading, no tap on a target has led to
    // another page, and the menu can be refreshed.
    if (index + 1 == thisTutorialDatas.size()) return Leave(Present().isNextByDialog);
    CreateSequence(index + 1);
}

engine::Node* TutorialManager::WhatShines() const {
    // The order matters if several are active: the target comes before the "Next" buttons.
    for (engine::Node* part : {autoFocusObj->button->GetNode(), tutorialObj->btn_next.Get(), tutorialObj_long->btn_next.Get(),
                               tutorialObj_infographic->btn_next.Get(), tutorialObjective->t_btn_next.Get()})
        if (part->IsActive()) return part;
    return nullptr;
}

// ---- leaving

void TutorialManager::OnClickSkip() {
    Sound::Play(Sound::Playlist().sfx_paper());
    Page* question = PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("tutorial_skip_confirm"),
                                                          .Message = LanguageTools::LoadDescription("tutorial_skip_confirm"),
                                                          .ButtonText = LanguageTools::LoadName("tutorial_skip"),
                                                          .Confirm = engine::Bound(this, [this] { SkipTutorial(); })});
    if (question) question->OnSendToTop();
}

// Skipping the first lesson also ends its match, or keeps it from starting.
void TutorialManager::SkipTutorial() {
    EngineAnalytics::TutorialAnalytic::OnCompletedTutorial(Present().TutorialID(), Present().track(), true);
    if (thisLesson != TutorialLesson::intro) return Leave(true);
    TutorialTools::Gameplay::PauseTime(false);
    // The first lesson doesn't go through Leave. It is recorded as passed before the room is left,
    // so isHaveTutorial won't start it again.
    EndLesson(thisLesson);
    LoadingPage::Outer().OnCloseScreen([] { GameUtility::ExitRoom(true); });
}

// The next lesson starts when the menu is back, or at once if it never closed.
void TutorialManager::Leave(bool isNothingOpen) {
    // The lesson is recorded before the menu is refreshed; otherwise the menu could still take it
    // for an open one.
    EndLesson(thisLesson);
    onClose();
    if (isNothingOpen)
        engine::Post([] {
            // This runs later and captures nothing of the page, which may be gone by then. Without
            // a menu there is nothing to refresh.
            if (!MainMenuPage::Instant) return;
            MainMenuPage::Instant->RefreshInterface();  // shows the button of the next lesson
            MainMenuPage::Instant->StayOnMainMenu();
        });
}

std::vector<Page::Sample> TutorialManager::GetSamples() {
    const auto say = [this](std::string_view key) {
        // The keys are literals, so the view stays valid in the stored function. OpenDialog gets
        // its row as an argument and works without a loaded lesson.
        return [this, key] {
            const TutorialData* step = TutorialData::TutorialDatas.Find(key);
            if (!step) return;
            markNotClick->color = dark;
            OpenDialog(*step);
        };
    };
    return {{"bubble", say("lesson_walk")},
            {"reading", say("lesson_found")},
            {"objectives", say("lesson_goals")},
            {"board", say("lesson_board")}};
}
