// Changes an account: its e-mail address, its password, or a password that was forgotten. It lies over the page that opened it.
//
//     UpdateAccountInfoPagePCChina::OpenPage(UpdateAccountInfoPagePCChina::opentype::linkemail)->AfterClose.Add("back", true, ...);
#pragma once
#include "player/api/ApiResult.h"
#include "screens/account/china/EmailVerificationObj.h"
#include "ui/Screen.h"

class UpdateAccountInfoPagePCChina : public Screen<UpdateAccountInfoPagePCChina> {
public:
    static constexpr std::string_view source = "pages/UpdateAccountInfoPagePCChina";
    ENUM_IN_CLASS(opentype, linkemail, resetpassword, changepassword)

    engine::Ref<engine::Label> header;
    engine::Ref<engine::Node> t_EmailGroup, t_ChangePasswordGroup;
    engine::Ref<EmailVerificationObj> verify_Email;  // for the first two
    engine::Ref<AccountInput> ui_inputOldPassword, ui_inputNewPassword;
    engine::Ref<engine::Button> change;
    opentype mode{};

    static UpdateAccountInfoPagePCChina* OpenPage(opentype);
    void OnInit() override;
    void OnChangePassword();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, header, t_EmailGroup, t_ChangePasswordGroup, verify_Email, ui_inputOldPassword, ui_inputNewPassword, change);
    CALLS_AFTER(Page, OnChangePassword);

private:
    void OnLinkEmail(const EmailVerificationObj::Proof&);
    void OnResetPassword(const EmailVerificationObj::Proof&);
    // Returns a callback that shows the result and, on success, closes the page.
    std::function<void(bool isDone, GameApi::ErrorCode)> Tell(std::string_view key);
};
