// All that changes a player's record: one helper for each area, in player/tools/.
//
//     Owner::Tools()->Resources->AddResource(Coin, 100, GetMethod::Daily_Reward);
//
// Callers ask for a save after their changes.
#pragma once
#include <memory>
#include <string>

#include "player/Changes.h"

namespace User {
class UserData;
struct UserProperty;
}  // namespace User

// Each helper's name and class, in the order in which they are built: later ones may ask earlier ones.
#define PLAYER_TOOLS(X) \
    X(Account, UtilsAccount) X(Profile, UtilsProfile) X(Resources, UtilsResource) X(Stat, UtilsStat) \
    X(Mail, UtilsMail) X(Friend, UtilsFriend) X(PlayerEntity, UtilsPlayerEntity) X(Rent, UtilsRent) \
    X(Booster, UtilsBooster) X(ItemBag, UtilsItemBag) X(Character, UtilsCharacter) X(Costume, UtilsCostume) \
    X(Durable, UtilsDurable) X(Stamina, UtilsStamina) X(SeasonRank, UtilsSeasonRank) \
    X(BattlePass, UtilsBattlePass) X(Progression, UtilsProgression) X(Achievement, UtilsAchievement) \
    X(Mission, UtilMission) X(Mvp, UtilsMvp) X(Record, UtilsRecord) X(DailyLogin, UtilsDailyLogin) \
    X(MatchHistory, UtilsMatchHistory) X(Memo, UtilsMemo) X(BlackList, UtilsBlackList) \
    X(EventReward, UtilsEventReward) X(UserPurchase, UtilsUserPurchase) X(Local, UtilsLocal)

#define PLAYER_TOOL(name, type) class type;
PLAYER_TOOLS(PLAYER_TOOL)
#undef PLAYER_TOOL

class OwnerTools {
public:
    // The base class of all helpers.
    class ObjectUtility {
    public:
        virtual ~ObjectUtility() = default;
        // Sets the record to work on. Runs while the tools are built: the record is complete, but has no tools yet.
        virtual ObjectUtility* Initialize(User::UserData&);

    protected:
        User::UserProperty& m_userProperty() const;
        OwnerTools* m_tools() const;  // none while they are built
        // Call this before changing the record. False while the tools are built: such changes don't ask for a save by themselves.
        bool modify();

        User::UserData* m_userData = nullptr;
    };

    explicit OwnerTools(User::UserData&);
    ~OwnerTools();
    OwnerTools(const OwnerTools&) = delete;

    bool IsModify() const { return changes.Lacks(Changes::file) || changes.Lacks(Changes::cloud); }
    Changes changes;

#define PLAYER_TOOL(name, type) std::unique_ptr<type> name;
    PLAYER_TOOLS(PLAYER_TOOL)
#undef PLAYER_TOOL
};
