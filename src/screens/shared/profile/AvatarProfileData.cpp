#include "screens/shared/profile/AvatarProfileData.h"

#include <algorithm>

#include "engine/widgets/Image.h"
#include "gamedata/store/Store.h"
#include "player/views/Profile.h"

const StoreGame::AvatarProfileData& AvatarProfileData::GetAvatar(std::string_view id) {
    const auto& all = Store::Game().Avatars;
    const auto found = std::ranges::find(all, id, &StoreGame::AvatarProfileData::ID);
    return found == all.end() ? all.front() : *found;
}

void AvatarProfileData::SetAvatarUITexture(const std::string& idOrUrl, engine::Image* image, Options options) {
    if (!options) options = std::make_shared<GameUtility::LoadImage::Property>(nullptr, nullptr, nullptr);
    if (!options->DefaultIcon) options->DefaultIcon = GetAvatar(idOrUrl).Icon.Get();
    if (options->Loading) options->Loading->SetActive(false);
    if (image) GameUtility::LoadImage::SetImageUITextture(idOrUrl, image, options);
}

void AvatarProfileData::SetAvatarUITexture(User::Inspector::Profile& profile, engine::Image* image, Options options) {
    if (!image) return;
    if (profile.AvatarRawImage) image->texture = profile.AvatarRawImage.Get();
    else if (profile.AvatarEvent) profile.AvatarEvent(*image, profile);
    else SetAvatarUITexture(profile.AvatarUrl(), image, std::move(options));
}
