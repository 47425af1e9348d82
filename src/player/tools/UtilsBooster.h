// Opened boosters. Expired ones are removed whenever the record is loaded or saved.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/UserBooster.h"

class UtilsBooster : public OwnerTools::ObjectUtility {
public:
    using UserBooster = User::Inspector::UserBooster;

    ObjectUtility* Initialize(User::UserData&) override;
    void InitUserBooster();
    void RemoveBoosterTimeOut();

    void AddBooster(const ItemBag::ItemBagData&);  // opens one; one that still runs starts anew
    void RemoveBooster(std::string_view itemID);
    std::vector<UserBooster> GetUsingBoosters() const;
    const UserBooster* FindBooster(std::string_view itemID) const;

private:
    std::vector<UserBooster>& UserBoosters() const;
};
