// Puts a player's face on a widget: one of the game's own pictures by its ID, or a picture from the web by its address.
//
//     AvatarProfileData::SetAvatarUITexture(*friendly.Profile(), row->portrait.Get());
//
// There is always a face: the default one until a picture has arrived, and if it never does. Where rows are used again,
// only the last request of a widget counts. Pictures come from hosts that the settings name (PictureHosts) and from nowhere else.
#pragma once
#include "gamedata/store/StoreGame.h"
#include "screens/flow/GameUtility.h"

namespace User::Inspector {
class Profile;
}

struct AvatarProfileData : StoreGame::AvatarProfileData {
    using Options = std::shared_ptr<GameUtility::LoadImage::Property>;

    AvatarProfileData() = default;
    AvatarProfileData(const StoreGame::AvatarProfileData& entry) : StoreGame::AvatarProfileData(entry) {}

    static void SetAvatarUITexture(const std::string& idOrUrl, engine::Image*, Options = {});
    static void SetAvatarUITexture(User::Inspector::Profile&, engine::Image*, Options = {});
    static const StoreGame::AvatarProfileData& GetAvatar(std::string_view id);  // the first one for an unknown ID
};
