// Values that this device keeps between starts, by key. A missing key reads as "", 0, 0.0 or false.
//
//     PlayerConfigs::SetValue(PlayerConfigs::key::volume_bgm, 0.3f);
//     PlayerConfigs::Specific::Set(PlayerConfigs::key::newsDontShow, true);   // for the player who is signed in
//
// Modules can also use keys of their own, as texts.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/Above.h"
#include "core/Fields.h"
#include "foundation/time/DateTime.h"

class PlayerConfigs {
public:
    // These names are stored, so renaming one loses the players' settings.
    ENUM_IN_CLASS(key, regiondetect, buildType, isDebugOffline, isIgnoreHash, accountinformation, username, password, accessToken, userId,
                  socialId, logintype, language, firsttime_welcomemessage, ground_email, firsttime, volume_sfx, volume_bgm, graphicquality,
                  newsDontShow, uiattibuteDisplay, screenX, screenY, screenFull, claimAll, timeChest_nextupdate, timeChest_stack, mode,
                  mapIds, isPrivateRoom)

    // Either one of the keys above or a text.
    class Key {
    public:
        Key(key k) : name(core::NameOf(k)) {}
        Key(std::string_view n) : name(n) {}
        Key(const std::string& n) : name(n) {}
        Key(const char* n) : name(n) {}
        const std::string& GetName() const { return name; }

    private:
        std::string name;
    };

    static void SetValue(const Key&, std::string_view);
    static void SetValue(const Key& k, const char* text) { SetValue(k, std::string_view(text)); }
    static void SetValue(const Key&, float);
    static void SetValue(const Key&, std::int32_t);
    static void SetValue(const Key&, bool);  // stored as 1 or 0
    static void SetValue(const Key&, const Service::DateTime&);

    static bool isHasKey(const Key&);
    static std::string GetString(const Key&);
    static float GetFloat(const Key&);
    static std::int32_t GetInt(const Key&);
    static bool GetBool(const Key& k) { return GetInt(k) == 1; }
    static Service::DateTime GetDateTime(const Key&);  // throws std::invalid_argument when there is none

    static void ClearValue(const Key&);
    static void ClearAll();


    // Values of one player: the key begins with the player's ID. Without an ID, the signed-in player's is used.
    struct Specific {
        static inline core::Above<std::string()> signedInUser;  // src/app fills it in
        static inline const std::vector<key> CompactKeys{key::mode};

        static std::string current_UserID();
        static std::string combineKey(const Key&, std::string_view userID = {});
        template <class T>
        static void Set(const Key& k, const T& value, std::string_view userID = {}) {
            SetValue(combineKey(k, userID), value);
        }
        static bool isHas(const Key& k, std::string_view userID = {}) { return isHasKey(combineKey(k, userID)); }
        static std::string GetStringValue(const Key& k, std::string_view userID = {}) { return GetString(combineKey(k, userID)); }
        static std::int32_t GetIntValue(const Key& k, std::string_view userID = {}) { return GetInt(combineKey(k, userID)); }
        static float GetFloatValue(const Key& k, std::string_view userID = {}) { return GetFloat(combineKey(k, userID)); }
        static bool GetBoolValue(const Key& k, std::string_view userID = {}) { return GetBool(combineKey(k, userID)); }
        static Service::DateTime GetDateTimeValue(const Key& k, std::string_view userID = {}) { return GetDateTime(combineKey(k, userID)); }
        static void Clear(const Key& k, std::string_view userID = {}) { ClearValue(combineKey(k, userID)); }
        static void ClearCompactSettings(std::string_view userID = {});
    };
};
