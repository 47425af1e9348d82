/*
 * Keeps the state of the interface camera and of what lies over the screens, and reacts when the
 * game loses focus, pauses or quits. OnReady and OnReset are opposites: they switch the black
 * curtain, the camera's clearing and the waiting node together. The vignette and the shake each
 * run on a timer that is stopped before a new one starts. The focus, pause and quit handlers save
 * the player's record in the menu, and a long absence there leads to GameUtility::SolfRefresh.
 */
#include "screens/flow/InterfaceSystem.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/motion/Tweens.h"
#include "foundation/scene/GameObj.h"
#include "foundation/scene/Manager.h"
#include "gamedata/language/LanguageTools.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "screens/flow/GameUtility.h"
#include "ui/FadeAway.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

constexpr std::int64_t longestAbsence = 30'000;  // milliseconds; if the menu is out of focus for longer, everything is loaded anew
engine::Ref<InterfaceSystem> m;

// The offset is in seconds and the clock in milliseconds: an offset of 3600 adds 3,600,000.
std::int64_t LocalTime() { return engine::WallClock() + std::int64_t(engine::LocalOffset()) * 1000; }
std::string Written(std::string_view notice, bool flag) { return std::string(notice) + (flag ? "True" : "False"); }
bool IsInMenu() { return Manager::gameState == Manager::GameState::mainmenu; }
void SaveInMenu(bool isForce) {
    if (IsInMenu()) Bucket::UserData::Save(isForce);
}

}  // namespace

InterfaceSystem* InterfaceSystem::instan() {
    // Wake normally sets the pointer; the search covers calls that come before it, and the result
    // can still be null.
    if (!m) m = engine::FindFirst<InterfaceSystem>();
    return m.Get();
}

void InterfaceSystem::Wake() {
    m = this;
    if (!UiCamera && root) UiCamera = root->camera;
}

void InterfaceSystem::SetClearsColor(bool isColor) {
    // With no world behind the interface, the camera has to wipe the picture with a color.
    // Clearing depth alone keeps what was drawn before, so the world stays visible.
    if (UiCamera) UiCamera->clear = isColor ? engine::Camera::Clear::color : engine::Camera::Clear::depth;
    if (!waiting) return;
    if (!isColor) FadeAway(*waiting, 0.3f);
    waiting->SetActive(isColor);
}
void InterfaceSystem::OnReady() {
    LoadingPage::Black().OnOpenScreen(false, {});
    SetClearsColor(false);
}
void InterfaceSystem::OnReset() {
    LoadingPage::Black().OnCloseScreen({});
    SetClearsColor(true);
}
void InterfaceSystem::EnableUICamera(bool isOn) {
    if (UiCamera) UiCamera->SetEnabled(isOn);
}
void InterfaceSystem::NotClickAll(bool isMasked) {
    if (t_maskNotClick) t_maskNotClick->SetActive(isMasked);
}

// The numbers x, y and z are the scale of the view, not its place; the place is taken from the
// target.
void InterfaceSystem::OnOpenVignetteView(engine::Node* target, float x, float y, float z, bool isAnimate) {
    if (!viewVignette || !target) return;
    viewVignette->SetActive(true);
    viewVignette->SetPosition(target->GetPosition());
    // An earlier timer would keep pulling the view back to its old target.
    if (timeVignette) timeVignette->StopAndDelete();
    timeVignette =
        Service::Timmer::WaitInfinity(0, GetNode(), [view = viewVignette, seen = engine::Ref<engine::Node>(target)](AddOn::Timmer&) {
            if (seen && view) view->SetPosition(seen->GetPosition());
        });
    // Without animation, or without a TweenScale on the view, the scale is set at once.
    auto* tween = isAnimate ? viewVignette->Get<engine::TweenScale>() : nullptr;
    if (!tween) return viewVignette->SetLocalScale({x, y, z});
    tween->to = {x, y, z};
    tween->ResetToBeginning();
    tween->PlayForward();
}
void InterfaceSystem::OnCloseVignetteView() {
    if (timeVignette) timeVignette->StopAndDelete();
    if (viewVignette) viewVignette->SetActive(false);
}

void InterfaceSystem::EnableEffectPool(bool isShown) {
    if (EffectPool) EffectPool->SetActive(isShown);
}
engine::Node* InterfaceSystem::CreatedUIPool(const engine::Node* source, engine::Node* parent, float lifetime) {
    engine::Node* effect = Service::GameObj::Created(source, parent);
    if (effect && lifetime > 0) engine::DestroyAfter(effect, lifetime);
    return effect;
}
// The effect is created under position and then moved to EffectPool, so that EnableEffectPool
// hides and shows it with the others.
engine::Node* InterfaceSystem::DrawEffect(const engine::Node* source, engine::Node* position, float lifetime) {
    engine::Node* effect = CreatedUIPool(source, position, lifetime);
    if (effect) effect->SetParent(EffectPool.Get());
    return effect;
}

// The size of the camera is drawn anew around 1 at each update: a force of 0.1 gives values from
// 0.9 to 1.1. The end of the timer sets it back to 1, so the camera must have that size at rest. A
// running shake is stopped first, or its end would reset the size in the middle of the new one.
void InterfaceSystem::OnSheck(float time, float force) {
    if (timeSheck) timeSheck->StopAndDelete();
    timeSheck = Service::Timmer::Wait(time, [camera = UiCamera] {
        if (camera) camera->size = 1;
    });
    timeSheck->RealtimeUpdate = [camera = UiCamera, force](float) {
        if (camera) camera->size = 1 + engine::RandomReal(-force, force);
    };
}

void InterfaceSystem::OpenPopup(engine::Node* target) {
    Page* opened =
        PopupPage::Open(PopupType::Information,
                        {.Message = LanguageTools::LoadName("help_sample"), .targetTransform = target, .anchorSide = engine::Side(side)});
    popup = opened ? opened->GetNode() : nullptr;
}
void InterfaceSystem::ClosePopup() { engine::Destroy(popup); }

// In rooms and matches the connection itself tells the others whether the player is there.
void InterfaceSystem::FocusChanged(bool hasFocus) {
    engine::LogInfo(Written("OnApplicationFocus : ", hasFocus));
    if (!hasFocus) {
        SaveInMenu(false);
        // Noted outside the menu too, but it only counts if the player is in the menu on return.
        m_unfocusTime = LocalTime();
    } else if (IsInMenu() && m_unfocusTime && m_unfocusTime + longestAbsence < LocalTime()) {
        GameUtility::SolfRefresh();
    }
}
void InterfaceSystem::PauseChanged(bool isPaused) {
    engine::LogInfo(Written("OnApplicationPause : ", isPaused));
    GameApiOperator::OnGameActivity(isPaused ? GameApiOperator::Activity::Pause : GameApiOperator::Activity::Resume);
    if (isPaused) SaveInMenu(false);
}
// Unlike the saves on lost focus and pause, this one is forced, since no later chance follows.
void InterfaceSystem::Quitting() {
    SaveInMenu(true);
    EngineAnalytics::Account::OnLogout();
}
