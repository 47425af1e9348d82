// The looks of what matches show to their players. Authored in the registry; the screens of a match read it.
#pragma once
#include "engine/Asset.h"
#include "engine/Math.h"
#include "engine/draw/Texture.h"

namespace MatchLooks {

using Image = engine::Asset<engine::Texture>;

struct MvpData {  // what a player was best at
    ENUM_IN_CLASS(MvpType, Noob, PerfectWin, Deep, Activist, HawkEye, Hunter, Arsenal)
    std::string ID;
    MvpType Type{};
    Image Icon;
    FIELDS(ID, Type, Icon);
};

struct TurnStateIcon {
    ENUM_IN_CLASS(TurnState, None, DigGround, TakeAction, Walk, End)
    TurnState turnState{};
    Image icon;
    FIELDS(turnState, icon);
};

struct ActTag {  // a word on the card of an action
    std::string Key;
    engine::Color TagColor;
    FIELDS(Key, TagColor);
};
struct ActIcon {  // a picture on it
    ENUM_IN_CLASS(IconStyle, Silhouette, Color)
    std::string Key;
    Image Icon;
    std::int32_t Addition = 0;
    IconStyle iconStyle{};
    FIELDS(Key, Icon, Addition, iconStyle);
};
inline engine::Texture* PictureOf(const std::vector<ActIcon>& icons, std::string_view key) {
    for (const ActIcon& each : icons)
        if (each.Key == key) return each.Icon.Get();
    return nullptr;
}

struct NotifData {
    ENUM_IN_CLASS(NotifType, None, Kill, Dead, AutoWing, OneWay, AutoWalk, BlockSelfAction, BlockAction, NotHaveAreaAction, CantDigGround,
                  NotEnoughEnergy, Grant, NotFlagBorn, UnactionMovement, KeepBag, Vote, Gift, OutOfBlock, Silenced)
    ENUM_IN_CLASS(StyleType, Killing, Message, Detail, Center)
    std::string ID;  // key of its texts
    NotifType notifType{};
    StyleType styleType{};
    std::vector<Image> imgIcons;
    std::vector<engine::Color> Colors;  // colours of its lines
    bool isRed = false;
    bool isQueue = false;  // waits until earlier messages have been shown
    FIELDS(ID, notifType, styleType, imgIcons, Colors, isRed, isQueue);
};

struct DeadActionData {  // what defeated players can still do
    ENUM_IN_CLASS(DeadActionType, none, Ping, DeadPing)
    std::string languageKey;
    DeadActionType type{};
    Image icon;
    std::int32_t duration_max = 0;  // turns
    std::int32_t cooldown_max = 0;  // seconds
    bool isEnable = false;
    FIELDS(languageKey, type, icon, duration_max, cooldown_max, isEnable);
};

}  // namespace MatchLooks
