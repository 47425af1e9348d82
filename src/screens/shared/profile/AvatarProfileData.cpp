/*
 * Turns an ID or a web address into a picture on a widget. The profile overload prefers a picture
 * that is already there, then the profile's own event, then its address. The text overload picks a
 * default from the game's list and gives the loader the address if its host is known.
 */
#include "screens/shared/profile/AvatarProfileData.h"

#include <algorithm>

#include "core/Letters.h"
#include "engine/widgets/Image.h"
#include "foundation/settings/ZarnikSetting.h"
#include "gamedata/store/Store.h"
#include "player/views/Profile.h"

const StoreGame::AvatarProfileData& AvatarProfileData::GetAvatar(std::string_view id) {
    const auto& all = Store::Game().Avatars;
    // Searches by exact ID. The list must hold at least one entry, since front() is the fallback.
    const auto found = std::ranges::find(all, id, &StoreGame::AvatarProfileData::ID);
    return found == all.end() ? all.front() : *found;
}

namespace {

// Nothing else may stand between "https://" and the path: no port, no name, no host in disguise.
std::string_view HostOf(std::string_view url) {
    constexpr std::string_view secure = "https://";
    if (!url.starts_with(secure)) return {};
    url.remove_prefix(secure.size());
    // After the scheme, "pics.example/a.png" gives "pics.example". A port or user name stays in
    // the result, so it won't equal a plain host name.
    return url.substr(0, url.find_first_of("/?#"));
}

bool IsKnownHost(std::string_view host) {
    const ZarnikSetting& setting = ZarnikSetting::Instance();
    const auto isHost = [&](std::string_view known) { return core::SameButCase(known, host); };
    // The whole host must match, in any case of letters. The test for empty comes first because
    // HostOf also returns nothing for a GraphAddress that isn't https, and two empty hosts would
    // be equal.
    return !host.empty() && (isHost(HostOf(setting.GraphAddress)) || std::ranges::any_of(setting.PictureHosts, isHost));
}

}  // namespace

void AvatarProfileData::SetAvatarUITexture(const std::string& idOrUrl, engine::Image* image, Options options) {
    if (!options) options = std::make_shared<GameUtility::LoadImage::Property>(nullptr, nullptr, nullptr);
    if (!options->DefaultIcon) options->DefaultIcon = GetAvatar(idOrUrl).Icon.Get();
    if (options->Loading) options->Loading->SetActive(false);
    options->isPlayers = true;
    if (image) GameUtility::LoadImage::SetImageUITextture(IsKnownHost(HostOf(idOrUrl)) ? idOrUrl : "", image, options);
}

void AvatarProfileData::SetAvatarUITexture(User::Inspector::Profile& profile, engine::Image* image, Options options) {
    if (!image) return;
    if (profile.AvatarRawImage) image->texture = profile.AvatarRawImage.Get();
    else if (profile.AvatarEvent) profile.AvatarEvent(*image, profile);
    else SetAvatarUITexture(profile.AvatarUrl(), image, std::move(options));
}
