/*
 * Writes the public profile into the record. The setters leave publishing to others; only the
 * first setting of the creation date calls UploadProfile.
 */
#include "player/tools/UtilsProfile.h"

#include "foundation/time/Time.h"
#include "player/record/UserProperty.h"
#include "player/views/Stat.h"

void UtilsProfile::ChangeDisplayName(const std::string& name) {
    modify();
    m_userProperty().Profile.DisplayName = name;
}
void UtilsProfile::ChangeAvatar(const std::string& avatar) {
    modify();
    m_userProperty().Profile.imageUrl = avatar;
}
void UtilsProfile::LinkEmail(const std::string& email) {
    modify();
    m_userProperty().Profile.Email = email;
}

void UtilsProfile::Update() {
    modify();
    User::Model::Profile& profile = m_userProperty().Profile;
    // Rank and experience are copies, so later progress does not show in the profile until this
    // runs again.
    profile.Rank = std::int32_t(m_userData->Stat->RankExp());
    profile.Exp = m_userProperty().GameData.Progression.Exp;
    profile.LastUpdate = Service::Time::TimeServer::master.UnixTime();
}
void UtilsProfile::UpdateCreateAt() {
    std::int64_t& since = m_userProperty().Profile.CreateAt;
    // Zero means not yet set. Once there is a date, further calls neither change the record nor
    // upload.
    if (since) return;
    modify();
    since = Service::Time::TimeServer::master.UnixTime();
    UploadProfile();
}
