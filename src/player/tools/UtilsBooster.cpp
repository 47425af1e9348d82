/*
 * Keeps two forms of the boosters in step: the saved book, which maps an item ID to its end time,
 * and the list of views in PlayerEntity. InitUserBooster rebuilds the list from the book and drops
 * what has ended. AddBooster changes the book and then runs it again, while RemoveBooster takes an
 * entry out of both.
 */
#include "player/tools/UtilsBooster.h"

#include <algorithm>

#include "player/record/UserProperty.h"
#include "player/tools/UtilsStamina.h"
#include "player/views/PlayerEntity.h"

std::vector<UtilsBooster::UserBooster>& UtilsBooster::UserBoosters() const { return m_userData->PlayerEntity->Booster; }

OwnerTools::ObjectUtility* UtilsBooster::Initialize(User::UserData& user) {
    ObjectUtility::Initialize(user);
    InitUserBooster();
    return this;
}

void UtilsBooster::InitUserBooster() {
    const auto& book = m_userProperty().GameData.PlayerEntity.Booster;
    UserBoosters().assign(book.begin(), book.end());
    RemoveBoosterTimeOut();
}

// One whose item is no longer in the tables counts as ended.
void UtilsBooster::RemoveBoosterTimeOut() {
    // Walks a copy, because RemoveBooster erases from the list itself.
    for (const UserBooster& booster : std::vector(UserBoosters()))
        if (booster.isTimeout()) RemoveBooster(booster.ItemID());
}

void UtilsBooster::AddBooster(const ItemBag::ItemBagData& item) {
    modify();
    const Booster::BoosterData booster(&item);
    if (booster.type == Booster::BoosterData::BoosterType::active) {
        // An active booster takes effect at once and is never entered in the book.
        if (std::ranges::count(booster.effects, "ResetStamina") && Owner::Tools()) Owner::Tools()->Stamina->ClearStamina();
    } else {
        // The time left is not carried over: with a duration of 600, one opened at 1000 ends at
        // 1600, and opened again at 1300 it ends at 1900, not 2200.
        RemoveBooster(item.ID);
        Service::UNodeBooking(m_userProperty().GameData.PlayerEntity.Booster)
            .Set(item.ID, Service::Time::TimeServer::master.UnixTime() + booster.duration);
    }
    InitUserBooster();
}

void UtilsBooster::RemoveBooster(std::string_view itemID) {
    const std::string id(itemID);  // a copy: the view may point into the entry that is removed
    Service::UNodeBooking(m_userProperty().GameData.PlayerEntity.Booster).Remove(id);
    std::erase_if(UserBoosters(), [&](const UserBooster& booster) { return booster.ItemID() == id; });
}

// Filters a copy, so ended boosters stay in the list itself until the next clean-up.
std::vector<UtilsBooster::UserBooster> UtilsBooster::GetUsingBoosters() const {
    std::vector<UserBooster> running = UserBoosters();
    std::erase_if(running, [](const UserBooster& booster) { return booster.isTimeout(); });
    return running;
}
// Does not check the end time. The pointer is good only until the list is next rebuilt or
// shortened.
const UtilsBooster::UserBooster* UtilsBooster::FindBooster(std::string_view itemID) const {
    const auto at = std::ranges::find(UserBoosters(), itemID, &UserBooster::ItemID);
    return at == UserBoosters().end() ? nullptr : &*at;
}
