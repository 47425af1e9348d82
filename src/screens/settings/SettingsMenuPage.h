// The player's settings: sound, picture, steering and language; also the account, and the way to log out.
//
//     SettingsMenuPage::OpenPage(SettingTools::SettingMode::ingame);      // from a room or a match, which can be left here
//
// Everything takes effect at once and is remembered on this device. Only the size of the window waits for "Apply".
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Slider.h"
#include "foundation/settings/SettingTools.h"
#include "gamedata/language/LanguageTools.h"
#include "ui/Screen.h"
#include "ui/lists/Choice.h"
#include "ui/lists/UIDropDown.h"
#include "ui/widgets/UIArrowBar.h"

class SettingsMenuPage : public Screen<SettingsMenuPage> {
public:
    static constexpr std::string_view source = "pages/SettingsMenuPage";
    using SettingMode = SettingTools::SettingMode;

    struct AccountZone {
        engine::Ref<engine::Node> owner, rows;  // of the player who is signed in; what everybody sees
        engine::Ref<engine::Image> img_profile;
        engine::Ref<engine::Label> lb_displayname, lb_uuid, lb_email, lb_appversion, lb_serviceversion;
        engine::Ref<engine::Node> t_service;
        engine::Ref<UIDropDown> dropDown_languages;
        engine::Ref<engine::Button> bt_changelanguage, bt_report, bt_logout, bt_logoutOnly;  // the last one without bt_report
        engine::Ref<engine::Button> bt_changepassword, bt_linkemail, bt_linkemailOnly, bt_verify;  // where the platform has them
        FIELDS(owner, rows, img_profile, lb_displayname, lb_uuid, lb_email, lb_appversion, lb_serviceversion, t_service,
               dropDown_languages, bt_changelanguage, bt_report, bt_logout, bt_logoutOnly, bt_changepassword, bt_linkemail,
               bt_linkemailOnly, bt_verify);
    };
    struct GeneralZone {
        engine::Ref<engine::Slider> slider_bgm, slider_sfx;
        engine::Ref<engine::Label> lb_bgm, lb_sfx;
        engine::Ref<UIArrowBar> graphic, size, full;
        std::vector<engine::Ref<engine::Node>> btnsPC;
        engine::Ref<engine::Button> btnApply, btn_mainmenu;
        FIELDS(slider_bgm, slider_sfx, lb_bgm, lb_sfx, graphic, size, full, btnsPC, btnApply, btn_mainmenu);
    };
    struct GameZone {
        enum { cameraSpin, shakeStrength, confirmTargets };  // which is which
        std::vector<engine::Ref<UIArrowBar>> ui_arrows;
        FIELDS(ui_arrows);
    };

    engine::Ref<Choice> tab;  // the first one
    engine::Ref<engine::Node> behind;  // what the page lies over, blurred
    AccountZone Account;
    GeneralZone General;
    GameZone Game;
    SettingMode m_settingmode = SettingMode::mainmenu;

    static SettingsMenuPage* OpenPage(SettingMode);
    static void Close();  // if it is open

    void OnInit() override;
    void Disabled() override;
    std::vector<Sample> GetSamples() override;

    void OnChangeVolume_bgm(), OnChangeVolume_sfx();
    void OnScreenApply();
    void OnCopyUID(), OnCopyAppversion(), OnCopyServicversion();
    void OnFeedback();
    void OnChangeLanuage();
    void ShowAccountForms();  // for platforms whose accounts are managed here
    void OnVerify(), OnChangePassword(), OnLinkEmail();
    void OnLogout();
    void OnLeaveRoom();

    FIELDS_AFTER(Page, tab, behind, Account, General, Game);
    CALLS_AFTER(Page, OnChangeVolume_bgm, OnChangeVolume_sfx, OnScreenApply, OnCopyUID, OnCopyAppversion, OnCopyServicversion,
                OnFeedback, OnChangeLanuage, OnVerify, OnChangePassword, OnLinkEmail, OnLogout, OnLeaveRoom);

private:
    void ShowBehind();
    void InitAccount(), InitOwner(), InitLanguages();
    void InitGennaral(), InitScreen(), InitArrow();
    void OnChangeGraphicLevel();
    void ShowVolumes();
    void SetArena(bool isActive);

    bool isInitFinished = false;  // changes before that aren't made by the player
    bool isArenaOff = false;
    bool isScreenChosen = false;  // since the last "Apply"; otherwise the window keeps the size that the player gave it
    const Language* language = nullptr;  // in the list
};
