/*
 * Runs the title screen from its opening to the login page or the main menu. OnInit starts the
 * initialization, and its callback either waits for the player or goes straight on to OnStartGame
 * and GotoGame. GotoGame then chooses between login, menu and a fresh read of the player's record.
 * The static flags isEnding and isReloadUser carry the decision from one title screen to the next,
 * while the active state of Content tells whether the game has been started.
 */
#include "screens/frontend/WelcomeScreen.h"

#include "engine/Log.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tweens.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/Language.h"
#include "match/turn/TurnBaseManager.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/api/GameApiOperator.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeMessagePage.h"
#include "ui/language/LanguagePage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

FlowParts::Screens& Screens() { return FlowParts::Get().screens; }
// Without a menu, the game always continues with the login page.
bool IsLogined() { return Screens().OpenMainMenu && Bucket::Authen::isLogined(); }
void Show(const engine::Ref<engine::Node>& node, bool isShown) {
    if (node) node->SetActive(isShown);
}

void Notify(std::string_view key) { PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName(key)}); }

}  // namespace

WelcomeScreen* WelcomeScreen::Open() {
    Manager::gameState = Manager::GameState::wellcome;
    // Has to come before the offline check, which reads the same settings.
    if (Screens().isIntroLesson()) GameSetting::setting().Clean();
    if (GameSetting::setting().IsOffline()) {
        GameUtility::GotoMainMenu("welcome-offline");
        return nullptr;
    }
    return OpenAnew();
}

void WelcomeScreen::OnInit() {
    const ZarnikSetting& build = ZarnikSetting::Instance();
    lb_version->text = "v" + build.Version + " " + (build.BuildType == BuildType::development ? "(development)" : "");
    lb_languages->text.clear();
    for (const Language* each : LanguageTools::LanguagesEnables())
        lb_languages->text += (lb_languages->text.empty() ? "" : " · ") + each->Name;
    // Hidden until OnInitDone, so the start is not offered during the initialization.
    Show(t_startGame, false);
    if (BG) BG->SetParent(nullptr, false);  // the island stands in the world, not on the screen
    GameUtility::StartInitialize([ref = engine::Ref<WelcomeScreen>(this)] {
        // The initialization may finish after this screen is gone.
        if (!ref) return;
        ref->OnInitDone();
        if (!GameSetting::setting().isFastAndFurious) {
            // A player who is signed out and can't be signed in automatically has to pass through
            // the title. On a first launch isEnding is false, so setting this flag makes the
            // screen wait; once the menu has been reached, the screen goes on by itself.
            if (!IsLogined() && !Screens().isCanAutoLogin()) isReloadUser = true;
            if (!isEnding && isReloadUser) {  // waits until the player starts
                if (LoadingPage::IsCovering()) LoadingPage::Outer().OnOpenScreen(false, {});
                // By then the language page has disappeared, also from the picture behind the greeting.
                return void(Service::Timmer::Wait(0.05f, ref->GetNode(), [] { WelcomeMessagePage::OpenPage({}); }));
            }
        }
        ref->OnStartGame();
    });
}

// OnInit took the island out of the page's node, so it does not go away together with the page.
void WelcomeScreen::Removed() { engine::Destroy(BG); }

void WelcomeScreen::OnInitDone() {
    OnOpenLogo({});
    RefreshTexts();
    Show(t_startGame, true);
}

// Called after the language has been chosen.
void WelcomeScreen::RefreshTexts() {
    if (labelService) labelService->Refresh();
    for (LanguageLabelService* label : GetNode()->GetAllBelow<LanguageLabelService>(true)) label->Refresh();
    OnInitRegionDisplay();
}

void WelcomeScreen::OnInitRegionDisplay() {
    if (lb_region) lb_region->text = ZarnikSetting::Instance().BuildData().RegionDisplayname();
}

void WelcomeScreen::OnOpenLogo(std::function<void()> action) {
    Service::Timmer::Wait(waitingLogo, GetNode(), [this, action = std::move(action)] {
        if (animcallback) animcallback->GetNode()->SetActive(true);
        if (action) action();
    });
}
void WelcomeScreen::OnLoopLogo() {
    if (animcallback) animcallback->Play("logo_loop");
}

void WelcomeScreen::OnStartGame() {
    // Content doubles as the flag for "not started yet". Hiding it makes a second press do
    // nothing, until OfferStart shows it again.
    if (!Content->IsActiveSelf()) return;
    Content->SetActive(false);
    GotoGame();
}

void WelcomeScreen::GotoGame() {
    if (IsTest) {
        OnLogined();
        Service::Timmer::Wait(4, GetNode(), [this] { OnWelcome(true); });
        return;
    }
    TurnBaseManager::customEvent = {};
    OnLogined();  // shows an animation until the next page opens
    // Without a login page the player gets a message, and TellNotReady brings the start button
    // back.
    if (!IsLogined()) return Screens().OpenLogin ? Screens().OpenLogin() : TellNotReady("notice_noarena");
    // GotoMainMenu tells players that they have signed in on another device. Reading the record first would take it back from that device.
    if (!isReloadUser || Bucket::operation().sync.IsElsewhere()) return GameUtility::GotoMainMenu("welcome-gotogame-unreloaduser");
    // The record is read first, because the session may turn out to have ended. In that case the
    // record is saved, and the logout waits for the save to finish; the login page opens whether
    // or not it succeeded.
    Bucket::UserData::GetOwnerUserData([](const auto&) {
        if (!Bucket::Authen::HasSessionEnded()) return GameUtility::GotoMainMenu("welcome-gotogame-reloaduser");
        Bucket::UserData::Save(true, [](bool) {
            Bucket::Authen::OnLogout({});
            Screens().OpenLogin();
        });
    });
}

void WelcomeScreen::TellNotReady(std::string_view what) {
    PopupPage::Open(PopupType::Message, {.Header = LanguageTools::LoadName(what), .Message = LanguageTools::LoadDescription(what)});
    OfferStart();
}
void WelcomeScreen::OfferStart() {
    // The curtain would otherwise still cover the button that is offered here.
    if (LoadingPage::IsCovering()) LoadingPage::Outer().OnOpenScreen(false, {});
    Show(movieRunning.t_zone, false);
    Content->SetActive(true);
}

void WelcomeScreen::OnSettings() {
    Screens().OpenSettings ? Screens().OpenSettings(SettingTools::SettingMode::mainmenu) : Notify("notice_nosettings");
}
void WelcomeScreen::OnCustomerService() {
    engine::LogInfo("OnCustomerService");
    Screens().OpenCustomerService ? Screens().OpenCustomerService() : Notify("notice_nohelp");
}

void WelcomeScreen::OnLanguages() {
    if (!Content->IsActiveSelf()) return;  // the game has already been started
    Sound::Play(Sound::Playlist().sfx_click);
    // Bound to this screen, since the language page calls back later.
    LanguagePage::OpenForChange(engine::Bound(this, [this] { RefreshTexts(); }));
}

void WelcomeScreen::OnLogined() {
    Show(movieRunning.t_zone, true);
    Show(movieRunning.t_loading, true);
    Show(movieRunning.t_welcome, false);
}
// Makes room for a form: the name and the camera glide to the places set for the view, and the
// heroes in the way disappear. The size of the name and the turn of the camera change at once.
void WelcomeScreen::OnSignIn(View view) {
    // at() throws if the template has no sight for this view.
    const Sight& sight = sights.at(std::size_t(view));
    const auto carry = [](engine::Node* node, engine::Vec3 to) {
        auto* tween = node->GetOrAdd<engine::TweenPosition>();
        // Starts from the present place, so a change of view halfway through a movement continues
        // without a jump.
        tween->from = node->GetLocalPosition();
        tween->to = to;
        tween->duration = 0.6f;
        tween->clock = engine::MotionClock::real;
        tween->curve = engine::Ease::inOut;
        // The tween is reused on later calls and may stand at its end, so it is rewound first.
        tween->ResetToBeginning();
        tween->PlayForward();
    };
    Show(movieRunning.t_zone, false);
    Show(t_plates, false);
    carry(t_brand.Get(), sight.brand);
    t_brand->SetLocalScale({sight.brandSize, sight.brandSize, 1});
    // Heroes of the other views are shown again and those of this view hidden, so changing from
    // login to registration brings back the ones that only login hides.
    for (const Sight& each : sights)
        for (const auto& hero : each.away) Show(hero, &each != &sight);
    if (!BG) return;
    engine::Node* eye = BG->GetBelow<engine::Camera>(true)->GetNode();
    carry(eye, sight.eye);
    eye->SetLocalEuler(sight.turn);
}
void WelcomeScreen::OnWelcome(bool done) {
    // Reads isEnding before the last line changes it: once the menu has been reached, returning
    // there makes no sound.
    if (!IsTest && !isEnding) Sound::Play(Sound::Playlist().sfx_welcome);
    Show(movieRunning.t_welcome, done);
    Show(movieRunning.t_loading, false);
    isEnding = done;
}

std::vector<Page::Sample> WelcomeScreen::GetSamples() {
    // With this key set, initTools closes the greeting as soon as it opens.
    return {{"", [] { PlayerConfigs::SetValue(PlayerConfigs::key::firsttime_welcomemessage, 1); }}};  // no greeting lies over it
}
