// Reports game events to a statistics service, if one was set. By default there is none, and nothing leaves this device.
//
//     EngineAnalytics::Sink::event = [](const std::string& name, const core::Json& properties) { ... };
#pragma once
#include "core/Above.h"
#include "core/Json.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/shop/ItemBagType.h"

namespace GameReward::Endgame {
// Declarations are enough here, as the handlers take these types by reference; who reads their
// members needs the full headers.
struct EndgameRewardData;
}
namespace User {
class UserData;
}
namespace User::Inspector {
class Profile;
}

namespace EngineAnalytics {

using Text = const std::string&;
using GetMethod = GameReward::GetMethod;

// Set these before the first report: what is reported while its callback is unset is dropped and
// not kept for later. The members are static inline, so the whole program shares one set.
struct Sink {
    static inline core::Above<void(Text name, const core::Json& properties)> event;
    static inline core::Above<void(const core::Json& properties)> user;      // of the player; the latest value counts
    static inline core::Above<void(const core::Json& properties)> userOnce;  // the first value counts
    static inline core::Above<void(const core::Json& properties)> common;    // sent with every later event
    static inline core::Above<void(Text userID)> login;
    static inline core::Above<void()> logout;
};

// The properties may be left out when the name says it all, as with account_login.
void LogEvent(Text name, const core::Json& properties = core::Json::Object());
void LogSet(const core::Json& properties);
void LogSetOnce(const core::Json& properties);
// The three functions above call this before they send, so a handler need not.
void UpdatePublicProperties();

struct Account {
    // startedAt is a reading of engine::RealTime() and not a time of day.
    static void OnLogin(Text userID), OnSuccessfulLogin(double startedAt), OnFirstLogin(Text userID), OnLogout();
    static void OnGetHero(const Character::CharacterData&, GetMethod), OnGetCostume(const Costume::CostumeData&, GetMethod);
    static void OnAccountLevelUp(std::int32_t from, std::int32_t to);
};
struct BattlepassAnalytic {
    static void OnBattlePassLevelUp(Text passID, bool isPremium, std::int32_t from, std::int32_t to);
};
struct Champion {
    // GameMatch::OnGameOver reports the level-up of a match through this itself; calling it again
    // for the same match would count it twice.
    static void OnChampionLevelUp(Text characterID, std::int32_t before, std::int32_t after),
        OnUnlockSkill(Text characterID, Text abilityID);
};
struct FriendList {
    ENUM_IN_CLASS(FriendListChangeType, Add, Delete, BlackList)
    static void OnFriendListChange(const User::Inspector::Profile&, bool isBlocked, FriendListChangeType);
    // For when only the ID is at hand, without a profile: friend_info is then sent empty.
    static void OnFriendListChange(Text playerID, bool isBlocked, FriendListChangeType);
};
struct Gacha {
    static void OnOpenGacha(Text gachaID, std::string_view type, std::string_view change, std::int32_t amount, std::int32_t after,
                            Text reason);
};
struct ItemBagChange {
    // The amount is passed on as given, so this value tells the direction of the change.
    ENUM_IN_CLASS(ItemChangeType, Acquisition, Consumption)
    static void OnItemChange(Text itemID, ItemBag::ItemBagType, ItemChangeType, std::int32_t amount, std::int32_t after, GetMethod);
};
struct Mail {
    // New kinds belong at the end: these are sent as numbers, and one put in between would shift
    // those after it.
    ENUM_IN_CLASS(MailChangeType, Read, ClaimAttachments, Delete)
    static void OnUpdateMail(Text mailID, Text type, MailChangeType);
};
struct Mission {
    static void OnClaimGrowthMission(std::int32_t level);
};
struct Resource {
    // The change is signed, negative for spending; after is the balance that it led to.
    static void OnResourceChange(GameResource::ResourceType, std::int32_t change, std::int32_t after, GetMethod);
};
struct SeasonRankAnalytic {
    static void OnSeasonRankUp(std::int32_t from, std::int32_t to);
};
struct ShoppingStore {
    ENUM_IN_CLASS(StoreType, Shop, Activity)
    static void OnSuccessfulBuyingShopItem(Text itemID, std::string_view currency, std::int64_t cost, StoreType);
};
struct TimeStatistics {
    // In the order of a lost connection: OnDisconnect, OnReconnect, then either OnReconnectSucceed
    // or OnReconnectTimeout, not both, since the first calls the second.
    static void OnCloseSplashscreen(double seconds), OnDisconnect(), OnReconnect(), OnReconnectSucceed(), OnReconnectTimeout();
};
struct TutorialAnalytic {
    static void OnCompletedTutorial(Text tutorialID, Text step, bool isSkip);  // steps without a name are not reported
};
// Inside this namespace the plain name UserData means this struct, so the player's data has to be
// written User::UserData.
struct UserData {
    static void OnGetUserInfo(const User::UserData&), OnUpdateCharacterInfo(), OnUpdateOftenUsedCharacter(), OnUpdatePlaystyle(),
        OnUpdateInfoMatch();
};
struct GameMatch {
    static void OnGameOver(const GameReward::Endgame::EndgameRewardData&);
};

}  // namespace EngineAnalytics
