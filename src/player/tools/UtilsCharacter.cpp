/*
 * Answers which heroes a player owns, rents or lacks, and changes what a hero wears, has learned
 * and has chosen to use. Lookups go through the list of views in Inventory, with the rent tool
 * asked second, and they return an empty hero when nothing fits. The update methods call modify()
 * and write through the view's Raw(). AddNewCharacter is the one place here where a hero enters
 * both the record and the list.
 */
#include "player/tools/UtilsCharacter.h"

#include <algorithm>

#include "gamedata/progress/ProgressData.h"
#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"
#include "player/save/NewBadges.h"
#include "player/tools/UtilsCostume.h"
#include "player/tools/UtilsPlayerEntity.h"
#include "player/tools/UtilsRent.h"
#include "player/views/Inventory.h"

namespace {

// Plain linear search; the ID lists below are used as sets, with AddOnce keeping duplicates out.
bool Has(const std::vector<std::string>& ids, std::string_view id) { return std::ranges::count(ids, id) > 0; }
void AddOnce(std::vector<std::string>& ids, const std::string& id) {
    if (!Has(ids, id)) ids.push_back(id);
}
UtilsCharacter::UserCharacter Find(const UtilsCharacter::List& list, std::string_view id) {
    const auto at = std::ranges::find_if(list, [&](const auto& hero) { return hero.CharacterID() == id; });
    return at == list.end() ? UtilsCharacter::UserCharacter() : *at;
}

}  // namespace

UtilsCharacter::List& UtilsCharacter::Characters() const { return m_userData->Inventory->Characters; }

UtilsCharacter::List UtilsCharacter::CharactersAndRent() const {
    List all = Characters();
    // A rented hero that is also owned is left out, so the owned view is the one that callers see.
    for (UserCharacter& rented : m_tools()->Rent->GetUCharactersRent())
        if (!IsHaveUserCharacter(rented.CharacterID())) all.push_back(std::move(rented));
    return all;
}
// Starts from the table rows, so the result holds empty views that carry an ID but no saved entry.
UtilsCharacter::List UtilsCharacter::CharactersNotHaveNotRent() const {
    List others;
    for (const Row* row : CharacterDatasNotHave())
        if (!m_tools()->Rent->IsRent(row->ID)) others.push_back(GetEmptyUserCharacters(*row));
    return others;
}
std::vector<const Character::CharacterData*> UtilsCharacter::CharacterDatasIsHave() const {
    std::vector<const Row*> rows;
    for (const UserCharacter& hero : Characters()) rows.push_back(hero.CharacterData());
    return rows;
}
std::vector<const Character::CharacterData*> UtilsCharacter::CharacterDatasNotHave() const {
    std::vector<const Row*> rows;
    for (const Row* row : Row::CharacterDatas.All())
        if (!IsHaveUserCharacter(row->ID)) rows.push_back(row);
    return rows;
}

UtilsCharacter::UserCharacter UtilsCharacter::FindUserCharacter(std::string_view id) const { return Find(Characters(), id); }
UtilsCharacter::UserCharacter UtilsCharacter::FindUserCharacterAndRent(std::string_view id) const {
    const UserCharacter own = FindUserCharacter(id);
    // The owned hero wins over a rented one with the same ID; with neither, the empty result is
    // returned.
    return own || !m_tools()->Rent->IsRent(id) ? own : m_tools()->Rent->GetUCharacterRent(id);
}

// Finds the wearer among owned heroes only; rented ones are not searched. Costume types other than
// skins and accessories give an empty result.
UtilsCharacter::UserCharacter UtilsCharacter::CharacterEquip(const UserCostume& costume) const {
    const Costume::CostumeData* row = costume ? costume.CostumeData() : nullptr;
    if (!row) return {};
    if (row->CostumeType == Costume::CostumeType::Skin) {
        // A skin's row names its hero, so only that one has to be checked.
        const UserCharacter hero = FindUserCharacter(row->CharacterID);
        return hero && hero.CostumeID() == row->ID ? hero : UserCharacter();
    }
    if (row->CostumeType != Costume::CostumeType::Accessorie) return {};
    // An accessory may be on any hero, so all owned ones are searched and the first wearer is
    // returned.
    const auto at = std::ranges::find_if(Characters(), [&](const UserCharacter& hero) { return Has(hero.AccessorieUsing(), row->ID); });
    return at == Characters().end() ? UserCharacter() : *at;
}

// The stored choice is checked on each call, so a hero whose rent has ended gives way to the first
// owned one without the choice being erased. A player who owns no hero gets an empty result, even
// if one is rented.
UtilsCharacter::UserCharacter UtilsCharacter::CharacterDefault() const {
    if (Characters().empty()) return {};
    const std::string chosen = m_tools()->PlayerEntity->GetCharacterDefaultID();
    const UserCharacter hero = chosen.empty() ? UserCharacter() : FindUserCharacterAndRent(chosen);
    return hero ? hero : Characters().front();
}
void UtilsCharacter::SetDefaultCharacter(const UserCharacter& hero) {
    if (m_userData->isOwner() && hero) m_tools()->PlayerEntity->SetCharacterDefaultID(hero.CharacterID());
}
// Compares with the hero that CharacterDefault settles on, so the first owned hero counts as the
// default when no choice is stored.
bool UtilsCharacter::isDefaultCharacter(const UserCharacter& hero) const {
    const UserCharacter chosen = CharacterDefault();
    return hero && chosen && hero.CharacterID() == chosen.CharacterID();
}

UtilsCharacter::UserCharacter UtilsCharacter::AddNewCharacter(const Row& row) {
    if (!m_userData->isOwner()) return {};
    auto& owned = m_userProperty().GameData.Inventory.Characters;
    // Adding an owned hero again changes nothing: no second entry, badge or costume.
    if (owned.Find([&](const User::Model::Character& hero) { return hero.CharacterID == row.ID; })) return FindUserCharacter(row.ID);
    modify();
    // Must be read before the push_back below, after which the list is no longer empty.
    const bool isFirst = Characters().empty();  // the hero that a player begins with needs no badge
    const UserCharacter hero(owned.Add({.CharacterID = row.ID, .InstantID = User::GenarateInstanceID(User::InstancePrefix::character)}),
                             *m_userData);
    Characters().push_back(hero);
    if (!isFirst) LocalUtility::UserNewestItemLocal::AddNewest(row, row.ID);
    // Safe to repeat for a costume that is already there, since AddCostume returns the owned one.
    if (const Costume::CostumeData* first = row.DefaultCostume()) m_tools()->Costume->AddCostume(*first);
    return hero;
}

void UtilsCharacter::UpdateExp(const UserCharacter& hero, std::int32_t exp) {
    modify();
    // The sum is made in 64 bits so that it can't overflow before the cap applies: 2,000,000,000
    // plus 2,000,000,000 would not fit into 32 bits.
    if (hero)
        hero.Raw().CharacterExp =
            std::int32_t(std::min<std::int64_t>(std::int64_t(hero.CharacterExp()) + exp, CharacterProgressData::CharacterMaxExp()));
}
// Stores the value as given; the cap belongs to UpdateExp.
void UtilsCharacter::SetExp(const UserCharacter& hero, std::int32_t exp) {
    modify();
    if (hero) hero.Raw().CharacterExp = exp;
}
void UtilsCharacter::UpdateUseCount(const UserCharacter& hero) {
    modify();
    if (hero) ++hero.Raw().UseCount;
}
void UtilsCharacter::UpdateCostume(const UserCharacter& hero, const UserCostume& costume) {
    modify();
    if (hero) hero.Raw().CostumeID = costume ? costume.CostumeID() : "";
}
// Replaces the whole list. The rule of one accessory for each slot is applied earlier, by
// UtilsCostume::ReplaceAccessorie.
void UtilsCharacter::UpdateAccessorieUsing(const UserCharacter& hero, std::vector<std::string> costumeIDs) {
    modify();
    if (hero) hero.Raw().AccessorieUsing = std::move(costumeIDs);
}
// Only prevents duplicates; it does not look at slots or at how many are worn.
void UtilsCharacter::UpdateAccessorieUsing(const UserCharacter& hero, const std::string& costumeID) {
    modify();
    if (hero) AddOnce(hero.Raw().AccessorieUsing, costumeID);
}

// Main abilities come first and keep their slots, and a chosen one that is also a main one is not
// repeated. With A and B as main ones and B and D chosen, the result is A, B, D, so D is in slot
// 2.
UtilsCharacter::AbilityList UtilsCharacter::GetUsingActionAbility(const UserCharacter& hero) const {
    if (!hero.CharacterData()) return {};
    AbilityList used = hero.CharacterData()->MainAbilities();
    for (AbilityData* chosen : GetEquipAbility(hero))
        if (!std::ranges::count(used, chosen)) used.push_back(chosen);
    return used;
}
UtilsCharacter::AbilityList UtilsCharacter::GetEquipAbility(const UserCharacter& hero) const {
    AbilityList chosen = hero.CharacterData() ? hero.CharacterData()->AbilityDatas() : AbilityList();
    // Filters the hero's own abilities, so the order is theirs and not that of AbilityUsing: from
    // C, D, E with E and C chosen, the result is C, E. Without a table row the list is empty and
    // Raw() is not touched.
    std::erase_if(chosen, [&](const AbilityData* ability) { return !Has(hero.Raw().AbilityUsing, ability->ID); });
    return chosen;
}
// Slots count from zero over the combined list; one past the end gives an empty string.
std::string UtilsCharacter::GetAbilityUsing(const UserCharacter& hero, std::size_t slot) const {
    const AbilityList used = GetUsingActionAbility(hero);
    return slot < used.size() ? used[slot]->ID : std::string();
}
// The IDs say which abilities are chosen; their order here has no effect on the slots.
void UtilsCharacter::UpdateAbilityUsing(const UserCharacter& hero, std::vector<std::string> ids) {
    modify();
    hero.Raw().AbilityUsing = std::move(ids);
}
void UtilsCharacter::AddAbilityUsing(const UserCharacter& hero, const std::string& id) {
    modify();
    AddOnce(hero.Raw().AbilityUsing, id);
}
void UtilsCharacter::RemoveAbilityUsing(const UserCharacter& hero, const std::string& id) {
    modify();
    std::erase(hero.Raw().AbilityUsing, id);
}
// Learning is kept apart from using: the ability takes no slot until it is also in AbilityUsing.
void UtilsCharacter::AddNewAbilities(const UserCharacter& hero, const std::string& id) {
    modify();
    AddOnce(hero.Raw().Abilities, id);
}
