// The player's public profile.
#pragma once
#include "core/Above.h"
#include "player/OwnerTools.h"

class UtilsProfile : public OwnerTools::ObjectUtility {
public:
    void ChangeDisplayName(const std::string&), ChangeAvatar(const std::string&), LinkEmail(const std::string&);
    void Update();          // before publishing: copies the progress that others may see
    void UpdateCreateAt();  // once: when the profile was created

    static inline core::Above<void()> UploadProfile;  // the game API publishes it
};
