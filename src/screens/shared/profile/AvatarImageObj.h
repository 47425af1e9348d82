// A picture that players can choose for themselves: one of the game's own, or that of their account elsewhere.
#pragma once
#include "engine/widgets/Image.h"
#include "screens/shared/profile/AvatarProfileData.h"

class AvatarImageObj : public engine::Behaviour {
public:
    struct Avatar {
        engine::Ref<engine::Image> ui_imageAvatar;
        FIELDS(ui_imageAvatar);
    };
    struct Status {  // a badge at its corner
        engine::Ref<engine::Image> ui_imageStatus;
        engine::Asset<engine::Texture> img_social, img_lock;
        FIELDS(ui_imageStatus, img_social, img_lock);
    };
    Avatar avatar;
    Status status;
    AvatarProfileData avatarProfileData;  // what it shows

    std::function<void(AvatarImageObj&)> onSelect;  // for the page where the picture is chosen; never called for a locked one

    void Init(const std::string& url, bool isSocial, engine::Node* loading = nullptr, std::function<void(bool isLoaded)> = {});
    void Init(const AvatarProfileData&);
    void OnSelect();

    FIELDS_AFTER(engine::Behaviour, avatar, status);
    CALLS(OnSelect);
};
