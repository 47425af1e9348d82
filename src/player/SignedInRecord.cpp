/*
 * Answers the game tables' questions about the signed-in player and passes their changes on to the
 * player's tools. Reads go to the inventory, the views or the raw record, and changes go through
 * Owner::Tools(). Nothing is cached, so an answer reflects the owner's record at the time of the
 * call.
 */
#include "player/SignedInRecord.h"

#include "player/analytics/EngineAnalytics.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsCostume.h"
#include "player/tools/UtilsDurable.h"
#include "player/tools/UtilsItemBag.h"
#include "player/tools/UtilsResource.h"
#include "player/tools/UtilsUserPurchase.h"
#include "player/views/Inventory.h"
#include "player/views/Stat.h"

namespace {

// Both helpers dereference without a test, so an owner with finished tools and views has to be
// signed in.
OwnerTools& Tools() { return *Owner::Tools(); }
const User::Inspector::Inventory& Inventory() { return *Owner::User->Inventory; }

}  // namespace

std::int32_t SignedInRecord::GetResource(GameResource::ResourceType type) const { return Tools().Resources->GetResources(type); }
std::int32_t SignedInRecord::ItemCount(std::string_view id) const { return Inventory().FindItemBag(id).Count(); }
bool SignedInRecord::HasCostume(std::string_view id) const { return bool(Inventory().FindCostume(id)); }
bool SignedInRecord::HasDurable(std::string_view id) const { return bool(Inventory().FindDurable(id)); }
bool SignedInRecord::HasCharacter(std::string_view id) const { return bool(Inventory().FindCharacter(id)); }
// Returns copies of the IDs, so the caller can go on to add heroes while walking the list.
std::vector<std::string> SignedInRecord::Characters() const {
    std::vector<std::string> ids;
    for (const auto& hero : Inventory().Characters) ids.push_back(hero.CharacterID());
    return ids;
}
std::int32_t SignedInRecord::Exp() const { return Owner::User->m_userproperty->GameData.Progression.Exp; }
std::int32_t SignedInRecord::CharacterExp(std::string_view id) const {
    const auto hero = Inventory().FindCharacter(id);
    // A hero the player doesn't own counts as 0 Exp, the same as one who has earned none.
    return hero ? hero.CharacterExp() : 0;
}
std::int32_t SignedInRecord::RankExp() const { return std::int32_t(Owner::User->Stat->RankExp()); }
std::int32_t SignedInRecord::PurchaseCount(PurchaseType type, std::string_view id) const {
    return Tools().UserPurchase->GetUserPurchaseValue(type, id);
}

void SignedInRecord::AddResource(GameResource::ResourceType type, std::int32_t value, GetMethod why) {
    Tools().Resources->AddResource(type, value, why);
}
void SignedInRecord::AddItemBag(const ItemBag::ItemBagData& row, std::int32_t count, GetMethod why) {
    Tools().ItemBag->AddItemBag(row, count, why);
}
bool SignedInRecord::UseItemBag(const ItemBag::ItemBagData& row, std::int32_t count) { return Tools().ItemBag->UseItemBag(row, count); }
// The report to analytics is made here, next to the tool call, because the tool isn't told the
// reason. Code that calls the tool directly doesn't pass through this report.
void SignedInRecord::AddCostume(const Costume::CostumeData& row, GetMethod why) {
    Tools().Costume->AddCostume(row);
    EngineAnalytics::Account::OnGetCostume(row, why);
}
// The reason is dropped: the tool takes none, and no report is made here, unlike for costumes and
// heroes.
void SignedInRecord::AddDurable(const DurableData& row, GetMethod) { Tools().Durable->AddDurable(row); }
void SignedInRecord::AddNewCharacter(const Character::CharacterData& row, GetMethod why) {
    Tools().Character->AddNewCharacter(row);
    EngineAnalytics::Account::OnGetHero(row, why);
}
void SignedInRecord::AddCharacterExp(const Character::CharacterData& row, std::int32_t exp) {
    // The tool works on the owned hero and not on the table row, so the hero is looked up by the
    // row's ID first.
    Tools().Character->UpdateExp(Inventory().FindCharacter(row.ID), exp);
}
