// All that changes a player's record: one helper for each area, in player/tools/.
//
//     Owner::Tools()->Resources->AddResource(Coin, 100, GetMethod::Daily_Reward);
//
// Whoever changes something asks for a save afterwards.
#pragma once
#include <memory>
#include <string>

#include "player/Changes.h"

namespace User {
class UserData;
struct UserProperty;
}  // namespace User

// Name of the helper and its class, in the order in which they are built: later ones may ask earlier ones.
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
    // What every helper derives from.
    class ObjectUtility {
    public:
        virtual ~ObjectUtility() = default;
        // Whose record it works on. Runs while the tools are built: the record is whole, but it has no tools yet.
        virtual ObjectUtility* Initialize(User::UserData&);

    protected:
        User::UserProperty& m_userProperty() const;
        OwnerTools* m_tools() const;  // none while they are built
        // Comes first in whatever changes the record. False while the tools are built: that alone asks for no save.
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
