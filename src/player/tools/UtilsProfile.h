// The player's public profile.
#pragma once
#include "core/Above.h"
#include "player/OwnerTools.h"

class UtilsProfile : public OwnerTools::ObjectUtility {
public:
    void ChangeDisplayName(const std::string&), ChangeAvatar(const std::string&), LinkEmail(const std::string&);
    void Update();          // before it is published: what others may see of his progress, as it stands now
    void UpdateCreateAt();  // once: since when there is a profile

    static inline core::Above<void()> UploadProfile;  // the game API publishes it
};
