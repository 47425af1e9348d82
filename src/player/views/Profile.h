// A player's public profile: from a record that is loaded, or as found on a server.
#pragma once
#include <any>

#include "engine/Asset.h"
#include "engine/draw/Texture.h"
#include "foundation/time/DateTime.h"
#include "gamedata/progress/ProgressSystem.h"
#include "player/UserData.h"
#include "player/record/Profile.h"

namespace engine {
class Image;
}
namespace User::Inspector {

class Profile {
public:
    explicit Profile(UserData&);  // reads that record
    explicit Profile(Model::Profile found) : m_Profile(std::make_shared<Model::Profile>(std::move(found))) {}

    const Model::Profile& Raw() const { return *m_Profile; }
    bool isOwner() const { return m_userData && m_userData->isOwner(); }
    const std::string& PlayerID() const { return Raw().PlayerID; }
    const std::string& DisplayName() const { return Raw().DisplayName; }
    const std::string& UserName() const { return Raw().Username; }
    const std::string& Email() const { return Raw().Email; }
    const std::string& AvatarUrl() const { return Raw().imageUrl; }
    const std::string& SteamID() const { return Raw().SteamId; }
    const std::string& FacebookID() const { return Raw().FacebookId; }
    bool Online() const { return Raw().Online; }
    std::int32_t Exp() const;   // the owner's own as it is now, others' as last published
    std::int32_t Rank() const;  // rank points
    ProgressSystem::LevelData Lv() const { return ProgressSystem::LevelData::GetLvData(Exp(), ProgressSystem::ProgressType::player); }
    std::int64_t UnixLastUpdate() const { return Raw().LastUpdate; }
    Service::DateTime LastUpdate() const, CreateAt() const;

    std::any RawObject;  // data from the platform where the player was found
    engine::Ref<engine::Texture> AvatarRawImage;                    // shown as it is
    std::function<void(engine::Image&, const Profile&)> AvatarEvent;  // else this shows it, if the platform has its own way

private:
    UserData* m_userData = nullptr;
    std::shared_ptr<Model::Profile> m_Profile;
};

}  // namespace User::Inspector
