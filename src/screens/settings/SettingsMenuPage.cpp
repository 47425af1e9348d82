/*
 * Runs the settings page, both in the menu and during a match. OnInit fills the account, general
 * and steering parts from the stored settings, and the handlers write changes back. Volume and
 * steering act at once, while screen size and window mode wait for OnScreenApply. A language
 * change and a logout each need a confirmation first. Two flags hold this together: isInitFinished
 * keeps the sliders quiet while they are filled, and isArenaOff makes sure that the board is given
 * back only if this page took it.
 */
#include "screens/settings/SettingsMenuPage.h"

#include <algorithm>
#include <cmath>

#include "arena/camera/CameraView.h"
#include "engine/Device.h"
#include "engine/widgets/Backdrop.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/Language.h"
#include "match/ArenaManager.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketUserData.h"
#include "player/views/Profile.h"
#include "screens/account/china/UpdateAccountInfoPagePCChina.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/platform/PlatformBehaviour.h"
#include "screens/hud/Hud.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

using key = PlayerConfigs::key;

namespace {

void Copy(const std::string& text) {
    engine::GetDevice().writeClipboard(text);
    PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadName("set_copied")});
}
// Turns a volume from 0 to 1 into a whole percentage: 0.456 gives lround(45.6), so "46".
std::string Share(float volume) { return std::to_string(std::lround(volume * 100)); }

// Fills an arrow bar and ties it to a setting. The option names are translated in place, which is
// why they come by value. The starting index is set before the handler, so filling the bar can't
// call change. The handler lives in the bar's own event and may refer to the bar, but it needs its
// own copy of change.
template <class Change> void Offer(UIArrowBar& bar, LanguageTools::Texts options, std::int32_t index, Change change) {
    LanguageTools::LoadNames(options);
    bar.Contents = std::move(options);
    bar.OnChange(index, false);
    bar.EventChange.Set([&bar, change] {
            change(bar.GetIndex());
    });
}

}  // namespace

SettingsMenuPage* SettingsMenuPage::OpenPage(SettingMode mode) {
    SettingsMenuPage* page = Screen::OpenPage();
    // OnInit reads the mode to decide about the board and the main menu button, so it has to be
    // set before OnInit runs.
    if (page) page->m_settingmode = mode;
    return page;
}
void SettingsMenuPage::Close() {
    // Static, so that a callback can close the page without holding it; if none is open, nothing
    // happens.
    if (Instant) Instant->onClose();
}

void SettingsMenuPage::OnInit() {
    // Filling the sliders can raise their change events. Until this is true again, the volume
    // handlers return at once and don't write the settings back.
    isInitFinished = false;
    OnSendToTop();
    PlaySfx(Sound::Playlist().sfx_paper());
    ShowBehind();
    Hud::CloseProfiles();  // they would lie over it
    // Only a match that is ready has a board to block; Disabled gives it back.
    if (m_settingmode == SettingMode::ingame && ArenaManager::isReady) SetArena(false);
    InitAccount();
    InitGennaral();
    InitArrow();
    tab->Choose();
    // The platform comes after all the Init calls, so what it changes on the page isn't
    // overwritten by them.
    PlatformService::Behaviour::Current().SettingsMenuPageHandle(*this);
    isInitFinished = true;
}

void SettingsMenuPage::ShowBehind() {
    // A backdrop that is already active keeps the camera it has.
    if (behind->IsActiveSelf()) return;
    behind->Get<engine::Backdrop>()->camera = engine::Camera::Main();
    behind->SetActive(true);
}

// However the page closes, the board can be tapped again.
void SettingsMenuPage::Disabled() { SetArena(true); }
void SettingsMenuPage::SetArena(bool isActive) {
    // The flag is the opposite of the argument, so two different values mean that the wanted state
    // is already there. Disabled passes true: if the board was never taken, isArenaOff is false
    // and nothing is done; if it was taken, both are true and it is switched on again.
    if (isActive != isArenaOff) return;
    isArenaOff = !isActive;
    // Without a camera view the same wish is kept in the settings, as a flag that has the opposite
    // sense.
    if (CameraView* view = CameraView::instance()) view->OnArenaAction(CameraView::ArenaAction::all, isActive);
    else GameSetting::setting().isIgnoreClickArena = !isActive;
}

// ---- The account

void SettingsMenuPage::InitAccount() {
    const ZarnikSetting& setting = ZarnikSetting::Instance();
    const ZarnikSetting::BuildVersionData& build = ZarnikSetting::Instance().BuildData();
    Account.owner->SetActive(Owner::User != nullptr);
    // The rows make room for the owner's panel, and move back to 0 when nobody is logged in.
    Account.rows->SetLocalPosition({Owner::User ? 393.f : 0.f, 0, 0});
    if (Owner::User) InitOwner();
    Account.lb_appversion->text = "v" + setting.Version + (setting.BuildType == BuildType::development ? " (development)" : "");
    // Without an id the label is empty and its whole node is hidden two lines below.
    Account.lb_serviceversion->text = build.PhotonAppID.empty() ? "" : build.PhotonAppID + "\n" + build.RegionDisplayname();
    Account.t_service->SetActive(!build.PhotonAppID.empty());
    InitLanguages();
}

void SettingsMenuPage::InitOwner() {
    const ZarnikSetting& setting = ZarnikSetting::Instance();
    User::Inspector::Profile& profile = *Owner::User->Profile;
    AvatarProfileData::SetAvatarUITexture(profile, Account.img_profile.Get());
    Account.lb_displayname->text = profile.DisplayName();
    const std::string& id = profile.PlayerID();
    // Only the label is shortened, to the first eight characters and " ..."; OnCopyUID copies the
    // whole id from the profile.
    Account.lb_uuid->text = id.size() > 8 ? id.substr(0, 8) + " ..." : id;
    // An address that the registration has made up isn't a real one.
    const std::string& email = profile.Raw().Email;
    Account.lb_email->text = email.ends_with('@' + setting.MailDomain) ? "" : email;
    // The button is there only if the platform offers this function. OnVerify looks it up again
    // instead of keeping it.
    Account.bt_verify->GetNode()->SetActive(bool(PlatformService::Behaviour::Current().OnExecuteFunction("accountvalidation")));
    // With a feedback address the report button stands beside a logout button. Without one, a
    // different logout button is shown alone, so there is one way to log out in either case.
    const bool isHeard = !setting.FeedbackAddress.empty();
    Account.bt_report->GetNode()->SetActive(isHeard);
    Account.bt_logout->GetNode()->SetActive(isHeard);
    Account.bt_logoutOnly->GetNode()->SetActive(!isHeard);
}

// A guest has no password yet, and chooses one together with the address.
void SettingsMenuPage::ShowAccountForms() {
    if (!Owner::User) return;
    // Every login type except Username counts as a guest here.
    const bool isGuest = Bucket::Authen::m_account.loginType != AccountInformation::LoginType::Username;
    Account.bt_linkemailOnly->GetNode()->SetActive(isGuest);
    Account.bt_linkemail->GetNode()->SetActive(!isGuest);
    Account.bt_changepassword->GetNode()->SetActive(!isGuest);
}

void SettingsMenuPage::OnVerify() {
    if (const auto validate = PlatformService::Behaviour::Current().OnExecuteFunction("accountvalidation")) validate();
}
void SettingsMenuPage::OnChangePassword() {
    UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::changepassword);
}
void SettingsMenuPage::OnLinkEmail() {
    auto* page = UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::linkemail);
    // The form may have changed the address, so the owner's part is written again after it closes.
    // Bound ties the callback to this page.
    if (page) page->AfterClose.Add("show the new address", true, engine::Bound(this, [this] { InitOwner(); }));
}

void SettingsMenuPage::InitLanguages() {
    const auto& all = LanguageTools::LanguagesEnables();
    UIDropDown& list = *Account.dropDown_languages;
    list.Contents.clear();
    for (const Language* each : all) list.Contents.push_back(each->Name);
    // This holds the choice that isn't confirmed yet. It may be null, which is why the name is set
    // only after a check.
    language = LanguageTools::LanguageUsing();
    if (language) list.OnChange(language->Name, false);
    // With a single language there is nothing to choose, so the list can't be opened.
    list.GetNode()->Get<engine::Button>()->isEnabled = all.size() > 1;
    Account.bt_changelanguage->GetNode()->SetActive(false);
    list.EventChange.Set([this] {
        const auto& languages = LanguageTools::LanguagesEnables();
        // A negative index becomes a huge number in this cast and fails the range check, which
        // leaves the earlier choice in place.
        const auto index = std::size_t(Account.dropDown_languages->Index());
        if (index < languages.size()) language = languages[index];
        Account.bt_changelanguage->GetNode()->SetActive(language != LanguageTools::LanguageUsing());
    });
}

void SettingsMenuPage::OnChangeLanuage() {
    if (!language || language == LanguageTools::LanguageUsing()) return;
    // The popup keeps the language it has named, even if the choice on the page changes before it
    // is confirmed.
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("language_confirm"),
                                         .Message = LanguageTools::LoadDescription("language_confirm", {language->Name}),
                                         .ButtonText = LanguageTools::LoadName("ok"),
                                         .Confirm = [chosen = language] { LanguageTools::ChangeLanguage(*chosen, true); }});
}

void SettingsMenuPage::OnCopyUID() {
    if (Owner::User) Copy(Owner::User->Profile->PlayerID());
}
void SettingsMenuPage::OnCopyAppversion() { Copy(Account.lb_appversion->text); }
void SettingsMenuPage::OnCopyServicversion() { Copy(Account.lb_serviceversion->text); }
void SettingsMenuPage::OnFeedback() {
    engine::GetDevice().openAddress(ZarnikSetting::Instance().FeedbackAddress);
}

// The logout goes on whether the record could be saved or not.
void SettingsMenuPage::OnLogout() {
    // It captures nothing of the page, because the loading screen runs it later. The order is:
    // cover the screen, save the record, uncover the screen, log out.
    const auto leave = [] {
        Bucket::UserData::Save(true, [](bool) {
            LoadingPage::Inner().OnOpenScreen(false, {});
            GameUtility::LogoutExit();
        });
    };
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("logout_confirm"),
                                         .Message = LanguageTools::LoadDescription("logout_confirm"),
                                         .ButtonText = LanguageTools::LoadName("ok"),
                                         .Confirm = [leave] { LoadingPage::Inner().OnCloseScreen(leave); }});
}

// ---- Sound and picture

void SettingsMenuPage::InitGennaral() {
    General.slider_bgm->SetValue(PlayerConfigs::GetFloat(key::volume_bgm));
    General.slider_sfx->SetValue(PlayerConfigs::GetFloat(key::volume_sfx));
    // Called directly, since the slider handlers do nothing during OnInit.
    ShowVolumes();
    General.btn_mainmenu->GetNode()->SetActive(m_settingmode == SettingMode::ingame);
    for (const auto& each : General.btnsPC) each->SetActive(ZarnikSetting::Instance().DeviceType == DeviceType::PC);
    InitScreen();
    // Comes after the bars are filled, so the button starts disabled and waits for a real change.
    General.btnApply->isEnabled = false;
}

void SettingsMenuPage::InitScreen() {
    // Tells a choice of size or window mode from a change of graphics alone. OnScreenApply touches
    // the window only when it is set.
    isScreenChosen = false;
    const auto change = [this](std::int32_t) { General.btnApply->isEnabled = isScreenChosen = true; };
    // The stored level is used as the index, so the names must stand in the order of its values.
    Offer(*General.graphic, {"Low", "Normal", "High"}, std::int32_t(SettingTools::deviceGraphic),
          [this](std::int32_t) { OnChangeGraphicLevel(); });
    Offer(*General.full, {"Windowed", "Fullscreen"}, PlayerConfigs::GetBool(key::screenFull), change);

    const auto written = [](std::int32_t x, std::int32_t y) { return std::to_string(x) + " x " + std::to_string(y); };
    const std::string size = written(PlayerConfigs::GetInt(key::screenX), PlayerConfigs::GetInt(key::screenY));
    LanguageTools::Texts sizes;
    for (const SettingTools::Size& each : SettingTools::ScreenSize) sizes.push_back(written(each.width, each.height));
    // A stored size may be missing from the list. With 1500 x 850 stored and not listed, the bar
    // starts at index 0, but the label below still shows "1500 x 850".
    const auto found = std::ranges::find(sizes, size);
    Offer(*General.size, sizes, found == sizes.end() ? 0 : std::int32_t(found - sizes.begin()), change);
    General.size->ui_lbname->text = size;
}

void SettingsMenuPage::OnChangeGraphicLevel() {
    PlayerConfigs::SetValue(key::graphicquality, General.graphic->GetIndex());
    General.btnApply->isEnabled = true;
    // On mobile the level takes effect at once, without the apply button.
    if (ZarnikSetting::Instance().DeviceType == DeviceType::Mobile) OnScreenApply();
}

void SettingsMenuPage::OnScreenApply() {
    General.btnApply->isEnabled = false;
    SettingTools::GraphicSetting();
    // Reads the flag and resets it in one step, so a second apply without a new choice leaves the
    // window alone.
    if (!std::exchange(isScreenChosen, false)) return;
    const SettingTools::Size size = SettingTools::ScreenSize[std::size_t(General.size->GetIndex())];
    // Set silently to the index it already has, so the label names the listed size about to be
    // applied. This matters when only the window mode was changed and the label still shows an
    // unlisted size.
    General.size->OnChange(General.size->GetIndex(), false);
    SettingTools::SaveAndSetupScreen(size.width, size.height, General.full->GetIndex() == 1);
}

void SettingsMenuPage::ShowVolumes() {
    General.lb_bgm->text = Share(General.slider_bgm->GetValue());
    General.lb_sfx->text = Share(General.slider_sfx->GetValue());
}
void SettingsMenuPage::OnChangeVolume_bgm() {
    // Events raised while OnInit fills the slider must not count as a change by the player.
    if (!isInitFinished) return;
    Sound::OnChangeBgmVolume(General.slider_bgm->GetValue(), false);
    ShowVolumes();
}
void SettingsMenuPage::OnChangeVolume_sfx() {
    if (!isInitFinished) return;
    Sound::OnUpdateSfxVolume(General.slider_sfx->GetValue());
    ShowVolumes();
}

// ---- Steering

void SettingsMenuPage::InitArrow() {
    using Controller = SettingTools::GameController;
    // In these bars the index is cast to the setting's type and back, so the order of the texts
    // must follow its values.
    Offer(*Game.ui_arrows[Game.cameraSpin], {"set_swipe", "set_freely"}, std::int32_t(Controller::CameraSpin()),
          [](std::int32_t index) { Controller::CameraSpin(Controller::CameraSpinType(index)); });
    Offer(*Game.ui_arrows[Game.shakeStrength], {"Normal", "set_softly", "set_never"}, std::int32_t(Controller::ShackVolume()),
          [](std::int32_t index) { Controller::ShackVolume(Controller::ShackVolumeType(index)); });
    // The setting says that confirming is ignored, while the bar asks whether to confirm, so the
    // value is turned round both ways. Ignoring gives index 0, "no", and choosing index 0 stores
    // true again.
    Offer(*Game.ui_arrows[Game.confirmTargets], {"no", "yes"}, !Controller::IsIgnoreConfirmTarget(),
          [](std::int32_t index) { Controller::IsIgnoreConfirmTarget(index == 0); });
}

// ---- The ways out

void SettingsMenuPage::OnLeaveRoom() {
    // While the match isn't ready the player is still in the waiting room and leaves through it.
    // Otherwise LeaveMatch asks first, and is given the closing of this page as its callback.
    if (!ArenaManager::isReady && WaitingRoom::Instant) return WaitingRoom::Instant->OnExitWaittingRoom();
    LeaveMatch::Ask([] { Close(); });
}

std::vector<Page::Sample> SettingsMenuPage::GetSamples() {
    // Replaces the tab that OnInit will choose, so the sample starts on the account.
    const auto openAccount = [this] { tab = GetNode()->FindBelow("account")->Get<Choice>(); };
    return {{"general", [] { SettingTools::Init(SettingMode::mainmenu); }},
            {"inmatch", [this] { m_settingmode = SettingMode::ingame; }},
            {"account", openAccount},
            {"nobody", [openAccount] {
                 // The user has to be gone before OnInit runs, so that InitAccount hides the
                 // owner's panel.
                 User::UserData::Clear();
                 openAccount();
             }}};
}
