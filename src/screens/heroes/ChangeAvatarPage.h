// Chooses the player's picture: that of an account elsewhere, or one of the game's own. A tap selects it.
//
//     ChangeAvatarPage::OpenPage(profile->GetNode(), [profile] { profile->Refresh(); });
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "screens/shared/profile/AvatarImageObj.h"
#include "ui/Screen.h"

class ChangeAvatarPage : public Screen<ChangeAvatarPage> {
public:
    static constexpr std::string_view source = "pages/ChangeAvatarPage";

    engine::Ref<AvatarImageObj> p_avatarImageObj;
    engine::Ref<engine::Grid> gridAvatars;
    engine::Ref<engine::Image> shown;  // as others will see it
    engine::Ref<engine::Label> playerName, playerLevel;

    static ChangeAvatarPage* OpenPage(engine::Node* root, std::function<void()> changed);
    void SelectThisAvatar(AvatarImageObj&);

    void OnInit() override;
    void OnClose() override;
    FIELDS_AFTER(Page, p_avatarImageObj, gridAvatars, shown, playerName, playerLevel);

private:
    AvatarImageObj& Add();
    std::string currentUrl;  // when it opened
    std::function<void()> changed;
};
