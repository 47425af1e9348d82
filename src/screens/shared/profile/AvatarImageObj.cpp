/*
 * Fills a cell either from a web address, whose picture arrives later, or from an entry of the
 * game's own. Both paths end in avatarProfileData, whose Request OnSelect reads to refuse a tap on
 * a locked entry.
 */
#include "screens/shared/profile/AvatarImageObj.h"

void AvatarImageObj::Init(const std::string& url, bool isSocial, engine::Node* loading, std::function<void(bool)> callback) {
    using Property = GameUtility::LoadImage::Property;
    engine::Image* picture = avatar.ui_imageAvatar.Get();
    const auto options = std::make_shared<Property>(picture->texture.Get(), loading, nullptr);
    // The options own this callback, so it holds them weakly; a shared pointer here would be a
    // cycle that keeps both alive.
    options->Callback = engine::Bound(this, [this, url, options = std::weak_ptr(options), callback = std::move(callback)] {
        const bool isLoaded = options.lock()->isComplete;
        // A failed load leaves the former ID and icon in place, but the caller still hears of it.
        if (isLoaded) {
            avatarProfileData.ID = url;
            avatarProfileData.Icon = avatar.ui_imageAvatar->texture;
        }
        if (callback) callback(isLoaded);
    });
    AvatarProfileData::SetAvatarUITexture(url, picture, options);
    if (!isSocial) return;
    status.ui_imageStatus->texture = status.img_social;
    status.ui_imageStatus->GetNode()->SetActive(true);
}

void AvatarImageObj::Init(const AvatarProfileData& picture) {
    avatarProfileData = picture;
    const bool isLocked = !picture.Request.empty();
    AvatarProfileData::SetAvatarUITexture(picture.ID, avatar.ui_imageAvatar.Get());
    // The empty material takes the grey off again when a cell that was locked gets an unlocked
    // entry.
    avatar.ui_imageAvatar->material = isLocked ? engine::Asset<engine::Material>("grey") : engine::Asset<engine::Material>();
    status.ui_imageStatus->GetNode()->SetActive(isLocked);
    if (isLocked) status.ui_imageStatus->texture = status.img_lock;
}

void AvatarImageObj::OnSelect() {
    // Works on a copy, so the handler may replace or clear onSelect while it runs.
    if (const auto choose = onSelect; choose && avatarProfileData.Request.empty()) choose(*this);
}
